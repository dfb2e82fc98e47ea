/*
 * Checks the helicopter cockpit from its parts up to the whole window. Needles and gauges are
 * plain calculations, tested with amounts at and beyond their ends. The windows are put under a
 * root window that draws into a 640 by 480 picture, and are then stepped or drawn by hand.
 */
#include <gtest/gtest.h>

#include <climits>

#include "game/base/directories.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/dashboard/helicopter/cockpit_window.h"
#include "game/dashboard/helicopter/dial_window.h"
#include "game/dashboard/helicopter/passenger_window.h"
#include "tests/base/temporary_folder.h"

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
    // 999 of 2000 on 11 levels is 5.49, which gives 5. A capacity of zero or less gives an empty
    // gauge, even for -5 of -5, whose ratio would be a full one.
    struct {
        int amount, capacity, level;
    } const cases[] = {{999, 2000, 5}, {INT_MAX, 1, 11}, {INT_MIN, 1, 0}, {5, 0, 0}, {-5, -5, 0}};
    for (auto const& c : cases) EXPECT_EQ(GaugeLevel(c.amount, c.capacity, 11), c.level) << c.amount;
}

TEST(CockpitTest, WithoutItsPicturesItLeavesTheScreenAlone) {
    TemporaryFolder const nothing;
    SetDataRoots(nothing / "", nothing / "");
    CurrentCampaign().player.equipment = 0x1F;
    PassengerSeats& cabin = CurrentVehicleRecord().seats;
    // Absurd seat values must not lead to drawing either, nor to a crash.
    cabin.capacity = INT_MAX;
    cabin.seats[0] = {.kind = INT_MAX, .picture = INT_MIN, .person = 1, .displaySlot = 14};
    CBackBuffer picture(640, 480);
    picture.FillRect(picture.Bounds(), 7);
    ScreenWindow root(picture);
    auto& cockpit = root.Add<CockpitWindow>();
    for (int step = 0; step < 8; ++step) cockpit.Step();
    cockpit.Draw(picture, {0, 0});
    for (int y = 0; y < picture.Height(); ++y)
        ASSERT_EQ(std::count(picture.Pixels().Row(y), picture.Pixels().Row(y) + 640, 7), 640) << "row " << y;
    // The campaign and the vehicle record outlive this test, so both are put back for the next
    // one.
    CurrentCampaign().player.equipment = 0;
    cabin = {};
}

TEST(CockpitTest, TheSeatsSlideUpAndDownAboveTheirLowerEdge) {
    CBackBuffer picture(640, 480);
    ScreenWindow root(picture);
    auto& seats = root.Add<PassengerWindow>(Point{454, 437});
    for (int const top : {365, 437}) {
        // The second call must be ignored. If it turned the slide round, the first pass would end
        // at 437 again instead of 365.
        seats.ToggleSlide();
        seats.ToggleSlide();  // while it slides
        while (seats.IsSliding()) seats.Draw(picture, {0, 0});
        EXPECT_EQ(seats.GetRect().top, top);
        EXPECT_EQ(seats.GetRect().bottom, 480);
    }
}

}  // namespace
}  // namespace tarmavox
