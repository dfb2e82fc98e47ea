/*
 * Checks how a requested viewport turns into the picture size, focal lengths and frustum planes of
 * the shared view. The fixture initialises that view before each test, which then calls
 * SetViewport and reads the results back.
 */
#include "game/engine/view.h"

#include <gtest/gtest.h>

#include <cmath>

namespace tarmavox {
namespace {

class ViewTest : public testing::Test {
protected:
    void SetUp() override { InitRenderView(); }
};

TEST_F(ViewTest, AViewportIsRoundedDown) {
    SetViewport({3, 7, 645, 483, false, 640, 480});
    EXPECT_EQ(GetViewport(), (Viewport{0, 4, 640, 480, false, 640, 480}));
}

TEST_F(ViewTest, PixelDoublingHalvesThePictureButNotTheViewport) {
    Viewport const doubled{0, 0, 640, 480, true, 640, 480};
    for (int times = 0; times < 2; ++times) {
        // The second pass feeds back what GetViewport gave. Were the halving stored in the
        // viewport, that pass would end at 160 by 120.
        SetViewport(GetViewport() == doubled ? GetViewport() : doubled);
        EXPECT_EQ(GetViewport(), doubled);
        EXPECT_EQ(View().draw.viewWidth, 320);
        EXPECT_EQ(View().draw.viewHeight, 240);
        EXPECT_EQ(View().draw.rowPitch, 320);
    }
}

TEST_F(ViewTest, TheViewIsSixtyDegreesWide) {
    SetPixelAspect(1_fx);
    SetViewport({.width = 560, .height = 400});
    EXPECT_EQ(View().focalX, 560 * 3547);
    EXPECT_EQ(View().focalY, View().focalX);
    SetupViewFrustum();
    Vector3 const& left = View().frustumPlanes[1];
    EXPECT_NEAR(left.x.ToDouble(), std::cos(3.14159 / 6), 0.001);
    EXPECT_NEAR(left.z.ToDouble(), 0.5, 0.001);
    // A point low in the view lies inside of all planes, one below it doesn't.
    Vector3 const seen{0_fx, -40_fx, 100_fx}, below{0_fx, -43_fx, 100_fx};
    // Both focal lengths are 0.866 of the 560 width, about 485, so half the height of 400 reaches
    // 200 / 485 * 100 = 41 down at depth 100: between 40 and 43.
    for (Vector3 const& plane : View().frustumPlanes) EXPECT_GE(Dot(plane, seen), 0_fx);
    EXPECT_LT(Dot(View().frustumPlanes[3], below), 0_fx);
}

}  // namespace
}  // namespace tarmavox
