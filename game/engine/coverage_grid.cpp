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

bool CoverageGrid::TestPolygonCoverage(std::span<ScreenVertex const> polygon, bool hides) {
    std::int32_t top = INT32_MAX, bottom = INT32_MIN;
    Row whole;
    for (ScreenVertex const& corner : polygon) {
        top = std::min(top, corner.y);
        bottom = std::max(bottom, corner.y);
        whole.Reach(corner.x);
    }
    if (whole.least < 0 || whole.greatest > kColumns * kCellWidth || top < 0 || bottom > kRows * kCellHeight)
        return true;
    auto const isSeen = [&](Row const& reach, std::uint64_t covered) {
        int const firstColumn = std::min(reach.least / kCellWidth, kColumns - 1);
        int const lastColumn = std::max(firstColumn, (reach.greatest - 1) / kCellWidth);
        return (Columns(firstColumn, lastColumn + 1) & ~covered) != 0;
    };
    // The lowest line of pixels lies above the bottom.
    int const firstRow = std::min(top / kCellHeight, kRows - 1);
    int const lastRow = std::max(firstRow, (bottom - 1) / kCellHeight);

    // The box around it tells of most: it is covered, or too small to cover anything.
    std::uint64_t coveredInAllRows = ~std::uint64_t{0};
    for (int row = firstRow; row <= lastRow; ++row) coveredInAllRows &= covered_[row];
    if (!isSeen(whole, coveredInAllRows)) return false;
    if (whole.greatest - whole.least < kCellWidth || bottom - top < kCellHeight) return true;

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
    for (int row = firstRow; row <= lastRow; ++row) seen |= isSeen(rows[row], covered_[row]);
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
