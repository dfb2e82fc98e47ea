#include "game/engine/coverage_grid.h"

#include <algorithm>

namespace tarmavox {

namespace {

// How far the polygon reaches inside one row of cells, and where its outline crosses the row's upper border.
struct Row {
    std::int32_t least = INT32_MAX, greatest = INT32_MIN;
    std::int32_t left = INT32_MAX, right = INT32_MIN;

    void Reach(std::int32_t x) {
        least = std::min(least, x);
        greatest = std::max(greatest, x);
    }
};

// Drawers add a rounded step in every row and may end up this far from a slanted edge.
constexpr std::int32_t kDrift = kPixel / 8;

}  // namespace

bool CoverageGrid::Holds(ScreenBox const& box) {
    return box.left >= 0 && box.right <= kColumns * kCellWidth && box.top >= 0 &&
           box.bottom <= kRows * kCellHeight;
}

// Of a box that the grid holds.
CoverageGrid::Cells CoverageGrid::CellsOf(ScreenBox const& box) {
    // Nothing here is negative, and unsigned numbers are divided faster.
    auto const cell = [](std::int32_t place, std::uint32_t size, std::uint32_t cells) {
        return static_cast<int>(std::min(static_cast<std::uint32_t>(place) / size, cells - 1));
    };
    // The last pixels lie before the right edge and above the bottom.
    int const firstColumn = cell(box.left, kCellWidth, kColumns),
              firstRow = cell(box.top, kCellHeight, kRows);
    int const lastColumn = cell(std::max(box.right - 1, box.left), kCellWidth, kColumns);
    int const lastRow = cell(std::max(box.bottom - 1, box.top), kCellHeight, kRows);
    return {firstRow, lastRow, Columns(firstColumn, lastColumn + 1)};
}

bool CoverageGrid::Covers(ScreenBox const& box) const {
    if (!Holds(box)) return false;
    Cells const cells = CellsOf(box);
    for (int row = cells.firstRow; row <= cells.lastRow; ++row)
        if (cells.columns & ~covered_[row]) return false;
    return true;
}

bool CoverageGrid::CoversPartOf(ScreenBox const& box) const {
    if (!Holds(box)) return false;
    Cells const cells = CellsOf(box);
    std::uint64_t covered = 0;
    for (int row = cells.firstRow; row <= cells.lastRow; ++row) covered |= covered_[row];
    return covered & cells.columns;
}

bool CoverageGrid::TestPolygonCoverage(std::span<ScreenVertex const> polygon, bool hides) {
    ScreenBox box;
    for (ScreenVertex const& corner : polygon) box.Reach(corner.x, corner.y);
    if (!Holds(box)) return true;
    // The box tells of most polygons: they are covered, or too small to cover anything.
    if (Covers(box)) return false;
    if (box.right - box.left < kCellWidth || box.bottom - box.top < kCellHeight) return true;

    int const firstRow = std::min(box.top / kCellHeight, kRows - 1);
    int const lastRow = std::max(firstRow, (box.bottom - 1) / kCellHeight);
    std::array<Row, kRows + 1> rows;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        ScreenVertex const& from = polygon[i];
        ScreenVertex const& to = polygon[i + 1 < polygon.size() ? i + 1 : 0];
        rows[std::min(from.y / kCellHeight, lastRow)].Reach(from.x);

        // The outline runs clockwise: down on the right, up on the left.
        bool const isRight = to.y > from.y;
        ScreenVertex const& upper = isRight ? from : to;
        ScreenVertex const& lower = isRight ? to : from;
        int row = (upper.y + kCellHeight - 1) / kCellHeight;
        int const end = lower.y / kCellHeight;
        if (row > end || upper.y == lower.y) continue;
        double const slope = (double(lower.x) - upper.x) / (double(lower.y) - upper.y);
        std::int32_t const drift = upper.x == lower.x ? 0 : kDrift;
        for (; row <= end; ++row) {
            auto const x = static_cast<std::int32_t>(upper.x + slope * (double(row) * kCellHeight - upper.y));
            rows[row].Reach(x);
            if (row > 0) rows[row - 1].Reach(x);
            if (isRight)
                rows[row].right = x - drift;
            else
                rows[row].left = x + drift;
        }
    }

    bool seen = false;
    for (int row = firstRow; row <= lastRow; ++row) {
        int const firstColumn = std::min(rows[row].least / kCellWidth, kColumns - 1);
        int const lastColumn = std::max(firstColumn, (rows[row].greatest - 1) / kCellWidth);
        if (Columns(firstColumn, lastColumn + 1) & ~covered_[row]) seen = true;
    }
    if (!seen || !hides) return seen;

    for (int row = firstRow; row <= lastRow; ++row) {
        std::int32_t const left = std::max(rows[row].left, rows[row + 1].left);
        std::int32_t const right = std::min(rows[row].right, rows[row + 1].right);
        if (left >= right) continue;
        covered_[row] |= Columns((left + kCellWidth - 1) / kCellWidth, right / kCellWidth);
    }
    return true;
}

}  // namespace tarmavox
