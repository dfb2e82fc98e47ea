// The two outlines of a polygon and the rows between them: the part that all drawers of polygons share.
//
// A row covers the pixels from its left outline up to, not including, its right one, and a polygon the rows
// from its top corner up to its bottom one, so neighbours meet without a gap and share no pixel. Outlines are
// taken at the bottom of each row, its first one included: then neighbours meet as well where a corner of one
// lies within an edge of the other.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <utility>

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

// A polygon's corners. Clipping rounds, so each is held inside the view; what is interpolated between them
// then stays inside as well.
struct Corners {
    DrawView const& view;
    std::span<ScreenVertex const> vertices;

    int Count() const { return static_cast<int>(vertices.size()); }
    ScreenVertex operator[](int i) const {
        ScreenVertex corner = vertices[i];
        corner.x = std::clamp(corner.x, 0, view.viewWidth * kPixel);
        corner.y = std::clamp(corner.y, 0, view.viewHeight * kPixel);
        return corner;
    }
};

// The same polygon with rows and columns exchanged, for what is drawn column by column.
struct TransposedCorners {
    Corners corners;

    int Count() const { return corners.Count(); }
    ScreenVertex operator[](int i) const {
        ScreenVertex corner = corners[Count() - 1 - i];
        std::swap(corner.x, corner.y);
        return corner;
    }
};

// One side of the polygon between two corners, going down.
struct Edge {
    ScreenVertex from, to;

    int Rows() const { return (to.y >> 12) - (from.y >> 12); }
    // From its upper end to the bottom of that row.
    std::int32_t ToFirstRow() const { return kPixel - (from.y & (kPixel - 1)); }
    // An edge lower than a pixel counts as one pixel high.
    std::int64_t Height() const { return std::max(to.y - from.y, kPixel); }
};

// What a value is at a corner, and how it runs down the edge from there.
struct CornerValue {
    std::int64_t value = 0;
    bool exact = false;            // is taken where the edge meets the bottom of each row
    std::int64_t addedHeight = 0;  // keeps the value short of the next corner's
};
constexpr CornerValue Exact(std::int64_t value) {
    return {value, true, 0};
}
constexpr CornerValue Stepped(std::int64_t value, int addedRows = 0) {
    return {value, false, addedRows * kPixel};
}

// A value on the current row of an edge. If it isn't exact, the first row has the corner's own.
class RowValue {
public:
    void Start(Edge const& edge, CornerValue from, CornerValue to) {
        std::int64_t const height = from.exact ? edge.to.y - edge.from.y : edge.Height() + from.addedHeight;
        step_ = (to.value - from.value) * kFine * kPixel / height;
        now_ = from.value * kFine;
        if (from.exact) now_ += step_ * edge.ToFirstRow() / kPixel;
    }
    void Step() { now_ += step_; }
    std::int64_t Now() const { return now_ >> kFineBits; }

private:
    // Rounded steps must not add up to a pixel.
    static constexpr int kFineBits = 12;
    static constexpr std::int64_t kFine = 1 << kFineBits;
    std::int64_t now_ = 0, step_ = 0;
};

// What runs down the outlines beside x. Read gives an array of CornerValues for a corner.
template <class Read>
class LinearValues {
public:
    explicit LinearValues(Read read) : read_(read) {}
    void Start(Edge const& edge) {
        auto const from = read_(edge.from), to = read_(edge.to);
        for (std::size_t i = 0; i < values_.size(); ++i) values_[i].Start(edge, from[i], to[i]);
    }
    void Step() {
        for (RowValue& value : values_) value.Step();
    }
    std::int64_t operator[](int i) const { return values_[i].Now(); }

private:
    Read read_;
    std::array<RowValue, std::tuple_size_v<std::invoke_result_t<Read, ScreenVertex const&>>> values_;
};

struct NoValues {
    void Start(Edge const&) {}
    void Step() {}
};

// One outline, from the top corner to the bottom corner.
template <class Values>
class EdgeWalker {
public:
    enum Direction { Backwards = -1, Forwards = 1 };

    EdgeWalker(Values const& values, int top, Direction direction)
        : values(values), corner_(top), direction_(direction) {}

    // False at the bottom corner. Edges that cover no row are passed over.
    template <class Corners>
    bool NextEdge(Corners const& corners, int bottom) {
        do {
            if (corner_ == bottom) return false;
            int const start = corner_;
            corner_ = (corner_ + direction_ + corners.Count()) % corners.Count();
            edge = {corners[start], corners[corner_]};
            rowsLeft = edge.Rows();
        } while (rowsLeft <= 0);
        x_.Start(edge, Exact(edge.from.x), Exact(edge.to.x));
        values.Start(edge);
        return true;
    }
    void Step() {
        x_.Step();
        values.Step();
    }
    std::int32_t X() const { return static_cast<std::int32_t>(x_.Now()); }

    Values values;
    Edge edge;
    int rowsLeft = 0;

private:
    RowValue x_;
    int corner_;
    Direction direction_;
};

// The first corner of least y and the first of greatest y.
template <class Corners>
std::pair<int, int> FindTopAndBottomVertex(Corners const& corners) {
    int top = 0, bottom = 0;
    for (int i = 1; i < corners.Count(); ++i) {
        if (corners[i].y < corners[top].y) top = i;
        if (corners[i].y > corners[bottom].y) bottom = i;
    }
    return {top, bottom};
}

// Calls drawRow(row, first pixel, number of pixels, left outline, right outline) for every row that has
// pixels.
template <class Corners, class Values, class DrawRow>
void DrawRows(Corners const& corners, Values const& values, DrawRow drawRow) {
    if (corners.Count() < 2) return;
    auto const [top, bottom] = FindTopAndBottomVertex(corners);
    EdgeWalker<Values> left(values, top, EdgeWalker<Values>::Backwards),
        right(values, top, EdgeWalker<Values>::Forwards);
    int row = 0;
    while (true) {
        if (left.rowsLeft == 0) {
            if (!left.NextEdge(corners, bottom)) return;
            row = left.edge.from.y >> 12;
        }
        if (right.rowsLeft == 0 && !right.NextEdge(corners, bottom)) return;
        int const rows = std::min(left.rowsLeft, right.rowsLeft);
        for (int end = row + rows; row != end; ++row) {
            int const first = left.X() >> 12;
            int const count = (right.X() >> 12) - first;
            if (count > 0) drawRow(row, first, count, left, right);
            left.Step();
            right.Step();
        }
        left.rowsLeft -= rows;
        right.rowsLeft -= rows;
    }
}

}  // namespace tarmavox
