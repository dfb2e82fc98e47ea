// Roads through hills, and the places where a subway comes up.
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

// In altitude levels between the tunnel and the land over it, so a hill that rises 31 levels above
// the mouth is refused.
constexpr int kDeepest = 30;

void ConnectRoadsBeside(City& city, Tile tile) {
    for (Tile const step : kDirectionSteps) {
        if (IsOnMap(tile + step)) ConnectRoad(city, tile + step);
    }
}

// The slope, 1 to 4, picks the piece, 63 to 66. Depth 1 stands for a mouth; the tiles between two
// mouths get 2 or more.
void PlaceMouth(City& city, Tile tile, int slope) {
    PlaceTile(city, tile, 62 + slope);
    city.SetTunnelDepth(tile, 1);
    ConnectRoadsBeside(city, tile);
    city.DirtyTile(tile);
}

// Whether a tunnel at that level can pass below the tile.
bool IsFreeBelow(City const& city, Tile tile, int level) {
    if (tile.x > 126 || tile.y > 126 || city.TunnelDepth(tile) != 0) return false;
    int const above = city.Altitude(tile) - level;
    // With just one level of land above, a pipe or subway there bars the way. Deeper down the
    // tunnel passes beneath it.
    return above <= kDeepest && (above != 1 || city.Under(tile) == 0);
}

}  // namespace

bool AddTunnel(City& city, Tile tile) {
    int const slope = city.Terrain(tile), level = city.Altitude(tile);
    if (!IsBareLand(city.Code(tile)) || city.Code(tile) == 5 || city.Under(tile) || !IsBetween(slope, 1, 4))
        return false;
    // Into the hill: slope 1 gives direction 3, slope 2 gives 0, slope 3 gives 1 and slope 4 gives
    // 2.
    int const direction = (slope + 2) & 3;
    Tile const step = kDirectionSteps[direction];

    Tile exit = tile;
    // The first tile lies on the level itself, so the altitude can only be tested after one step.
    // The walk ends on the first tile that is no higher than the level.
    do {
        if (!IsFreeBelow(city, exit, level)) return false;
        exit = exit + step;
    } while (IsOnMap(exit) && city.Altitude(exit) > level);
    // The slope that faces the other way: 1 pairs with 3, and 2 with 4.
    int const exitSlope = ((slope + 1) & 3) + 1;
    if (!IsOnMap(exit) || city.Terrain(exit) != exitSlope || !IsBareLand(city.Code(exit)) ||
        IsReserved(city.Code(exit)) || city.Under(exit) || city.TunnelDepth(exit)) {
        return false;
    }

    // Nothing in the city changes before this point, so a refused tunnel leaves no half of itself
    // behind.
    PlaceMouth(city, tile, slope);
    for (Tile at = tile + step; at != exit; at = at + step) {
        city.SetTunnelDepth(at, city.Altitude(at) - level + 1);
        city.DirtyTile(at);
    }
    PlaceMouth(city, exit, exitSlope);
    return true;
}

bool AddJuncture(City& city, Tile tile) {
    if (!IsWildLand(city.Code(tile)) || city.Code(tile) == 5 || city.Terrain(tile) != 0) return false;
    if (IsBetween(city.TunnelDepth(tile), 1, 2)) return false;
    constexpr Tile kSides[4] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};  // in the order of the four pieces
    auto const find = [&](auto counts) {
        for (int side = 0; side < 4; ++side) {
            if (IsOnMap(tile + kSides[side]) && counts(tile + kSides[side])) return side;
        }
        return -1;
    };
    int side = find([&](Tile at) {
        int const code = city.Code(at);
        return CarriesRail(code) && code != 77 && code != 78;
    });
    if (side < 0) {
        int const subway = find([&](Tile at) { return IsSubway(city.Under(at)); });
        if (subway < 0) return false;
        // Without a rail beside it, the piece faces away from the subway: one found on side 0
        // gives side 2, hence code 110.
        side = (subway + 2) & 3;
    }
    AddSubwayHere(city, tile);
    PlaceUnder(city, tile, 35);
    city.Clear(tile, tarmavox::kTilePipe);
    PlaceTile(city, tile, 108 + side);
    city.SetCorners(tile, kAllCorners);
    city.DirtyTile(tile);
    if (IsOnMap(tile + kSides[side])) ConnectRail(city, tile + kSides[side]);
    return true;
}

}  // namespace winkivra
