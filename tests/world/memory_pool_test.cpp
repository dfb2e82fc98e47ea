/*
 * Checks that a pool repeats its addresses after a reset, even for a request far larger than the
 * 100 it was made with.
 */
#include "game/world/memory_pool.h"

#include <gtest/gtest.h>

#include <cstdint>

namespace tarmavox {
namespace {

TEST(MemPoolTest, AfterAResetTheSameMemoryIsHandedOutAgain) {
    MemPool pool(100);
    auto const fill = [&] {
        // A braced list is evaluated from left to right, so each round asks in the same order.
        return std::vector{pool.Alloc(60), pool.Alloc(60), pool.Alloc(10'000), pool.Alloc(1)};
    };
    auto const first = fill();
    for (void* address : first) EXPECT_EQ(reinterpret_cast<std::uintptr_t>(address) % alignof(double), 0u);
    for (int round = 0; round < 3; ++round) {
        pool.Reset();
        EXPECT_EQ(fill(), first);
    }
}

}  // namespace
}  // namespace tarmavox
