/*
 * Draws frames through a window's hardware device on a virtual display and compares single pixels
 * of that display with colors worked out by hand. For each test the fixture opens a new window,
 * takes the device from it and uploads one small picture twice, once whole and once with a hole.
 * The tests draw between BeginFrame and EndFrame and look at the pixels afterwards; the last one
 * counts memory pages instead.
 */
#include "platform/graphics/hardware_drawing.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include "platform/surface.h"
#include "platform/window.h"
#include "tests/platform/virtual_display.h"

namespace platform {
namespace {

constexpr Color kSky = {100, 150, 200};
constexpr int kTexture = 7, kCutOut = 1000;

class HardwareDrawingTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(display.IsOpen()) << "Xvfb must be installed";
        window = std::make_unique<Window>("Test", 640, 480, false);
        device = window->Hardware();
        ASSERT_TRUE(device) << "Mesa's software OpenGL must be installed";
        // Each quarter has one index: 0 and 1 above, 2 and 3 below. The middle of a quarter lies
        // between equal texels, so filtering leaves its color alone.
        std::uint8_t const texels[] = {0, 0, 1, 1, 0, 0, 1, 1, 2, 2, 3, 3, 2, 2, 3, 3};
        palette[0] = {10, 10, 10}, palette[1] = {200, 0, 0}, palette[2] = {0, 200, 0},
        palette[3] = {0, 0, 200};
        device->UploadTexture(kTexture, texels, 4, 4, 4, palette, -1);
        device->UploadTexture(kCutOut, texels, 4, 4, 4, palette, 0);
    }

    // A rectangle from the left end to the right end of the texture, nearer on its left side.
    void DrawRect(Rect const& r, HardwareFill fill, int texture = -1, Color color = {255, 255, 255},
                  int alpha = 255, float leftDepth = 1, float rightDepth = 1) {
        auto const corner = [&](int x, int y, float s, float t, float depth) {
            return HardwareVertex{float(x),         float(y),           1 / depth,         s,           t,
                                  float(color.red), float(color.green), float(color.blue), float(alpha)};
        };
        HardwareVertex const corners[] = {
            corner(r.left, r.top, 0, 0, leftDepth), corner(r.right, r.top, 1, 0, rightDepth),
            corner(r.right, r.bottom, 1, 1, rightDepth), corner(r.left, r.bottom, 0, 1, leftDepth)};
        device->DrawPolygon(corners, fill, texture);
    }

    void ExpectColor(int x, int y, Color expected) {
        Color const seen = display.InWindow(x, y);
        bool const near = std::abs(seen.red - expected.red) <= 3 &&
                          std::abs(seen.green - expected.green) <= 3 &&
                          std::abs(seen.blue - expected.blue) <= 3;
        EXPECT_TRUE(near) << "at " << x << "," << y << ": " << int{seen.red} << "," << int{seen.green} << ","
                          << int{seen.blue};
    }

    VirtualDisplay& display = VirtualDisplay::Get();
    std::unique_ptr<Window> window;
    HardwareDrawing* device = nullptr;
    Palette palette = SystemPalette();
};

TEST_F(HardwareDrawingTest, EveryFillMixesAsItSays) {
    device->BeginFrame(kSky);
    DrawRect({0, 0, 100, 100}, HardwareFill::Color, -1, {90, 80, 70});
    DrawRect({100, 0, 200, 100}, HardwareFill::Texture, kTexture);
    DrawRect({200, 0, 300, 100}, HardwareFill::TintedTexture, kTexture, {255, 128, 255});
    DrawRect({300, 0, 400, 100}, HardwareFill::KeyedTexture, kCutOut);
    // At alpha 128 the sky's red of 100 becomes 200 * 128 / 255 + 100 * 127 / 255 = 150 by Blend,
    // 100 * 127 / 255 = 50 by Darken and 100 + 100 * 128 / 255 = 150 by Brighten.
    DrawRect({0, 100, 100, 200}, HardwareFill::Blend, -1, {200, 50, 100}, 128);
    DrawRect({100, 100, 200, 200}, HardwareFill::Darken, -1, {255, 255, 255}, 128);
    DrawRect({200, 100, 300, 200}, HardwareFill::Brighten, -1, {100, 100, 100}, 128);
    // Pixel centers lie at halves, so 300.5 runs through the middle of row 300.
    device->DrawLine({.x = 0, .y = 300.5f}, {.x = 640, .y = 300.5f});
    device->DrawPoint({.x = 50, .y = 350}, 5);
    device->EndFrame();

    ExpectColor(639, 479, kSky);
    ExpectColor(50, 50, {90, 80, 70});
    ExpectColor(125, 25, {10, 10, 10});
    ExpectColor(175, 25, {200, 0, 0});
    ExpectColor(175, 75, {0, 0, 200});
    ExpectColor(225, 75, {0, 100, 0});
    ExpectColor(325, 25, kSky);
    ExpectColor(325, 75, {0, 200, 0});
    // The pixel's center at 51.5 is 0.56 of the way from the middle of the last hole texel to the
    // middle of the first green one. Green is then 200 * 0.56 + 150 * 0.44 = 178, and red is 100 *
    // 0.44 = 44, all of it from the sky.
    ExpectColor(312, 51, {44, 177, 89});  // a soft edge, and no dark line beside the hole
    ExpectColor(50, 150, {150, 100, 150});
    ExpectColor(150, 150, {50, 75, 100});
    ExpectColor(250, 150, {150, 200, 250});
    ExpectColor(320, 300, {255, 255, 255});
    ExpectColor(51, 351, {255, 255, 255});
}

TEST_F(HardwareDrawingTest, TexturesAndFogFollowTheDepth) {
    device->BeginFrame(kSky);
    device->SetFog({0, 0, 0}, 10, 20);
    // With depth 1 on the left and 3 on the right both ends weigh the same at x = 225, as 1/4 * 1
    // = 3/4 * 1/3. So 190 still shows the left half of the texture. The black vertex color must
    // not matter to this fill.
    DrawRect({0, 0, 300, 100}, HardwareFill::Texture, kTexture, {}, 255, 1, 3);
    // The fog runs from depth 10 to 20: at 15 half of it makes 100 of 200, and at 25 nothing but
    // fog is left.
    DrawRect({0, 100, 300, 200}, HardwareFill::Color, -1, {200, 200, 200}, 255, 15, 15);
    DrawRect({0, 200, 300, 300}, HardwareFill::Color, -1, {200, 200, 200}, 255, 25, 25);
    device->SetFog({}, 0, 0);
    DrawRect({300, 100, 400, 200}, HardwareFill::Color, -1, {200, 200, 200}, 255, 15, 15);
    device->EndFrame();
    // The middle of the texture lies at three quarters of the width, as seen from the near side.
    ExpectColor(190, 25, {10, 10, 10});
    ExpectColor(260, 25, {200, 0, 0});
    ExpectColor(150, 150, {100, 100, 100});
    ExpectColor(150, 250, {0, 0, 0});
    ExpectColor(350, 150, {200, 200, 200});
}

TEST_F(HardwareDrawingTest, PicturesLieOverTheFrameAndTheClipHoldsEverythingBack) {
    Surface overlay(640, 480);
    Fill(overlay, {100, 100, 200, 200}, 1);
    device->BeginFrame(kSky);
    // The first rectangle is cut from the picture and the second says where it goes, so picture
    // pixel (100, 100), the first with index 1, lands on (50, 50). Index 0 is left out and shows
    // the sky.
    device->DrawPicture(overlay, {50, 50, 150, 150}, {0, 0, 100, 100}, palette, 0);
    device->SetClip({300, 200, 310, 210});
    DrawRect({0, 0, 640, 480}, HardwareFill::Color, -1, {1, 2, 3});
    device->EndFrame();
    ExpectColor(49, 49, kSky);
    ExpectColor(50, 50, {200, 0, 0});
    ExpectColor(299, 200, kSky);
    ExpectColor(300, 200, {1, 2, 3});
    ExpectColor(309, 209, {1, 2, 3});
    ExpectColor(310, 209, kSky);

    // Software drawing goes on in the same window, and back again.
    window->Present(overlay, palette);
    ExpectColor(150, 150, {200, 0, 0});
    ExpectColor(300, 200, {10, 10, 10});
    // The pixel checked below lies outside the clip set above, so that clip must not limit the
    // clearing of a new frame.
    device->BeginFrame(kSky);
    device->EndFrame();
    ExpectColor(150, 150, kSky);
}

TEST_F(HardwareDrawingTest, PicturesMayChangeFromFrameToFrame) {
    Surface picture(20, 20), other(20, 20);
    // The second frame repeats the first, the third changes the pixels, the fourth the pixels and
    // the palette, and the fifth only the key. A picture kept from an earlier frame must not be
    // shown in place of any of these.
    struct {
        int index;
        Color color, seen;
        int key;
    } const frames[] = {{1, {200, 0, 0}, {200, 0, 0}, 0},
                        {1, {200, 0, 0}, {200, 0, 0}, 0},
                        {3, {200, 0, 0}, {0, 0, 200}, 0},
                        {1, {50, 60, 70}, {50, 60, 70}, 0},
                        {1, {50, 60, 70}, kSky, 1}};
    Fill(other, other.Bounds(), 2);
    for (auto const& frame : frames) {
        Fill(picture, picture.Bounds(), static_cast<std::uint8_t>(frame.index));
        palette[1] = frame.color;
        device->BeginFrame(kSky);
        device->DrawPicture(picture, picture.Bounds(), {0, 0, 20, 20}, palette, frame.key);
        device->DrawPicture(other, other.Bounds(), {20, 0, 40, 20}, palette, frame.key);
        device->EndFrame();
        ExpectColor(10, 10, frame.seen);
        ExpectColor(30, 10, {0, 200, 0});
    }
}

TEST_F(HardwareDrawingTest, AFrameFindsTheMemoryOfTheOneBefore) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "here freed memory is kept from use for a while";
#endif
    constexpr int kFrames = 10, kPolygons = 400;
    auto const draw = [&] {
        for (int frame = 0; frame < kFrames; ++frame) {
            device->BeginFrame(kSky);
            for (int i = 0; i < kPolygons; ++i)  // Mesa notes all its state whenever the texture changes
                DrawRect({0, 0, 9, 9}, HardwareFill::Texture, i % 2 ? kTexture : kCutOut);
            device->EndFrame();
        }
    };
    auto const newPages = [] {
        rusage usage;
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_minflt;
    };
    // The first run lets buffers grow to the size they need. The second may then touch fewer than
    // 100 new pages a frame, though each frame has 400 polygons.
    draw();
    long const before = newPages();
    draw();
    EXPECT_LT(newPages() - before, 100 * kFrames);
}

}  // namespace
}  // namespace platform
