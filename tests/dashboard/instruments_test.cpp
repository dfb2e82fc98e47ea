/*
 * Checks the calculations behind three car instruments: where a needle's tip lies, which picture
 * of the steering wheel is shown, and which weapon comes first in the strip.
 */
#include <gtest/gtest.h>

#include "game/dashboard/cockpit/dial.h"
#include "game/dashboard/cockpit/steering_wheel.h"
#include "game/dashboard/cockpit/weapon_strip.h"

namespace tarmavox {
namespace {

TEST(DashDialTest, TheNeedleStaysOnItsScale) {
    DashDial dial;
    dial.SetMaximum(160);
    // The needle is 30 pixels long and starts at 235 degrees, counted anticlockwise from the
    // right. It sweeps 278 degrees clockwise. At 80 it stands at 96 degrees, about (-3.1, -29.8)
    // from the centre; fractions are dropped, giving (260, 331).
    dial.Place({{263, 360}, 30, 235, 278.0 / 160});
    struct {
        int value;
        Point tip;
    } const cases[] = {
        {0, {246, 384}}, {-20, {246, 384}}, {80, {260, 331}}, {160, {284, 380}}, {500, {284, 380}}};
    for (auto const& c : cases) {
        dial.Set(c.value);
        EXPECT_EQ(dial.Tip(), c.tip) << "at " << c.value;
    }
}

TEST(DashDialTest, NoSpeedometerTellsTheTruth) {
    struct {
        // The error isn't constant: 5 too many at 9, 6 too few at 100, none at 117.
        int carClass, speed, shown;
    } const cases[] = {{4, 9, 14}, {4, 10, 16}, {4, 100, 94}, {4, 117, 117}, {7, 50, 52}};
    for (auto const& c : cases) EXPECT_EQ(DashLayoutOf(c.carClass).NeedleSpeed(c.speed), c.shown) << c.speed;
}

TEST(SteeringWheelTest, ItTurnsInThreeStepsToEachSide) {
    SteeringWheel wheel;
    struct {
        double ratio;
        // The ratio times three is rounded, so .17 gives .51 and frame 1. Ratios beyond 1 stay at
        // 3.
        int frame;
    } const cases[] = {{0, 0}, {.1, 0}, {.17, 1}, {-.5, -2}, {1, 3}, {-1, -3}, {1.4, 3}};
    for (auto const& c : cases) {
        wheel.Turn(c.ratio);
        EXPECT_EQ(wheel.Frame(), c.frame) << "at " << c.ratio;
    }
    // With full lock even a slight turn shows the last frame of its side.
    wheel.SetFullLock(true);
    wheel.Turn(-.1);
    EXPECT_EQ(wheel.Frame(), -3);
}

TEST(WeaponStripTest, TheSelectedWeaponIsAlwaysAmongThoseShown) {
    struct {
        // The selected weapon stands in the middle where it can: 5 of 10 in three cells starts at
        // 4. At the end, 9 would start at 8, but 7 is the last start that fills the strip.
        int weapons, cells, selected, first;
    } const cases[] = {{2, 3, 1, 0}, {10, 3, 9, 7}, {10, 3, 5, 4}, {10, 3, 0, 0}, {4, 1, 2, 2}, {0, 2, 0, 0}};
    for (auto const& c : cases) {
        WeaponStrip strip;
        strip.SetIcons(std::vector<std::string>(static_cast<std::size_t>(c.weapons)));
        strip.Select(c.selected);
        EXPECT_EQ(strip.FirstShown(c.cells), c.first) << c.selected << " of " << c.weapons;
        strip.SetAmmo(c.weapons, 5);  // unknown weapons are ignored
        strip.SetAmmo(-1, 5);
    }
}

}  // namespace
}  // namespace tarmavox
