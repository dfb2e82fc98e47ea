/*
 * Shows one picture of two colors through the texture presenter and the plain one in turn, each in
 * a window of its own, and reads the pixels back from the virtual display. The same expectations
 * hold for both, first over the whole window and then in a smaller place inside it.
 */
#include "platform/graphics/presenter.h"

#include <gtest/gtest.h>
#include <SDL2/SDL.h>

#include "platform/graphics/plain_presenter.h"
#include "platform/graphics/texture_presenter.h"
#include "platform/sdl_parts.h"
#include "tests/platform/virtual_display.h"

namespace platform {
namespace {

// The machine decides which one the game uses; both must show the same.
TEST(PresenterTest, WithAndWithoutAGraphicsCardThePictureLooksTheSame) {
    ASSERT_TRUE(VirtualDisplay::Get().IsOpen()) << "Xvfb must be installed";
    ASSERT_TRUE(StartSdl(SDL_INIT_VIDEO));
    Surface picture(320, 240);
    Fill(picture, picture.Bounds(), 100);
    Fill(picture, {160, 0, 320, 240}, 101);
    Palette palette = SystemPalette();
    palette[100] = {250, 180, 140}, palette[101] = {10, 140, 140};

    for (auto const make : {TexturePresenter::Make, PlainPresenter::Make}) {
        SDL_Window* const window = SDL_CreateWindow("Test", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                                    640, 480, SDL_WINDOW_OPENGL);
        auto presenter = make(window);
        ASSERT_TRUE(presenter);
        auto const seen = [&](int x, int y) { return VirtualDisplay::Get().InWindow(x, y); };
        for (Rect const& place : {Rect{0, 0, 640, 480}, Rect{80, 60, 560, 420}}) {
            for (int i = 0; i < 3; ++i) presenter->Show(picture, palette, 24, place);
            SDL_Delay(50);
            // 24 of the picture's 240 rows are a tenth, and that much stays black at the top. The
            // picture starts at row 48 in the full window and at 60 + 36 = 96 in the smaller
            // place.
            int const firstRow = place.top + place.Height() / 10, middle = place.left + place.Width() / 2;
            EXPECT_EQ(seen(place.left, firstRow - 2), Color{});
            EXPECT_EQ(seen(place.left, firstRow + 1), palette[100]);
            EXPECT_EQ(seen(middle - 2, place.bottom - 1), palette[100]);
            EXPECT_EQ(seen(middle + 1, place.bottom - 1), palette[101]);
            EXPECT_EQ(seen(place.right - 1, place.bottom - 1), palette[101]);
            // The smaller place comes second, so what the full picture left around it has to be
            // black again.
            if (place.left > 0) {
                EXPECT_EQ(seen(place.left - 1, 240), Color{});
                EXPECT_EQ(seen(320, place.bottom), Color{});
            }
        }
        // The presenter was made for this window and has to go before it.
        presenter.reset();
        SDL_DestroyWindow(window);
    }
}

}  // namespace
}  // namespace platform
