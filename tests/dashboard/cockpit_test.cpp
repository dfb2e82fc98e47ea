#include <gtest/gtest.h>

#include <climits>

#include "game/dashboard/instruments/dial_window.h"

namespace tarmavox {
namespace {

TEST(CockpitTest, NeedlesEndOnTheirScales) {
    EXPECT_EQ(kConditionNeedle.Tip(0), (Point{156, 74}));
    EXPECT_EQ(kConditionNeedle.Tip(100), (Point{167, 74}));
    EXPECT_EQ(kHeightNeedle.Tip(0), (Point{316, 15}));
    EXPECT_EQ(kHeightNeedle.Tip(150), (Point{316, 61}));
    EXPECT_EQ(kSpeedNeedle.Tip(25), (Point{394, 7}));
}

TEST(CockpitTest, NoAmountTakesAGaugeBeyondItsEnds) {
    struct {
        int amount, capacity, level;
    } const cases[] = {{999, 2000, 5}, {INT_MAX, 1, 11}, {INT_MIN, 1, 0}, {5, 0, 0}, {-5, -5, 0}};
    for (auto const& c : cases) EXPECT_EQ(GaugeLevel(c.amount, c.capacity, 11), c.level) << c.amount;
}

}  // namespace
}  // namespace tarmavox
