// Lines, and polygons that change the colours of what is already in the picture.
#include <cstdlib>

#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/outline.h"
#include "game/engine/drawers/texels.h"

namespace tarmavox {
namespace {

// Calls drawPixel for each pixel of a line, both ends included. An end outside the view is moved onto its
// edge.
template <class DrawPixel>
void DrawLine(DrawView const& view, std::span<ScreenVertex const> ends, int pixelWidth, DrawPixel drawPixel) {
    // The last column at which pixelWidth pixels still fit in the row: 316 for 4 pixels in a view
    // 320 wide.
    int const lastX = view.viewWidth - pixelWidth, lastY = view.viewHeight - 1;
    // A view too small for one dab gets nothing; std::clamp also needs a lower limit no greater
    // than the upper.
    if (lastX < 0 || lastY < 0) return;
    int const x = std::clamp(ends[0].x >> 12, 0, lastX), y = std::clamp(ends[0].y >> 12, 0, lastY);
    int const dx = std::clamp(ends[1].x >> 12, 0, lastX) - x, dy = std::clamp(ends[1].y >> 12, 0, lastY) - y;

    std::ptrdiff_t const columnStep = dx < 0 ? -1 : 1, rowStep = dy < 0 ? -view.rowPitch : view.rowPitch;
    // The line moves along its longer axis at every step and along the shorter one now and then,
    // so it has no gaps.
    bool const flat = std::abs(dx) >= std::abs(dy);
    int const length = flat ? std::abs(dx) : std::abs(dy), height = flat ? std::abs(dy) : std::abs(dx);
    std::uint8_t* pixel = view.Pixel(x, y);
    drawPixel(pixel);
    // The line leaves its first row only when a whole step has built up.
    for (int i = 0, built = 0; i < length; ++i) {
        pixel += flat ? columnStep : rowStep;
        // With length 5 and height 2, built runs 2, 4, 6, 3, 5, so the line steps aside at the
        // third and fifth pixel. That makes exactly height side steps, and the line ends on its
        // far end.
        built += height;
        if (built >= length) {
            built -= length;
            pixel += flat ? rowStep : columnStep;
        }
        drawPixel(pixel);
    }
}

}  // namespace

void LineDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (polygon.vertices.size() != 2) return;
    DrawLine(view, polygon.vertices, 1, [&](std::uint8_t* pixel) { *pixel = polygon.value; });
}

void FlashingLineDrawer(DrawView const& view, PolygonHeader const& polygon) {
    static int phase = 0;  // all flashing lines take turns
    if (polygon.vertices.size() != 2) return;
    // Advances with each line drawn, not with each picture. A polygon that isn't a line has left
    // before this and takes no turn.
    phase = (phase + 1) % 4;
    // The value names the first of four neighbouring rows of 256 colours: value 8 uses rows 9, 10,
    // 11, 8 in turn.
    std::int64_t const row = std::int64_t{polygon.value} + phase;
    // The whole row must lie in the table, since a pixel may hold any index up to 255.
    if (row < 0 || (row + 1) * 256 > std::ssize(view.flashTable)) return;
    std::uint8_t const* const colors = view.flashTable.data() + row * 256;
    DrawLine(view, polygon.vertices, 4,
             [&](std::uint8_t* pixels) { std::fill_n(pixels, 4, colors[*pixels]); });
}

void RemapPolygonDrawer(DrawView const& view, PolygonHeader const& polygon) {
    // Without a table nothing is painted; there is no fallback to a flat colour here.
    if (!HasTexels(polygon)) return;
    TextureView const& texture = *polygon.texture;
    // The texels are no picture here but one long table of palette indices.
    std::span const table(texture.texels, std::size_t(texture.width) * texture.height);
    int const selector = texture.remapSelector;
    // Selector 0 looks up whatever the picture holds and needs 256 entries; any other needs only
    // its own. A negative selector turns into a huge size and is refused too.
    if (table.size() <= std::size_t(selector == 0 ? 255 : selector)) return;

    Corners const corners{view, polygon.vertices};
    if (selector == 0) {
        DrawRows(corners, NoValues(), [&](int row, int first, int count, auto&, auto&) {
            for (std::uint8_t& pixel : std::span(view.Pixel(first, row), count)) pixel = table[pixel];
        });
    } else {
        // Only one colour is exchanged. Its index is the selector's low byte, while the full
        // selector finds the replacement: 0x305 turns colour 5 into table[773].
        std::uint8_t const from = selector & 255, to = table[selector];
        DrawRows(corners, NoValues(), [&](int row, int first, int count, auto&, auto&) {
            std::replace(view.Pixel(first, row), view.Pixel(first + count, row), from, to);
        });
    }
}

}  // namespace tarmavox
