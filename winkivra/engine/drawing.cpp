/*
 * Makes and handles small pictures of palette colours for the painter. Working pictures hold their
 * object at the bottom around the centre column, and shrinking keeps it there. The other functions
 * draw the ground of a lot, cut out a part and find joined pixels of one colour.
 */
#include "winkivra/engine/drawing.h"

#include "winkivra/engine/shape.h"

namespace winkivra {

using platform::Point;
using platform::Rect;
using platform::Surface;

Surface BlankDrawing() {
    Surface drawing(kDrawingWidth, kDrawingHeight);
    // mShrink relies on this for all the pixels it does not write.
    platform::Fill(drawing, drawing.Bounds(), kTransparent);
    return drawing;
}

Surface GroundPicture(int width, int height, GroundColors colors) {
    Surface picture(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Along both edges of the lot from its far corner, in pixels across.
            int const down = 2 * (y - height) + width + 1, across = x - width / 2;
            // For a picture of 64 x 64, the bottom row gives right 63 and left 62 at x = 32, the
            // reverse at x = 31, and ground nowhere else. A tile is 16 units there, its first two
            // being line. The width must be at least 4, or tile would be zero.
            int const right = down + across, left = down - across - 1, tile = width / 4;
            bool const isGround = right >= 0 && left >= 0 && right < width && left < width;
            bool const isLine = right % tile < 2 || left % tile < 2;
            picture.Row(y)[x] = !isGround ? colors.sky : isLine ? colors.lines : colors.ground;
        }
    }
    return picture;
}

Surface const& mTileBack() {
    // Drawn on the first call only; later calls return the same picture.
    static Surface const back = GroundPicture(kListTileSide, kListTileSide, {102, 65, 64});
    return back;
}

Surface mShrink(Surface const& drawing, int factor) {
    Surface small = BlankDrawing();
    for (int up = 0; up < kDrawingHeight / factor; ++up) {
        // Counted from the bottom, so the object keeps its footing: with factor 2, row 235 goes to
        // row 245. One pixel is picked from each group, since palette numbers cannot be averaged.
        std::uint8_t const* const from = drawing.Row(kDrawingHeight - 1 - up * factor);
        std::uint8_t* const to = small.Row(kDrawingHeight - 1 - up);
        for (int column = -kDrawingCentre / factor + 1; column < kDrawingCentre / factor; ++column) {
            to[kDrawingCentre + column] = from[kDrawingCentre + column * factor];
        }
    }
    return small;
}

Surface mCutIntoDib(Surface const& picture, Rect const& area) {
    // An area partly off the picture gives a smaller part, one wholly off it an empty surface.
    Rect const inside = area.Cut(picture.Bounds());
    if (inside.Empty()) return {};
    Surface part(inside.Width(), inside.Height());
    platform::Copy(part, {0, 0}, picture, inside);
    return part;
}

std::vector<Point> mFillAt(Surface const& picture, Point at) {
    std::vector<Point> area;
    if (!picture.Bounds().Contains(at)) return area;
    std::uint8_t const color = picture.Row(at.y)[at.x];
    std::vector<bool> found(static_cast<std::size_t>(picture.Width()) * picture.Height());
    auto const visit = [&](Point point) {
        if (!picture.Bounds().Contains(point) || picture.Row(point.y)[point.x] != color) return;
        // The element of a vector<bool> is a proxy, so setting mark writes into found although it
        // looks like a copy.
        auto mark = found[static_cast<std::size_t>(point.y) * picture.Width() + point.x];
        if (mark) return;
        mark = true;
        area.push_back(point);
    };
    visit(at);
    // The list is also the queue: each point found adds its neighbours at the end, and the start
    // comes first.
    for (std::size_t next = 0; next < area.size(); ++next) {
        Point const point = area[next];
        for (Point const step : {Point{0, -1}, {1, 0}, {0, 1}, {-1, 0}})
            visit({point.x + step.x, point.y + step.y});
    }
    return area;
}

}  // namespace winkivra
