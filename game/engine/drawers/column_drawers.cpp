// Upright walls, drawn column by column: a column of the picture shows one stored row of the texture, at an
// even pace from top to bottom.
#include <cstdlib>
#include <optional>

#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/outline.h"
#include "game/engine/drawers/perspective.h"

namespace tarmavox {
namespace {

constexpr std::int64_t kOne = 1 << 16;

struct Column {
    int x = 0;
    int firstRow = 0, count = 0;  // what of it lies inside the view
    std::int64_t top = 0;         // where the wall begins, in 16.16 pixels
};

// Stretches a stored row of the image, that of `start`, over a column.
template <class Paint>
void DrawColumn(DrawView const& view, Column const& column, TextureImage const& image, TexelPlace start,
                std::int64_t step, Paint paint) {
    start = image.Inside(start);
    std::uint8_t const* const texels = image.Row(start.v >> 16);
    std::int64_t const below = column.firstRow * kOne - column.top;
    std::int64_t place = start.u + ((below * step) >> 16);
    std::uint8_t* pixel = view.Pixel(column.x, column.firstRow);
    // A pixel that begins above the wall shows its edge.
    paint(*pixel, texels[(below < 0 ? start.u : place) >> 16]);
    for (int i = 1; i < column.count; ++i) {
        pixel += view.rowPitch;
        place += step;
        paint(*pixel, texels[place >> 16]);
    }
}

// ---- Walls of four corners ----

struct Wall {
    ScreenVertex topLeft, topRight, bottomRight, bottomLeft;
};

// Clipping may begin the list at another corner, or leave a polygon that is no upright wall any more.
std::optional<Wall> FindWall(std::span<ScreenVertex const> corners) {
    if (corners.size() != 4) return std::nullopt;
    auto const oneAbove = [](ScreenVertex const& top, ScreenVertex const& bottom) {
        return std::abs(std::int64_t{top.x} - bottom.x) <= kPixel && top.y <= bottom.y &&
               Abs(top.u - bottom.u) <= 0.125_fx;
    };
    auto const besides = [](ScreenVertex const& left, ScreenVertex const& right) {
        return left.x <= right.x && Abs(left.v - right.v) <= 0.125_fx;
    };
    for (int i = 0; i < 4; ++i) {
        Wall const wall{corners[i], corners[(i + 1) % 4], corners[(i + 2) % 4], corners[(i + 3) % 4]};
        if (oneAbove(wall.topLeft, wall.bottomLeft) && oneAbove(wall.topRight, wall.bottomRight) &&
            besides(wall.topLeft, wall.topRight) && besides(wall.bottomLeft, wall.bottomRight)) {
            return wall;
        }
    }
    return std::nullopt;
}

// One of the two long sides: a pixel outside the corners, in 16.16 pixels.
class WallSide {
public:
    WallSide(std::int32_t left, std::int32_t right, int outside, std::int64_t width)
        : left_((std::int64_t{left} + outside * kPixel) * 16) {
        // The last column already shows the height of the right corners.
        if (width >= kOne)
            step_ = (std::int64_t{right} - left) * 16 * kOne / std::max(width - kOne, kOne) + outside;
    }
    std::int64_t At(std::int64_t distance) const { return left_ + ((distance * step_) >> 16); }
    std::int64_t Step() const { return step_; }
    void Move(std::int64_t down) { left_ += down; }

private:
    std::int64_t left_, step_ = 0;
};

template <class Paint>
void DrawWall(DrawView const& view, Wall const& wall, TextureImage const& image, Paint paint) {
    std::int64_t const x0 = std::int64_t{wall.topLeft.x} * 16, x1 = std::int64_t{wall.topRight.x} * 16;
    WallSide const top(wall.topLeft.y, wall.topRight.y, -1, x1 - x0);
    WallSide bottom(wall.bottomLeft.y, wall.bottomRight.y, +1, x1 - x0);
    // The foot of a solid wall that falls to the right runs a column ahead, so that it never ends too high.
    if (std::is_same_v<Paint, Opaque>) bottom.Move(std::max<std::int64_t>(bottom.Step(), 0));

    TexelPlace const from = image.At(wall.topLeft), to = image.At(wall.topRight);
    std::int64_t const textureHeight = image.At(wall.bottomLeft).u - from.u;
    std::int64_t const leftHeight = std::int64_t{wall.bottomLeft.y} - wall.topLeft.y + 2 * kPixel;
    std::int64_t const rightHeight = std::int64_t{wall.bottomRight.y} - wall.topRight.y + 2 * kPixel;

    int const last = std::min<int>(x1 >> 16, view.viewWidth);
    for (int x = std::max<int>(x0 >> 16, 0); x < last; ++x) {
        std::int64_t const distance = std::max(x * kOne - x0, std::int64_t{0});
        std::int64_t const columnTop = top.At(distance), columnBottom = bottom.At(distance);
        int const firstRow = std::max(columnTop, std::int64_t{0}) >> 16;
        int const count = std::min<int>(columnBottom >> 16, view.viewHeight) - firstRow;
        if (count <= 0) continue;

        // Heights shrink with the distance, so they stand for the depths, the other way round.
        WorldFraction const across(distance / double(std::max(x1 - x0, kOne)), rightHeight, leftHeight);
        std::int64_t const storedRow = Between(from.v, to.v, across.Value());
        std::int64_t const step = textureHeight * kOne / (columnBottom - columnTop + 2 * kOne);
        DrawColumn(view, {x, firstRow, count, columnTop}, image, {from.u, storedRow}, step, paint);
    }
}

template <class Paint>
void DrawColumnQuad(DrawView const& view, PolygonHeader const& polygon, Texel0 texel0, Paint paint) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    if (std::optional<Wall> const wall = FindWall(polygon.vertices)) {
        DrawWall(view, *wall, TextureImage(*polygon.texture, TextureImage::OnItsSide), paint);
    } else {
        DrawCutWall(view, polygon, texel0);
    }
}

// ---- Walls of any shape ----

// The stored row that a column shows, taken at its right edge like the two sides. It runs evenly between the
// corners before and behind the column, whether they lie on the upper or on the lower side.
template <class EdgeWalker>
std::int64_t StoredRow(TextureImage const& image, int x, EdgeWalker const& upper, EdgeWalker const& lower) {
    // The sides run along the columns: y is the place across the screen.
    ScreenVertex const& from = upper.edge.from.y > lower.edge.from.y ? upper.edge.from : lower.edge.from;
    ScreenVertex const& to = upper.edge.to.y < lower.edge.to.y ? upper.edge.to : lower.edge.to;
    std::int64_t const width = std::max(to.y - from.y, kPixel);
    std::int64_t const distance = std::clamp<std::int64_t>((x + 1) * kPixel - from.y, 0, width);
    std::int64_t const row = image.At(from).v;
    return row + (image.At(to).v - row) * distance / width;
}

template <class Paint>
void DrawColumnPolygon(DrawView const& view, PolygonHeader const& polygon, Paint paint) {
    TextureImage const image(*polygon.texture, TextureImage::OnItsSide);
    LinearValues const values(
        [&](ScreenVertex const& corner) { return std::array{Exact(image.At(corner).u)}; });
    auto const drawColumn = [&](int x, int firstRow, int count, auto& upper, auto& lower) {
        std::int64_t const from = upper.values[0];
        std::int64_t const step = (lower.values[0] - from) * kPixel / (lower.X() - upper.X() + 2 * kPixel);
        DrawColumn(view, {x, firstRow, count, std::int64_t{upper.X()} * 16}, image,
                   {from, StoredRow(image, x, upper, lower)}, step, paint);
    };
    DrawRows(TransposedCorners{{view, polygon.vertices}}, values, drawColumn);
}

}  // namespace

void ColumnQuadDrawer(DrawView const& view, PolygonHeader const& polygon) {
    DrawColumnQuad(view, polygon, Texel0::Shown, Opaque());
}

void KeyedColumnQuadDrawer(DrawView const& view, PolygonHeader const& polygon) {
    DrawColumnQuad(view, polygon, Texel0::Transparent, Keyed{Opaque()});
}

void ColumnPolygonDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    if (polygon.keyed) {
        DrawColumnPolygon(view, polygon, Keyed{Opaque()});
    } else {
        DrawColumnPolygon(view, polygon, Opaque());
    }
}

}  // namespace tarmavox
