#include "game/app/double_strike.h"

#include <gtest/gtest.h>

#include <vector>

#include "platform/keys.h"

namespace tarmavox {
namespace {

using platform::kKeyDown;
using platform::kKeyEnter;
using platform::kKeyEscape;

constexpr int kMenu = 1, kBox = 2, kDrive = -6;
constexpr Strike kEnter{.key = kKeyEnter}, kAlt{.key = platform::kKeyAlt}, kEscape{.key = kKeyEscape},
    kArrow{.key = kKeyDown}, kClick{.button = MouseButton::Left, .at = {300, 350}},
    kSlip{.button = MouseButton::Left, .at = {304, 347}},
    kClickElsewhere{.button = MouseButton::Left, .at = {300, 300}},
    kRightClick{.button = MouseButton::Right, .at = {300, 350}};

TEST(DoubleStrikesTest, AQuickSecondStrikeIsForTheScreenThatTheFirstOneWasFor) {
    struct Moment {
        std::uint32_t atMs;
        int front;  // when the strike comes
        Strike strike;
        bool isHeard;
    };
    struct {
        char const* what;
        std::vector<Moment> moments;
    } const cases[] = {
        {"a box has opened", {{0, kMenu, kEnter, true}, {120, kBox, kEnter, false}}},
        {"slowly", {{0, kMenu, kEnter, true}, {400, kBox, kEnter, false}}},
        {"after a look at it", {{0, kMenu, kEnter, true}, {600, kBox, kEnter, true}}},
        {"a box has closed", {{0, kBox, kEscape, true}, {50, kMenu, kEscape, false}}},
        {"hammering",
         {{0, kBox, kEscape, true},
          {200, kMenu, kEscape, false},
          {400, kMenu, kEscape, false},
          {600, kMenu, kEscape, false}}},
        {"once more, as nothing has happened",
         {{0, kBox, kEscape, true}, {400, kMenu, kEscape, false}, {800, kMenu, kEscape, true}}},
        {"the garage has opened onto the drive", {{0, kMenu, kEscape, true}, {90, kDrive, kEscape, false}}},
        {"a box has come and gone",
         {{0, kMenu, kEnter, true}, {90, kBox, kEscape, true}, {180, kMenu, kEnter, true}}},
        {"down a list", {{0, kMenu, kArrow, true}, {50, kMenu, kArrow, true}, {100, kMenu, kArrow, true}}},
        {"another key", {{0, kMenu, kEnter, true}, {60, kBox, kArrow, true}, {120, kBox, kEnter, true}}},
        {"with Alt",
         {{0, kDrive, kAlt, true},
          {1, kDrive, kEnter, true},
          {90, kBox, kAlt, true},
          {91, kBox, kEnter, false}}},
        {"a double click", {{0, kMenu, kClick, true}, {150, kBox, kSlip, false}}},
        {"a click elsewhere", {{0, kMenu, kClick, true}, {150, kBox, kClickElsewhere, true}}},
        {"the other button", {{0, kMenu, kClick, true}, {150, kBox, kRightClick, true}}},
    };
    for (auto const& c : cases) {
        DoubleStrikes strikes;
        std::uint32_t constexpr kStart = 10'000;
        for (Moment const& moment : c.moments)
            EXPECT_EQ(strikes.IsFor(moment.front, moment.strike, kStart + moment.atMs), moment.isHeard)
                << c.what << ", after " << moment.atMs << " ms";
    }
}

TEST(DoubleStrikesTest, AHeldKeyStaysWithItsScreen) {
    DoubleStrikes strikes;
    EXPECT_TRUE(strikes.IsFor(kMenu, kEscape, 10'000));
    EXPECT_TRUE(strikes.IsRepeatFor(kMenu, 10'400));
    EXPECT_FALSE(strikes.IsRepeatFor(kBox, 13'000));
    EXPECT_FALSE(strikes.IsFor(kBox, kEscape, 13'100)) << "let go and struck again at once";
}

TEST(DoubleStrikesTest, TheTimeToLookBeginsWhenTheGameHasDoneWhatWasAsked) {
    DoubleStrikes strikes;
    EXPECT_TRUE(strikes.IsFor(kMenu, kEnter, 10'000));
    strikes.Answered(12'000);
    EXPECT_FALSE(strikes.IsFor(kBox, kEnter, 12'001));
}

}  // namespace
}  // namespace tarmavox
