/*
 * Checks what the hardware renderer sends to a drawing device, using a device that records calls
 * instead of drawing. The fixture installs that device and a palette as the back end, and Draw
 * passes one face with its screen corners through DrawPolygonNow. The tests then read the recorded
 * polygons, lines, points, uploads, clip and fog. Records pile up over a whole test, frame starts
 * included, so most checks look at the latest entry or at a count. Skin colours, flash table and
 * mirror view are set through free functions and are put back by the tests that change them.
 */
#include "game/engine/hardware/hardware_view.h"

#include <gtest/gtest.h>

#include <map>

#include "game/engine/light_points.h"
#include "game/engine/polygon_queue.h"
#include "game/engine/view.h"
#include "platform/graphics/hardware_drawing.h"
#include "tests/engine/test_picture.h"

namespace tarmavox {
namespace {

using platform::Color;
using platform::HardwareFill;

// Also holds recorded lines, as two corners with the default fill and no texture.
struct DrawnPolygon {
    std::vector<platform::HardwareVertex> corners;
    HardwareFill fill = HardwareFill::Color;
    int texture = -1;
};

// Remembers what it was told to draw.
class RecordingDevice final : public platform::HardwareDrawing {
public:
    void BeginFrame(Color color) override { background = color; }
    void EndFrame() override {}
    void UploadTexture(int number, std::uint8_t const* texels, int, int, int,
                       platform::Palette const& palette, int) override {
        // Keeps the pointer and not the texels, so a test can tell by its address which texture
        // stands behind a number. The palette is that of the latest upload, whatever its number.
        textures[number] = texels;
        colours = palette;
        ++uploads;
    }
    bool HasTexture(int number) const override { return textures.contains(number); }
    void DrawPolygon(std::span<platform::HardwareVertex const> corners, HardwareFill fill,
                     int texture) override {
        polygons.push_back({{corners.begin(), corners.end()}, fill, texture});
    }
    void DrawLine(platform::HardwareVertex const& from, platform::HardwareVertex const& to, float) override {
        lines.push_back({{from, to}});
    }
    void DrawPoint(platform::HardwareVertex const& at, float) override { points.push_back(at); }
    void DrawPicture(platform::Surface const&, platform::Rect const&, platform::Rect const&,
                     platform::Palette const&, int) override {}
    void SetClip(platform::Rect const& area) override { clip = area; }
    void SetFog(Color, float start, float end) override { fog = {start, end}; }

    Color background;
    std::map<int, std::uint8_t const*> textures;
    platform::Palette colours;
    int uploads = 0;
    std::vector<DrawnPolygon> polygons, lines;
    std::vector<platform::HardwareVertex> points;
    platform::Rect clip;
    std::pair<float, float> fog;
};

class HardwareViewTest : public testing::Test {
protected:
    HardwareViewTest() {
        InitRenderView();
        SetViewport({.width = 640, .height = 480, .rowPitch = 640, .rows = 480});
        // Entry 7 is the default value in Draw, so a plain face comes out with red 70 and blue 90.
        // Its three parts differ, which would show up swapped channels.
        palette[7] = {70, 80, 90};
        palette[8] = {8, 8, 8};
        SetRenderBackEnd(&device, palette);
    }
    // The back end must let go of the device here, because the device is a member and is destroyed
    // right after this body.
    ~HardwareViewTest() override { SetRenderBackEnd(nullptr, palette); }

    void Draw(VRFace const& face, std::vector<ScreenVertex> const& corners,
              TextureView const* texture = nullptr, int value = 7) {
        DrawPolygonNow(nullptr, {corners, texture, value}, &face);
    }

    platform::Palette palette{};
    RecordingDevice device;
    // The numbers are x, y, depth, u and v. Depths of 4 and 8 have exact reciprocals, so the tests
    // can compare floats for equality.
    std::vector<ScreenVertex> const triangle = {Corner(10, 20, 4, 0, 0), Corner(30, 20, 4, 8, 0),
                                                Corner(30, 40, 8, 8, 16)};
};

TEST_F(HardwareViewTest, FacesAreTexturedShadedOrPainted) {
    TestTexture texture(16, 32, [](int, int) { return 1; });
    struct {
        std::uint32_t flags;
        int type;
        bool textured;
        HardwareFill fill;
        // Expected at the first two corners, except for the smooth face: there the corners with u
        // 0 and u 8 get red 0 and red 8.
        float red;
    } const cases[] = {
        {0, 13, false, HardwareFill::Color, 70},
        {0, 13, true, HardwareFill::Texture, 255},
        {FaceFlag::kLitTexture, 13, true, HardwareFill::TintedTexture,
         121},  // brightness 0.25 gives half the light
        {0, 4, true, HardwareFill::KeyedTexture, 255},
        {FaceFlag::kSmooth, 19, false, HardwareFill::Color, 0},  // shades stand at the corners
    };
    for (auto const& c : cases) {
        VRFace face;
        face.flags = c.flags;
        face.polygonType = c.type;
        face.brightness = 0.25_fx;
        Draw(face, triangle, c.textured ? &texture.view : nullptr);
        DrawnPolygon const& drawn = device.polygons.back();
        EXPECT_EQ(drawn.fill, c.fill) << "case " << &c - cases;
        EXPECT_EQ(drawn.corners[0].red, c.red) << "case " << &c - cases;
        EXPECT_EQ(drawn.corners[1].red, c.flags & FaceFlag::kSmooth ? 8 : c.red) << "case " << &c - cases;
    }
    // An upright image: half a texel inside its edge, and depth as its reciprocal.
    platform::HardwareVertex const& corner = device.polygons[1].corners[2];
    // The third corner has u 8 and v 16 on a 16 by 32 texture, so half a texel more gives 8.5 / 16
    // and 16.5 / 32. Its depth of 8 gives 1 / 8. Index 1 is the second case, since each case
    // records one polygon.
    EXPECT_EQ(corner.s, 8.5f / 16);
    EXPECT_EQ(corner.t, 16.5f / 32);
    EXPECT_EQ(corner.x, 30);
    EXPECT_EQ(corner.oneOverW, 0.125f);
}

TEST_F(HardwareViewTest, OtherCodesTexturesAreSentOnceAFrame) {
    TestTexture first(8, 8, [](int, int) { return 1; }), second(8, 8, [](int, int) { return 2; });
    VRFace const face;
    for (int frame = 1; frame <= 2; ++frame) {
        BeginHardwareFrame(false);
        // Alternating the two shows that they get different numbers: with a shared one, the third
        // draw would find the second texture's texels. The repeats add no upload, so the count
        // grows by two a frame and not by four.
        for (TestTexture const* texture : {&first, &second, &first, &second}) {
            Draw(face, triangle, &texture->view);
            EXPECT_EQ(device.textures[device.polygons.back().texture], texture->texels.data());
        }
        EXPECT_EQ(device.uploads, 2 * frame);
    }
    UpdateTexturePixels(first.view);  // now it has its own place
    Draw(face, triangle, &first.view);
    // Two frames made four uploads; giving the first texture its own place and drawing it adds
    // one.
    EXPECT_EQ(device.uploads, 5);
    EXPECT_EQ(device.textures[device.polygons.back().texture], first.texels.data());
}

TEST_F(HardwareViewTest, CarsAndCowsAreDarkerByNight) {
    TestTexture skin(8, 8, [](int, int) { return 1; });
    // Maps all 256 colours to 7, so texel colour 1 has to arrive at the device as palette entry 7.
    std::vector<std::uint8_t> const byNight(256, 7);
    VRFace face;
    face.polygonType = 29;
    SetSkinColours(byNight);
    Draw(face, triangle, &skin.view);
    EXPECT_EQ(device.colours[1], palette[7]);
    SetSkinColours({});
    // The skin was already sent in its night colours. A new frame makes it go out again, now with
    // the plain palette.
    BeginHardwareFrame(false);
    Draw(face, triangle, &skin.view);
    EXPECT_EQ(device.colours[1], palette[1]);

    UpdateTexturePixels(skin.view);  // like the library's, which a car without a skin of its own wears
    SetSkinColours(byNight);
    BeginHardwareFrame(true);
    Draw(face, triangle, &skin.view);
    EXPECT_EQ(device.colours[1], palette[7]);
    // The recoloured skin goes under another number than the texture's own, so the upload in night
    // colours doesn't replace the one under deviceNumber.
    EXPECT_NE(device.polygons.back().texture, skin.view.deviceNumber);

    VRFace cow;
    cow.flags = FaceFlag::kSprite, cow.polygonType = 2;
    BeginHardwareFrame(true);
    Draw(cow, {Corner(300, 200, 10), Corner(20, 20, 0, 8, 8)}, &skin.view);
    EXPECT_EQ(device.colours[1], palette[7]);
    // The fixture's destructor doesn't clear the skin colours, so the test does it before byNight
    // goes away.
    SetSkinColours({});
}

TEST_F(HardwareViewTest, RemapPolygonsDarkenOrBrighten) {
    struct {
        int texture;
        HardwareFill fill;
        float alpha;
    } const cases[] = {{3, HardwareFill::Darken, 183},
                       {48, HardwareFill::Brighten, 184},
                       {50, HardwareFill::Brighten, 136},
                       {55, HardwareFill::Brighten, 16},
                       {70, HardwareFill::Brighten, 0}};
    for (auto const& c : cases) {
        VRFace face;
        face.polygonType = kRemapPolygon;
        face.textureId = c.texture;
        Draw(face, triangle);
        EXPECT_EQ(device.polygons.back().fill, c.fill) << c.texture;
        EXPECT_EQ(device.polygons.back().corners[0].alpha, c.alpha) << c.texture;
    }
}

TEST_F(HardwareViewTest, SpritesLinesAndPoints) {
    TestTexture texture(8, 8, [](int, int) { return 1; });
    VRFace sprite, line, particle, blinking, halo;
    sprite.flags = FaceFlag::kSprite;
    ScreenVertex centre = Corner(100, 50, 4), half = Corner(10, 20, 0);
    // On 8 texels s runs from 4/8 back to 0 and t from 4/8 on to 8/8, so the sprite's corners
    // reach the outer edges of its texels. On the screen, 100 + 10 and 50 + 20 give the last
    // corner.
    centre.u = centre.v = 3.5_fx, half.u = 0_fx, half.v = 7_fx;  // its lower left quarter, mirrored
    Draw(sprite, {centre, half}, &texture.view);
    ASSERT_EQ(device.polygons.size(), 1u);
    // These refer into the vector of polygons, which may move when it grows, so they are read
    // before anything else is drawn.
    platform::HardwareVertex const &first = device.polygons[0].corners[0],
                                   &last = device.polygons[0].corners[2];
    EXPECT_EQ(std::tuple(first.s, first.t), std::tuple(0.5f, 0.5f));
    EXPECT_EQ(std::tuple(last.x, last.y, last.s, last.t), std::tuple(110.0f, 70.0f, 0.0f, 1.0f));
    Draw(sprite, {Corner(100, 50, 4), Corner(10, 20, 0)});  // no texture, nothing to see
    EXPECT_EQ(device.polygons.size(), 1u);

    line.flags = FaceFlag::kLine;
    Draw(line, {triangle[0], triangle[1]});
    // A line face with three corners draws nothing, which leaves the count at one.
    Draw(line, triangle);
    ASSERT_EQ(device.lines.size(), 1u);
    EXPECT_EQ(device.lines[0].corners[0].blue, 90);

    particle.flags = blinking.flags = halo.flags = FaceFlag::kPoint;
    particle.polygonType = 23, blinking.polygonType = 25, halo.polygonType = 26;
    Draw(particle, {triangle[0]});
    EXPECT_EQ(device.points.size(), 1u);
    // Colour 246 is lit in one step out of eight, so eight draws add a single point to the
    // particle's.
    for (std::uint32_t step = 0; step < 8; ++step) {
        SetLightTime({.worldStep = step});
        Draw(blinking, {triangle[0]}, nullptr, 246);
    }
    EXPECT_EQ(device.points.size(), 2u);

    // At depth 2424 this halo is out of range and the sprite's polygon remains the only one. At
    // depth 1 it is drawn as many small polygons.
    Draw(halo, {Corner(300, 200, 2424)}, nullptr, 0);
    EXPECT_EQ(device.polygons.size(), 1u);
    Draw(halo, {Corner(300, 200, 1)}, nullptr, 0);
    EXPECT_GT(device.polygons.size(), 10u);
}

TEST_F(HardwareViewTest, EverySpotOfASmallHaloTintsWhatLiesBehindIt) {
    constexpr int kSpray = 3;
    VRFace halo;
    halo.flags = FaceFlag::kPoint, halo.polygonType = 26;
    Draw(halo, {Corner(300, 200, 1)}, nullptr, kSpray);
    ASSERT_EQ(device.polygons.size(), 11u);
    for (auto const& spot : device.polygons) EXPECT_EQ(spot.fill, platform::HardwareFill::Blend);
}

TEST_F(HardwareViewTest, TheMirrorShowsItsPartOfTheViewTurnedRound) {
    SetMirrorView(true);
    EXPECT_EQ(device.clip, (platform::Rect{448, 11, 630, 75}));
    Draw({}, triangle);
    // The corner at x 10, near the left of the view, lands at 621, close to the right edge of the
    // mirror's clip at 630.
    EXPECT_EQ(device.polygons.back().corners[0].x, 621);
    EXPECT_EQ(device.polygons.back().corners[0].y, 29);
    SetMirrorView(false);
    EXPECT_EQ(device.clip, (platform::Rect{0, 0, 640, 480}));
    Draw({}, triangle);
    EXPECT_EQ(device.polygons.back().corners[0].x, 10);
}

TEST_F(HardwareViewTest, AFrameBeginsWithTheSkyAndItsFog) {
    SetFogDistance(1600_fx);
    BeginHardwareFrame(false);
    EXPECT_EQ(device.background, (Color{144, 208, 239}));
    // Starting a frame draws this four-cornered sky by itself, before any face. The fog for a
    // distance of 1600 starts 300 short of it and is full 100 short of it.
    EXPECT_EQ(device.polygons.back().corners.size(), 4u);
    EXPECT_EQ(device.fog, std::pair(1300.0f, 1500.0f));
    BeginHardwareFrame(true);
    EXPECT_EQ(device.background, (Color{5, 20, 30}));
    auto const& above = device.polygons.back().corners;
    EXPECT_LT(above[0].blue, 30);  // dark above
    EXPECT_EQ(above[2].blue, 30);  // as high as distant towers reach, which fade there
}

TEST_F(HardwareViewTest, WithoutADeviceTheEightBitDrawersWork) {
    SetRenderBackEnd(nullptr, palette);
    BeginHardwareFrame(false);
    SetMirrorView(true);
    EXPECT_EQ(GetHardwarePolygons(), nullptr);
    EXPECT_TRUE(device.polygons.empty());
}

TEST_F(HardwareViewTest, AShieldFlashesInTheColoursOfItsFourRows) {
    std::vector<std::uint8_t> table(6 * 256, 7);
    // Row 3 alone leads to palette entry 8 and the other rows to entry 7. Four draws therefore
    // give three lines with red 70 and one with red 8 if row 3 is used exactly once.
    std::fill_n(&table[3 * 256], 256, 8);
    SetFlashTable(table);
    VRFace face;
    face.flags = FaceFlag::kLine;
    face.polygonType = 27;
    for (int i = 0; i < 4; ++i)
        Draw(face, {{0, 0, 9_fx, {}, {}}, {kPixel, kPixel, 9_fx, {}, {}}}, nullptr, 2);
    auto const withRed = [&](int red) {
        return std::ranges::count(device.lines, red,
                                  [](auto const& line) { return int(line.corners[0].red); });
    };
    EXPECT_EQ(withRed(70), 3);
    EXPECT_EQ(withRed(8), 1);
    SetFlashTable({});
}

}  // namespace
}  // namespace tarmavox
