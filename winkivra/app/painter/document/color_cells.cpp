#include "winkivra/app/painter/document/color_cells.h"

#include <algorithm>

namespace winkivra {

std::vector<std::uint8_t> const& CellColors() {
    static auto const colors = [] {
        // The two cycles of four lie side by side, so that those of eight each fill half a row.
        constexpr struct {
            int first, last;
        } kRuns[] = {{10, 96},   {98, 170},  {199, 199}, {238, 238}, {240, 245}, {171, 198},
                     {208, 211}, {200, 207}, {212, 219}, {224, 237}, {239, 239}};
        std::vector<std::uint8_t> all;
        for (auto const& run : kRuns) {
            for (int entry = run.first; entry <= run.last; ++entry)
                all.push_back(static_cast<std::uint8_t>(entry));
        }
        return all;
    }();
    return colors;
}

int CellOfColor(int entry) {
    auto const found = std::ranges::find(CellColors(), entry);
    return found == CellColors().end() ? -1 : static_cast<int>(found - CellColors().begin());
}

}  // namespace winkivra
