// Polygons without a texture: one colour, or shades between the corners' palette indices.
#include <cstring>

#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/outline.h"
#include "game/engine/drawers/texels.h"

namespace tarmavox {
namespace {

// Shades between two palette indices: the first, third, fifth... pixel of a row are rounded down from half an
// index below, the others from the shade itself.
class Dither {
public:
    Dither(std::int64_t shade, std::int64_t step) : shade_(shade), step_(step) {}
    std::uint8_t Next() {
        // Flipped before use, so the first pixel is the lowered one. A constant shade of 10.25
        // gives 9.75 and 10.25 in turn, painted as 9, 10, 9, 10.
        phase_ ^= kHalf;
        std::uint8_t const color = (shade_ - phase_) >> 16;
        shade_ += step_;
        return color;
    }

    // Indices that stay within 0..255 when half is taken away.
    static std::int64_t Shade(ScreenVertex const& corner) {
        // Below half an index the subtraction in Next would wrap round, and index 0 would come out
        // as 255. The upper limit still rounds down to 255.
        return std::clamp<std::int64_t>(corner.u.Raw(), kHalf, (256 << 16) - 1);
    }

private:
    static constexpr std::uint32_t kHalf = 0x8000;
    // Unsigned on purpose: a negative step wraps, and adding it still lowers the shade correctly.
    std::uint32_t shade_, step_, phase_ = 0;
};

// The change of shade per pixel, for a width in 1/4096 pixels. The two extra pixels keep the row
// short of the right value, and so within the limits set by Dither::Shade. A row 10 pixels wide
// with a difference of 12 indices steps by 12 / 12 = 1 and ends 9 above its left shade.
std::int64_t ShadeStep(std::int64_t left, std::int64_t right, std::int64_t width) {
    return (right - left) * kPixel / (width + 2 * kPixel);
}

}  // namespace

// Also the fallback of the perspective drawers when a polygon has no texels.
void FlatDrawer(DrawView const& view, PolygonHeader const& polygon) {
    auto const color = static_cast<std::uint8_t>(polygon.value);
    // Copies: as far as the compiler knows, a painted pixel could change the view's own numbers.
    DrawRows(Corners{view, polygon.vertices}, NoValues(),
             [color, picture = view.frameBuffer, pitch = view.rowPitch](int row, int first, int count, auto&,
                                                                        auto&) {
                 std::memset(picture + std::ptrdiff_t{row} * pitch + first, color, count);
             });
}

void FoggedFlatDrawer(DrawView const& view, PolygonHeader const& polygon) {
    auto const color = static_cast<std::uint8_t>(polygon.value);
    // Fog is worked out at the corners only; from there the level runs evenly down the outlines
    // and along each row.
    LinearValues const values(
        [&](ScreenVertex const& corner) { return std::array{Stepped(FogLevel(view, corner.z).Raw())}; });
    DrawRows(Corners{view, polygon.vertices}, values,
             [&](int row, int first, int count, auto& left, auto& right) {
                 std::int64_t const level = left.values[0];
                 // DrawRows passes only rows with pixels, so count is never 0. The right level
                 // belongs to the pixel after the last: from 0 to 4 over 4 pixels gives 0, 1, 2,
                 // 3.
                 Fogged paint(view, level, (right.values[0] - level) / count, row, first);
                 std::uint8_t* const pixels = view.Pixel(first, row);
                 for (int i = 0; i < count; ++i) paint(pixels[i], color);
             });
}

void DitheredGouraudDrawer(DrawView const& view, PolygonHeader const& polygon) {
    LinearValues const values(
        [](ScreenVertex const& corner) { return std::array{Stepped(Dither::Shade(corner))}; });
    DrawRows(Corners{view, polygon.vertices}, values,
             [&](int row, int first, int count, auto& left, auto& right) {
                 std::int64_t const shade = left.values[0];
                 // Takes the true distance between the outlines, not count, because ShadeStep
                 // expects fractions of a pixel.
                 Dither dither(shade, ShadeStep(shade, right.values[0], right.X() - left.X()));
                 std::uint8_t* const pixels = view.Pixel(first, row);
                 for (int i = 0; i < count; ++i) pixels[i] = dither.Next();
             });
}

void FoggedDitheredGouraudDrawer(DrawView const& view, PolygonHeader const& polygon) {
    LinearValues const values([&](ScreenVertex const& corner) {
        // The order matters: the row code below reads the shade as value 0 and the fog level as
        // value 1.
        return std::array{Stepped(Dither::Shade(corner)), Stepped(FogLevel(view, corner.z).Raw())};
    });
    DrawRows(Corners{view, polygon.vertices}, values,
             [&](int row, int first, int count, auto& left, auto& right) {
                 std::int64_t const shade = left.values[0], level = left.values[1];
                 Dither dither(shade, ShadeStep(shade, right.values[0], right.X() - left.X()));
                 Fogged paint(view, level, (right.values[1] - level) / count, row, first);
                 std::uint8_t* const pixels = view.Pixel(first, row);
                 // Next moves the shade on, so it must be called exactly once per pixel.
                 for (int i = 0; i < count; ++i) paint(pixels[i], dither.Next());
             });
}

}  // namespace tarmavox
