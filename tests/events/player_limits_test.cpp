/*
 * Tests that an allowance refills at its rate even when the millisecond clock wraps.
 */
#include "game/events/player_limits.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

TEST(PlayerLimitsTest, WhatIsAllowedNowAndThenIsAllowedHoweverLongTheGameLasts) {
    constexpr PlayerLimits::Allowance kThree{1000, 3};
    constexpr std::uint32_t kDayMs = 86'400'000;
    PlayerLimits::Account account;
    // A 32-bit count of milliseconds passes half its range after 24.9 days and wraps after 49.7,
    // so day 50 comes out as 25'032'704.
    for (std::uint32_t const day : {0u, 1u, 25u, 26u, 49u, 50u, 75u}) {
        std::uint32_t const now = day * kDayMs;
        for (int i = 0; i < 3; ++i) EXPECT_TRUE(account.Use(kThree, now)) << "on day " << day;
        EXPECT_FALSE(account.Use(kThree, now));
        // One use comes back per 1000 ms, so 1999 is still too early for the second.
        EXPECT_TRUE(account.Use(kThree, now + 1000));
        EXPECT_FALSE(account.Use(kThree, now + 1999));
        EXPECT_TRUE(account.Use(kThree, now + 2000));
    }
}

}  // namespace
}  // namespace tarmavox
