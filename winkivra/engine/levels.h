// How high a line lies on the land of its tile. Whatever joins one tile to the next asks here first.
#pragma once

#include <optional>

#include "winkivra/engine/city.h"

namespace winkivra {

// Directions 1 and 3 run along x.
constexpr bool IsAlongX(int direction) {
    return direction & 1;
}
constexpr Axis AxisAcross(int direction) {
    return IsAlongX(direction) ? Axis::kY : Axis::kX;
}
constexpr int Opposite(int direction) {
    return (direction + 2) & 3;
}

// The slope of a terrain code: 1 to 4 lie along one side, 5 to 8 have three corners high, 9 to 12 one, 13 two
// opposite ones. Water that was placed is flat.
constexpr int SlopeOf(int terrain) {
    return terrain < 48 ? terrain & 15 : 0;
}
constexpr bool IsStraightSlope(int slope) {
    return IsBetween(slope, 1, 4);
}
constexpr bool IsOneCornerHigh(int slope) {
    return IsBetween(slope, 9, 12);
}
// What stands on such a tile stands one level higher.
constexpr int kRaisedLand = 13;
constexpr bool IsRaised(int slope) {
    return IsBetween(slope, 5, 8) || slope == kRaisedLand;
}
constexpr int Uphill(int straightSlope) {
    return Opposite(straightSlope);
}

// The level at which a line on such land meets a side; nothing at the sides of a slope.
constexpr std::optional<int> LevelOfLine(int altitude, int terrain, int side) {
    int const slope = SlopeOf(terrain);
    if (!IsStraightSlope(slope)) return altitude + IsRaised(slope);
    if (IsAlongX(slope) != IsAlongX(side)) return std::nullopt;
    return altitude + (Uphill(slope) == side);
}
// The same for a tile as it is, with what stands on it. Bare land must be level along the side.
std::optional<int> LevelAtSide(City const& city, Tile tile, int side);

// Whether every line on a slope beside the tile that ends there still does, when the ground becomes another.
bool KeepsSlopesBeside(City const& city, Tile tile, int altitude, int terrain);

}  // namespace winkivra
