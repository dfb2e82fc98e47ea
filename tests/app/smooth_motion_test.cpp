/*
 * Checks how the world is drawn between two of its steps. SmoothMotion notes positions and camera
 * at each step; DrawBetween shows them part of the way from the step before while its callback
 * runs, then puts the true values back. What has jumped, newly appeared or changed since is shown
 * where it is. StepClock turns milliseconds into whole steps and the share gone by of the next.
 */
#include "game/app/drive/smooth_motion.h"

#include <gtest/gtest.h>

#include "game/app/drive/step_clock.h"
#include "game/engine/camera.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

class SmoothMotionTest : public testing::Test {
protected:
    SmoothMotionTest() {
        SetGroundGridSize(kSmallestGround);
        SetCamera({}, Matrix4::Identity());
        LinkObjectToCell({128, 128}, car);
        // Gives the first Step of a test a place to glide from, the origin.
        motion.NoteStep();
    }
    ~SmoothMotionTest() override { UnlinkObjectFromCell({128, 128}, car); }

    void Step(Vector3 const& carPosition, Vector3 const& cameraPosition) {
        car.position = carPosition;
        SetCamera(cameraPosition, MatrixCopyMoveLocal(Matrix4::Identity(), -cameraPosition));
        motion.NoteStep();
    }
    // Where a picture shows the car, a quarter of a step after the last one.
    Fixed SeenAt() {
        Fixed seen;
        // The position is read inside the callback because the shift lasts no longer than that.
        motion.DrawBetween(0.25_fx, [&] { seen = car.position.x; });
        return seen;
    }

    CellItem car;
    SmoothMotion motion;
};

TEST_F(SmoothMotionTest, APictureShowsThingsAndCameraOnTheirWayAndTheWorldNeverLearnsOfIt) {
    Step({8_fx, Fixed(), Fixed()}, {Fixed(), Fixed(), 4_fx});
    Vector3 camera;
    motion.DrawBetween(0.25_fx, [&] { camera = View().cameraPosition; });
    EXPECT_EQ(camera.z, 1_fx);
    EXPECT_EQ(SeenAt(), 2_fx);
    EXPECT_EQ(car.position.x, 8_fx);
    EXPECT_EQ(View().cameraPosition.z, 4_fx);
}

TEST_F(SmoothMotionTest, ThePictureDoesNotGlideThroughTheCarsBack) {
    struct : CameraVehicle {
        Vector3 CameraPosition() const override { return {}; }
        Matrix4 CameraOrientation() const override { return Matrix4::Identity(); }
        int HeadingTenths() const override { return 0; }
        Situation CameraSituation() const override { return Situation::Driving; }
        bool InReverse() const override { return false; }
        int Speed() const override { return 0; }
        int TopSpeed() const override { return 0; }
    } vehicle;
    GameCamera().SetVehicle(&vehicle);
    GameCamera().Update();
    Step({}, {});
    GameCamera().SetView(1);
    GameCamera().Update();
    Step({}, {Fixed(), Fixed(), -30_fx});
    // The change of view makes the camera jump; a glide would be at -7.5 here, a quarter of the
    // way.
    motion.DrawBetween(0.25_fx, [&] { EXPECT_EQ(View().cameraPosition.z, -30_fx); });
    GameCamera().SetView(0);
}

// A glide would show 125; so long a way in one step is taken as a new place.
TEST_F(SmoothMotionTest, WhatHasBeenPutElsewhereIsThereAtOnce) {
    Step({500_fx, Fixed(), Fixed()}, {});
    EXPECT_EQ(SeenAt(), 500_fx);
}

TEST_F(SmoothMotionTest, WhatComesOutOfAPoolDoesNotGlideInFromItsLastLife) {
    car.flags |= MoverFlag::kAppeared;
    Step({8_fx, Fixed(), Fixed()}, {});
    EXPECT_EQ(SeenAt(), 8_fx);
    // The mark holds for one step only: a quarter of the way from 8 to 16 is 10.
    Step({16_fx, Fixed(), Fixed()}, {});
    EXPECT_EQ(SeenAt(), 10_fx);
}

// Between two steps another player may take a thing away, or put it somewhere.
TEST_F(SmoothMotionTest, WhatChangesBetweenTwoStepsIsShownAsItIs) {
    Step({8_fx, Fixed(), Fixed()}, {});
    car.position.x = 40_fx;
    EXPECT_EQ(SeenAt(), 40_fx);
    UnlinkObjectFromCell({128, 128}, car);
    EXPECT_EQ(SeenAt(), 40_fx);
}

// A step takes 50 milliseconds. 1210 is 210 after the start, which makes four steps, one of them
// already taken, and 10 left over as 0.2. 9000 would owe 155 steps; ten are given and the rest is
// dropped.
TEST(StepClockTest, TheWorldStepsTwentyTimesASecondHoweverOftenItIsDrawn) {
    StepClock clock;
    clock.Restart(1000);
    struct {
        std::uint32_t now;
        int steps;
        double share;
    } const cases[] = {
        {1016, 0, 0.32}, {1049, 0, 0.98}, {1051, 1, 0.02},
        {1210, 3, 0.2},  {1250, 1, 0},    {9000, 10, 0},  // a long box is no reason to rush
        {8000, 0, 0},    {8050, 1, 0},                    // the clock was set back
    };
    for (auto const& c : cases) {
        EXPECT_EQ(clock.TakeSteps(c.now), c.steps) << c.now;
        EXPECT_NEAR(clock.ShareGoneBy(c.now).ToDouble(), c.share, 0.001) << c.now;
    }
}

// The 30 milliseconds gone by stay at 0.6 through each Hold, so 20 more after the last one
// complete a step.
TEST(StepClockTest, APauseNeitherMovesTheWorldNorPutsItBack) {
    StepClock clock;
    clock.Restart(1000);
    EXPECT_EQ(clock.TakeSteps(1030), 0);
    for (std::uint32_t const now : {1040u, 2000u, 70000u}) {
        clock.Hold(now);
        EXPECT_EQ(clock.TakeSteps(now), 0);
        EXPECT_NEAR(clock.ShareGoneBy(now).ToDouble(), 0.6, 0.001);
    }
    EXPECT_EQ(clock.TakeSteps(70020), 1);
}

}  // namespace
}  // namespace tarmavox
