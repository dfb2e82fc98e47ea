// Finds polygons that nearer ones cover: the screen as a grid of cells, each of which is covered wholly or
// not.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

// The smallest upright box around some places on the screen.
struct ScreenBox {
    std::int32_t left = INT32_MAX, top = INT32_MAX, right = INT32_MIN, bottom = INT32_MIN;

    void Reach(std::int32_t x, std::int32_t y) {
        left = std::min(left, x), right = std::max(right, x);
        top = std::min(top, y), bottom = std::max(bottom, y);
    }
    // Without branches, as this is asked of nearly every pair of faces.
    bool Touches(ScreenBox const& other) const {
        return (left < other.right) & (other.left < right) & (top < other.bottom) & (other.top < bottom);
    }
};

class CoverageGrid {
public:
    void ClearCoverageGrid() { covered_ = {}; }

    // False when polygons tested before, the nearer ones, cover all of this one. If it hides what lies behind
    // it, it covers its cells from now on.
    bool TestPolygonCoverage(std::span<ScreenVertex const> polygon, bool hides);
    // Nothing is known beyond the grid.
    bool Covers(ScreenBox const& box) const;
    bool CoversPartOf(ScreenBox const& box) const;

private:
    // 64 columns, so that a row is one number.
    static constexpr std::int32_t kCellWidth = 10 * kPixel, kCellHeight = 8 * kPixel;
    static constexpr int kColumns = 64, kRows = 60;

    static bool Holds(ScreenBox const& box);

    struct Cells {
        int firstRow = 0, lastRow = 0;
        std::uint64_t columns = 0;
    };
    static Cells CellsOf(ScreenBox const& box);

    // From column `first` up to, not including, `end`.
    static constexpr std::uint64_t Columns(int first, int end) {
        return first >= end ? 0 : ~std::uint64_t{0} >> (kColumns - (end - first)) << first;
    }

    std::array<std::uint64_t, kRows> covered_{};
};

}  // namespace tarmavox
