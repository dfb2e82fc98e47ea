// Finds polygons that nearer ones cover: the screen as a grid of cells, each of which is covered wholly or
// not.
#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

class CoverageGrid {
public:
    void ClearCoverageGrid() { covered_ = {}; }

    // False when polygons tested before, the nearer ones, cover all of this one. If it hides what lies behind
    // it, it covers its cells from now on.
    bool TestPolygonCoverage(std::span<ScreenVertex const> polygon, bool hides);

private:
    // 64 columns, so that a row is one number.
    static constexpr std::int32_t kCellWidth = 10 * kPixel, kCellHeight = 8 * kPixel;
    static constexpr int kColumns = 64, kRows = 60;

    // From column `first` up to, not including, `end`.
    static constexpr std::uint64_t Columns(int first, int end) {
        return first >= end ? 0 : ~std::uint64_t{0} >> (kColumns - (end - first)) << first;
    }

    std::array<std::uint64_t, kRows> covered_{};
};

}  // namespace tarmavox
