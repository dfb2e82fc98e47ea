/*
 * Checks the software drawers for blinking lights and halos by counting the pixels they change.
 * The fixture points a DrawView at its own picture, and Draw clears that picture, hands the drawer
 * one vertex and counts what is no longer zero. The step set by SetLightTime decides whether a
 * blinking light shows, so it is shared state between tests.
 */
#include "game/engine/light_points.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/base/debug.h"
#include "game/engine/view.h"

namespace tarmavox {
namespace {

class LightPointsTest : public testing::Test {
protected:
    LightPointsTest() {
        view_.frameBuffer = picture_.data();
        view_.rowPitch = 640;
        Resize(280, 200);
        // With 5 in the whole table, a pixel that is looked up there can't end as 0 and go
        // uncounted.
        std::ranges::fill(view_.fogTable, 5);
        view_.flashTable = view_.fogTable;
    }
    // The blinking test ends at step 15, where colour 246 is dark; the tests that expect 246 to
    // show need the time put back.
    ~LightPointsTest() override { SetLightTime({}); }

    void Resize(int width, int height) { view_.viewWidth = width, view_.viewHeight = height; }

    // How many pixels a light changes.
    int Draw(Drawer drawer, int x, int y, std::uint32_t value, Fixed depth = 10_fx) {
        std::ranges::fill(picture_, 0);
        ScreenVertex const light{x * kPixel, y * kPixel, depth, {}, {}};
        // The cast keeps the top bit that marks a sparkling halo, though the value turns negative.
        drawer(view_,
               {.vertices = {&light, 1}, .texture = nullptr, .value = static_cast<std::int32_t>(value)});
        return static_cast<int>(picture_.size() - std::ranges::count(picture_, 0));
    }

    std::vector<std::uint8_t> picture_ = std::vector<std::uint8_t>(640 * 480);
    DrawView view_;
};

TEST_F(LightPointsTest, EveryColourBlinksInItsOwnStep) {
    struct {
        int colour;
        unsigned step;
    } const cases[] = {{246, 0}, {249, 1}, {250, 2}, {251, 3}, {252, 4}, {247, 5}, {100, 5}};
    for (auto const& c : cases) {
        // Starting at 8 shows that the step counts modulo 8: colour 249 is lit at step 9. A lit
        // light covers 4 pixels.
        for (unsigned step = 8; step < 16; ++step) {
            SetLightTime({.worldStep = step});
            EXPECT_EQ(Draw(DrawBlinkingLights, 50, 50, c.colour), step % 8 == c.step ? 4 : 0) << c.colour;
        }
    }
}

TEST_F(LightPointsTest, ALightAtTheEdgeIsOnePixel) {
    // In the small view a light is 2 by 2 pixels, so 278 is the last column where it fits into
    // 280. In the large view it has 16 pixels, and from 555 on it shrinks to one.
    EXPECT_EQ(Draw(DrawBlinkingLights, 278, 198, 246), 4);
    EXPECT_EQ(Draw(DrawBlinkingLights, 279, 50, 246), 1);
    EXPECT_EQ(Draw(DrawBlinkingLights, 50, 199, 246), 1);
    Resize(560, 400);
    EXPECT_EQ(Draw(DrawBlinkingLights, 554, 394, 246), 16);
    EXPECT_EQ(Draw(DrawBlinkingLights, 555, 50, 246), 1);
}

TEST_F(LightPointsTest, HalosFadeWithTheirDistance) {
    constexpr std::uint32_t kSparkling = 0x80000000;
    for (std::uint32_t const sparkle : {0u, kSparkling}) {
        for (std::uint32_t const kind : {0, 1, 3, 4, 11}) {
            Fixed const range = kind == 1 ? 2424_fx : 1424_fx;
            int const near = Draw(DrawLightHalos, 140, 100, kind | sparkle, 300_fx);
            // For kind 1 this is about 1697 of 2424, for the others about 997 of 1424: fainter,
            // but not yet gone as at the full range.
            int const far = Draw(DrawLightHalos, 140, 100, kind | sparkle, range * 0.7_fx);
            EXPECT_GT(near, far) << kind;
            EXPECT_GT(far, 0) << kind;
            EXPECT_EQ(Draw(DrawLightHalos, 140, 100, kind | sparkle, range), 0) << kind;
        }
    }
    EXPECT_EQ(Draw(DrawLightHalos, 140, 100, 12), 0) << "no such kind";
    EXPECT_EQ(Draw(DrawLightHalos, 140, 100, 8), 0) << "its glow table isn't loaded";
}

// The picture ends right behind the view: a dot that left it would write outside.
TEST_F(LightPointsTest, HalosStayInsideTheView) {
    for (auto const& [width, height] : {std::pair(280, 200), {560, 400}}) {
        Resize(width, height);
        picture_.assign(width * height, 0);
        view_.frameBuffer = picture_.data();
        // Rows now follow each other without a gap, and the last one ends the picture.
        view_.rowPitch = width;
        for (int i = 0; i < 500; ++i) {
            for (auto const& [x, y] : {std::pair(0, 0),
                                       {width - 1, 0},
                                       {0, height - 1},
                                       {width - 1, height - 1},
                                       {width / 2, height - 9}}) {
                Draw(DrawLightHalos, x, y, i % 2);
            }
        }
    }
}

TEST_F(LightPointsTest, NoCallbackDrawsForAPointOutsideTheView) {
    InitRenderView();
    for (int const type : {23, 25, 26}) {
        Drawer const drawer = DrawerFor(type, DrawerBand::Near, Textures::On);
        int const value = type == 26 ? 0 : 246;
        // The drawer must show something inside the view first, or the zeros below would prove
        // nothing.
        EXPECT_GT(Draw(drawer, 100, 100, value), 0) << type;
        // Column 280 is the first outside the view but still within the 640 of a row, so a stray
        // pixel there would be counted.
        for (auto const& [x, y] : {std::pair{-1, 5}, {5, -9000}, {280, 5}, {5, 9000}})
            EXPECT_EQ(Draw(drawer, x, y, value), 0) << type << " at " << x << ", " << y;
    }
}

TEST_F(LightPointsTest, APersonsPointIsOnlyTraced) {
    InitRenderView();
    ShowDebugWindow();
    // Capturing begins after the window is shown, so the text compared is what comes from the
    // draw.
    testing::internal::CaptureStderr();
    EXPECT_EQ(Draw(DrawerFor(22, DrawerBand::Near, Textures::On), 100, 100, 7), 0);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "Didn't Find Person 7\n");
    HideDebugWindow();
}

}  // namespace
}  // namespace tarmavox
