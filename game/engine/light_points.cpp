#include "game/engine/light_points.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/engine/textures/texture.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

LightTime lightTime;

// In the large view everything is twice as far apart, so that lights keep their apparent size.
bool IsLargeView(DrawView const& view) {
    return view.viewWidth > 320;
}

// The step of eight in which a blinking light of that colour is on.
unsigned BlinkPhase(std::int32_t colour) {
    switch (colour) {
        case 246:
            return 0;
        case 249:
            return 1;
        case 250:
            return 2;
        case 251:
            return 3;
        case 252:
            return 4;
        default:
            return 5;
    }
}

using ColourCycle = std::array<std::uint8_t, 8>;
constexpr ColourCycle kSignalColours{148, 168, 150, 170, 154, 172, 146, 171};
constexpr ColourCycle kDayColours{58, 58, 59, 58, 60, 58, 57, 58};
constexpr ColourCycle kNightColours{49, 49, 48, 49, 51, 49, 50, 49};
constexpr ColourCycle kMixedColours{19, 23, 115, 123, 100, 29, 31, 127};

// A halo is a cloud of dots around its light, all lengths in pixels.
struct HaloSize {
    int smallestDot, largestDot, scatter, count;
};

struct HaloLook {
    ColourCycle const* colours;
    std::span<std::uint8_t const> glowRows;  // rows of 256 colours; a glowing dot brightens by one of them
};

constexpr int kLastKind = 11;
constexpr int kMaxDots = 30;
constexpr int kGlowRows = 7;  // those after the first
constexpr int kLargestShapedDot = 9;

bool IsLargeHalo(int kind) {
    return kind == 1 || kind == 2 || kind == 7 || kind == 9;
}

// Their own colours would be lost on water and against the sky, so these glow in a view of any size.
bool IsSprayOrSpark(int kind) {
    return kind == 0 || kind == 3 || kind == 5;
}

// `closeness` is 1 at the camera and 0 where the halo can't be seen any more.
HaloSize SizeOf(int kind, Fixed closeness, Fixed depth) {
    auto const part = [&](int whole) { return (closeness * whole).Floor(); };
    if (IsLargeHalo(kind)) {
        int const dot = part(6), scatter = part(20), count = part(5);
        if (depth < 128_fx) return {3 * dot, 5 * scatter, 3 * scatter, 7 * count};
        if (depth < 256_fx) return {3 * dot, 4 * scatter, 2 * scatter, 4 * count};
        return {dot, scatter, scatter, count};
    }
    switch (kind) {
        case 0:
            return {part(2), part(7), part(15), part(15)};
        case 3:
            return {part(2), part(3), part(12), part(12)};
        case 5:
            return {part(1), part(3), part(12), part(12)};
        case 10:
        case 11:
            return {part(3), part(6), part(15), part(15)};
        default:
            return {part(2), part(5), part(10), part(10)};
    }
}

// The texels of a whole library texture from one of its rows of 256 on.
std::span<std::uint8_t const> TextureRows(int number, std::size_t firstRow) {
    TextureLibrary* const library = GameTextures();
    Texture const* const texture = library ? GetTexture(*library, static_cast<TextureId>(number)) : nullptr;
    if (!texture) return {};
    std::span const texels(texture->texels, std::size_t(texture->width) * texture->height);
    return texels.subspan(std::min(texels.size(), firstRow * 256));
}

HaloLook LookOf(DrawView const& view, int kind) {
    constexpr int kFogRows = 4;  // the nearer rows of a fog table hardly change a colour
    switch (kind) {
        case 0:
        case 3:
            return {&kSignalColours, view.flashTable};
        case 2:
        case 5:
        case 10:
            return {&kMixedColours, TextureRows(52, 0)};
        case 6:
        case 7:
            return {&kNightColours, TextureRows(41, kFogRows)};
        case 8:
        case 9:
            return {&kDayColours, TextureRows(1, kFogRows)};
        default:
            return {lightTime.night ? &kNightColours : &kDayColours,
                    std::span(view.fogTable).subspan(kFogRows * 256)};
    }
}

// Small dots are squares in which some pixels ('o') take a new colour and the others repeat it, row by row.
constexpr std::string_view kDotShapes[] = {
    "o",
    "oo.o",
    "o..o.oo.o",
    "o.o.o..oo..o.oo.",
    "oo.o...ooo.o...o.ooo...o.",
    "oo.oo...oooo...oooo.oo.ooo..oo.o.o.o",
    "o.oo..o..o.oo...oo.o.o.o...oooo.o..oo...o.o.oo.oo",
    "o.o.oo....ooo.oo..o...oo...o.o...oo..ooo...ooo...oo...ooo.ooo.oo",
    "oo....oo..oo.o.o.oo.oo.oo.oo.o.oo.oooo.ooo.....oooo..o.oooo...oooo....oooo..ooo..",
    "o...ooo....ooooo..ooo.o...ooo..oooo.oo.oo...o..ooo"
    "....oooo..oo..oo.o...ooo...oo..oo..oo..oo..ooo...o",
};
constexpr std::string_view kLargeViewDotShapes[] = {
    "o",
    "o.o.",
    "o...o..o.",
    "o...o....o....o.",
    "o...o....o...o...o.......",
    "o.o...o.....o.....o.....o.....o.....",
    "o....o........o...o........o..o......o......o....",
    "o.o......o.o...o........o.....o......o.....o.....o.o............",
    "o.....o......oo.........o........o............o.....o......o.........o......o....",
    "o........o....o.....o.....o.......o..............o"
    ".......o....o..o.......o..........o......o........",
};

// Dots go on where the last one stopped in the cycle of their colours.
class DotPainter {
public:
    DotPainter(DrawView const& view, ColourCycle const& colours, std::uint8_t const* glowRow)
        : view_(view), colours_(colours), glowRow_(glowRow) {}

    // The square of a shape, its pixels `spacing` apart.
    void PaintShape(int x, int y, std::string_view shape, int side, int spacing, bool glowing) const {
        std::uint8_t colour = 0;
        for (int i = 0; i < side * side; ++i) {
            std::uint8_t& pixel = PixelAt(x + i % side * spacing, y + i / side * spacing);
            if (shape[i] == 'o') colour = NewColour(pixel, glowing);
            pixel = colour;
        }
    }

    // A square of single pixels, every one with a colour of its own.
    void PaintGrid(int x, int y, int side, bool glowing) const {
        for (int i = 0; i < side * side; ++i) {
            std::uint8_t& pixel = PixelAt(x + i % side * 2, y + i / side * 2);
            pixel = NewColour(pixel, glowing);
        }
    }

private:
    std::uint8_t& PixelAt(int x, int y) const { return view_.frameBuffer[y * view_.rowPitch + x]; }
    std::uint8_t NewColour(std::uint8_t old, bool glowing) const {
        static unsigned next = 0;
        return glowing ? glowRow_[old] : colours_[next++ % colours_.size()];
    }

    DrawView const& view_;
    ColourCycle const& colours_;
    std::uint8_t const* glowRow_;
};

}  // namespace

void SetLightTime(LightTime time) {
    lightTime = time;
}

bool IsBlinkingLightOn(std::int32_t colour) {
    return lightTime.worldStep % 8 == BlinkPhase(colour);
}

std::uint8_t HaloColour(int kind, int dot) {
    HaloLook const look = LookOf(View().draw, kind);
    std::size_t const glow = 256 * (dot % kGlowRows + 1) + kStreetGrey;
    if (IsSprayOrSpark(kind) && glow < look.glowRows.size()) return look.glowRows[glow];
    return (*look.colours)[dot % look.colours->size()];
}

// The face's word names a person, and nobody lives in the city.
void TracePersonObject(DrawView const&, PolygonHeader const& polygon) {
    DebugPrintf("Didn't Find Person %d", polygon.value);
}

void DrawParticlePoint(DrawView const& view, PolygonHeader const& polygon) {
    int const x = polygon.vertices[0].x >> 12, y = polygon.vertices[0].y >> 12;
    if (x < 0 || y < 0 || x >= view.viewWidth || y >= view.viewHeight) return;
    int const side = IsLargeView(view) && x + 1 < view.viewWidth && y + 1 < view.viewHeight ? 2 : 1;
    for (int row = y; row < y + side; ++row)
        std::fill_n(view.Pixel(x, row), side, static_cast<std::uint8_t>(polygon.value));
}

void DrawBlinkingLights(DrawView const& view, PolygonHeader const& polygon) {
    if (!IsBlinkingLightOn(polygon.value)) return;
    int const x = polygon.vertices[0].x / kPixel, y = polygon.vertices[0].y / kPixel;
    int side = IsLargeView(view) ? 4 : 2;
    int const margin = IsLargeView(view) ? 5 : 1;
    if (x >= view.viewWidth - margin || y >= view.viewHeight - margin) side = 1;
    for (int row = y; row < y + side; ++row) {
        std::fill_n(view.frameBuffer + row * view.rowPitch + x, side,
                    static_cast<std::uint8_t>(polygon.value));
    }
}

void DrawLightHalos(DrawView const& view, PolygonHeader const& polygon) {
    auto const surface = static_cast<std::uint32_t>(polygon.value);
    int const kind = static_cast<int>(surface & 0x7FFFFFFF);
    bool const sparkling = surface >> 31;
    ScreenVertex const& light = polygon.vertices[0];
    Fixed const range = IsLargeHalo(kind) ? 2424_fx : 1424_fx;
    if (light.z >= range || kind > kLastKind) return;

    HaloSize size = SizeOf(kind, (range - light.z) / range, light.z);
    bool const large = IsLargeView(view);
    if (large) size.scatter *= 2;
    if (size.scatter == 0) return;

    // The game's chance must not depend on what is in sight.
    static ClassicRandom random;
    HaloLook const look = LookOf(view, kind);
    std::size_t const glowRow = 256 * (random.Next() % kGlowRows + 1);
    if (look.glowRows.size() < glowRow + 256) return;
    DotPainter const painter(view, *look.colours, &look.glowRows[glowRow]);

    int const spacing = large ? 2 : 1;
    for (int i = 0; i < std::min(size.count, kMaxDots); ++i) {
        int const x = light.x / kPixel + random.Next() % (2 * size.scatter) - size.scatter;
        int const y = light.y / kPixel + random.Next() % (2 * size.scatter) - size.scatter;
        int dot = size.smallestDot + random.Next() % (size.largestDot - size.smallestDot + 1);
        if (i % 2 == 1) dot = std::min(dot, kLargestShapedDot);
        // A halo at the edge of the view loses its remaining dots.
        if (x < 0 || y < 0 || x > view.viewWidth - 1 - spacing * dot ||
            y > view.viewHeight - 1 - spacing * dot)
            return;

        if (dot > kLargestShapedDot) {
            painter.PaintGrid(x, y, large ? dot : dot / 2, large || !sparkling);
        } else {
            painter.PaintShape(x, y, large ? kLargeViewDotShapes[dot] : kDotShapes[dot], dot + 1, spacing,
                               !sparkling && (!large || IsSprayOrSpark(kind)));
        }
    }
}

}  // namespace tarmavox
