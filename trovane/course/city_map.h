// What the map shows and says of a tile.
#pragma once

#include <string>

#include "trovane/course/route.h"

namespace trovane {

// Colours are 0xRRGGBB.
inline constexpr std::uint32_t kRouteColor = 0x00FF00;
inline constexpr std::uint32_t kCheckpointColor = 0xFF0000, kSelectedCheckpointColor = 0xF66E00;

std::uint32_t TileColor(CityGrids const& city, RouteMarks const& route, Tile tile);

// For the status line. Empty beyond the map.
std::string DescribeTile(CityGrids const& city, Tile tile);

}  // namespace trovane
