/*
 * Reads the middle pixel of a window back from the virtual display to see that palette fades reach
 * the screen and can be undone.
 */
#include "game/display/screen_buffer.h"

#include <gtest/gtest.h>

#include "game/display/lumetra_palette.h"
#include "platform/clock.h"
#include "platform/steady_clock.h"
#include "platform/window.h"
#include "tests/platform/virtual_display.h"

namespace tarmavox {
namespace {

TEST(ScreenBufferTest, AFadeShowsThePictureDarkerAndBringsItBack) {
    platform::VirtualDisplay& display = platform::VirtualDisplay::Get();
    ASSERT_TRUE(display.IsOpen()) << "Xvfb must be installed";
    platform::Window window("Test", 640, 480, false);
    ScreenBuffer screen(window, 640, 480);
    Color const peach{250, 180, 140};
    GamePalette().colors[100] = peach;
    screen.SetPalette(GamePalette().colors);
    screen.FillRect(screen.Bounds(), 100);
    auto const shown = [&] { return display.InWindow(320, 240); };
    screen.Present();
    screen.Present();
    EXPECT_EQ(shown(), peach);

    platform::StandingClock const clock;
    std::uint32_t const start = platform::Milliseconds();
    // The call returns only when the fade is over, so about 320 ms have passed on the platform
    // clock by then.
    GamePalette().FadeToBlack(320);
    EXPECT_NEAR(platform::Milliseconds() - start, 320, 100);
    screen.Present();
    EXPECT_EQ(shown(), kBlack);

    // Fading by 0 towards black gives the full colours back, so index 100 is peach again although
    // the picture wasn't filled anew.
    GamePalette().FadeTo(kBlack, 0, 16);
    screen.Present();
    EXPECT_EQ(shown(), peach);
}

}  // namespace
}  // namespace tarmavox
