// The drawers of the 8-bit picture: what a drawer is handed, and which drawer paints which polygon.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

#include "game/base/fixed.h"

namespace tarmavox {

// A projected corner. x and y are pixels of the view with 12 fraction bits (kPixel is one pixel).
struct ScreenVertex {
    std::int32_t x = 0, y = 0;
    Fixed z;     // view depth
    Fixed u, v;  // texels; shaded polygons (type 19) hold a palette index in u
};

inline constexpr std::int32_t kPixel = 1 << 12;

// A texture as the drawers see it: a whole image, or one tile of a larger page.
struct TextureView {
    std::uint8_t const* texels = nullptr;
    int width = 0, height = 0;  // of a tile: powers of two
    int pitch = 0;              // bytes from one row to the next: the image's width, or the page's
    // For type 11 alone, whose texture is a colour table: 0 sends every pixel through entries 0 to 255, any
    // other number n changes the colour n & 255 into entry n.
    std::uint16_t remapSelector = 0;
    int deviceNumber = -1;  // names it in a graphics device, see hardware_view.h
    // The same picture half as wide, and half as high, see small_textures.h.
    TextureView const *narrower = nullptr, *lower = nullptr;
};

// One polygon, clipped to the view, corners clockwise on the screen. Sprites have two "corners": the centre
// with the texture coordinates of the top left, then half the width and height (in x and y) with those of the
// bottom right. Lines have two, points one.
struct PolygonHeader {
    std::span<ScreenVertex const> vertices;
    TextureView const* texture = nullptr;  // a textured polygon without one is painted in its colour
    // The face's palette colour, always given for textured polygons too; the first row of the flash table for
    // type 27; what the callback expects for types 21 to 26.
    std::int32_t value = 0;
    bool keyed = false;  // types 7 and 8: texel 0 is transparent
};

// The picture of the current frame and what dims it. The engine owns the one that the frame is drawn with.
struct DrawView {
    std::uint8_t* frameBuffer = nullptr;
    int rowPitch = 0;  // bytes from one row of the picture to the next
    int viewWidth = 0, viewHeight = 0;

    static constexpr int kFogRows = 32;
    std::array<std::uint8_t, kFogRows * 256> fogTable{};  // row k: each colour as it looks at fog level k
    Fixed fogStart, fogRange;

    std::span<std::uint8_t const> flashTable;  // rows of 256 colours for flashing lines (type 27)
    // Each colour of a skin (a car's, type 29, or a cow's, type 2) as the hour shows it; empty by day.
    std::span<std::uint8_t const> skinColours;

    std::uint8_t* Pixel(int x, int y) const { return frameBuffer + std::ptrdiff_t{y} * rowPitch + x; }
};

// The fog level of a depth: its whole part is a row of the fog table.
Fixed FogLevel(DrawView const& view, Fixed depth);

using Drawer = void (*)(DrawView const& view, PolygonHeader const& polygon);

inline constexpr int kPolygonTypes = 30;
inline constexpr int kRemapPolygon = 11;  // changes what is already in the picture
inline constexpr int kFlatPolygon = 15;   // what distant faces become

// Depth chooses between exact and cheap drawers.
enum class DrawerBand { Near, Middle, Far, Fog };
DrawerBand BandOfDepth(DrawView const& view, Fixed depth);

enum class Textures { On, Off };

// Null for type 12 and for numbers that are no type: such polygons are not drawn, so don't queue them.
Drawer DrawerFor(int polygonType, DrawerBand band, Textures objectTextures);

// How a triangle of the ground is drawn.
enum class CellKind { Plain, Fogged, Near };
Drawer CellDrawerFor(CellKind kind, Textures groundTextures);

// What a polygon means for those queued behind it.
enum class Coverage {
    Hides,        // hides them where it covers them wholly
    Transparent,  // can be hidden, but hides nothing
    Always,       // is drawn whatever lies before it
};
Coverage CoverageOf(Drawer drawer, PolygonHeader const& polygon);

// Whether the polygon's texture is seen. Else it is painted in colours, or its texture is a table of them.
bool ShowsTexture(Drawer drawer);

// Polygons that other code draws itself when their turn in the order comes. Such a callback must not queue
// polygons. A type without a callback draws nothing.
enum class PolygonCallback {
    Vehicle = 21,
    Person = 22,
    ParticlePoint = 23,
    BlinkingLights = 25,
    LightHalos = 26
};
void SetPolygonCallback(PolygonCallback type, Drawer callback);

}  // namespace tarmavox
