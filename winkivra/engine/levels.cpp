#include "winkivra/engine/levels.h"

namespace winkivra {
namespace {

// Corners are 1 at lower x and y, then clockwise on the map 2, 4, 8.
constexpr int kHighCorners[16] = {0, 9, 3, 6, 12, 11, 7, 14, 13, 1, 2, 4, 8, 10, 15, 0};
constexpr int kCornersOfSide[4] = {3, 6, 12, 9};

std::optional<int> LevelOfBareLand(int altitude, int slope, int side) {
    int const corners = kCornersOfSide[side], high = kHighCorners[slope] & corners;
    if (high != 0 && high != corners) return std::nullopt;
    return altitude + (high != 0);
}

// Tunnel mouths are entered from below the slope. The rail at the foot of a slope has a piece without sides.
bool IsClosed(int code, int side) {
    if (tarmavox::IsTunnelMouth(code)) return side != Opposite(Uphill(code - 62));
    bool const hasNoSides = IsBetween(code, 59, 62) || tarmavox::IsHighwaySlope(code);
    return hasNoSides && IsAlongX(side) != IsAlongX(code);
}

}  // namespace

std::optional<int> LevelAtSide(City const& city, Tile tile, int side) {
    int const code = city.Code(tile), terrain = city.Terrain(tile), altitude = city.Altitude(tile);
    if (IsBareLand(code)) return LevelOfBareLand(altitude, SlopeOf(terrain), side);
    if (IsClosed(code, side)) return std::nullopt;
    return LevelOfLine(altitude, terrain, side);
}

bool KeepsSlopesBeside(City const& city, Tile tile, int altitude, int terrain) {
    for (int side = 0; side < 4; ++side) {
        Tile const neighbour = tile + kDirectionSteps[side];
        if (!IsOnMap(neighbour) || IsBareLand(city.Code(neighbour))) continue;
        if (!IsStraightSlope(city.Terrain(neighbour)) && !tarmavox::IsHighwaySlope(city.Code(neighbour)))
            continue;
        auto const end = LevelAtSide(city, neighbour, Opposite(side));
        if (end && end == LevelAtSide(city, tile, side) && end != LevelOfLine(altitude, terrain, side))
            return false;
    }
    return true;
}

}  // namespace winkivra
