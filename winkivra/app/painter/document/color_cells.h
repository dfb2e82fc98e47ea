// The colours that can be painted with, in the order of the picker's cells.
#pragma once

#include <cstdint>
#include <vector>

namespace winkivra {

// Those that stand still come first, then each cycle together.
std::vector<std::uint8_t> const& CellColors();
inline constexpr int kStillColors = 168;

// -1 for an entry that no cell shows.
int CellOfColor(int entry);

}  // namespace winkivra
