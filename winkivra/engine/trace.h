// The way a road, rail, wire or pipe takes from one tile toward another, tile by tile.
#pragma once

#include <functional>
#include <vector>

#include "winkivra/engine/levels.h"

namespace winkivra {

enum class Network { kRoad, kRail, kWire, kSubway, kPipe };
constexpr bool IsUnderground(Network network) {
    return network == Network::kSubway || network == Network::kPipe;
}

// The direction in which the end lies farther away, and the other one unless the end lies straight ahead.
int GetBestDir(Tile from, Tile to);
int NextBestDir(Tile from, Tile to);
// Whether what is laid already leads from one tile to another without a detour, in steps of so many tiles.
bool LeadsTo(Tile from, Tile to, int stride, std::function<bool(Tile, int direction)> const& goesOn);

struct TracedTile {
    Tile tile;
    int direction;  // in which it is entered; of the first tile, in which it is left
    int terrain;    // as the line needs it
};
struct TracedLine {
    std::vector<TracedTile> tiles;  // none when the network can't begin there
    int ahead = 0;                  // the direction in which it would go on
};
// From one tile toward another, as far as the land and what stands on it allow.
TracedLine TraceLine(City const& city, Network network, Tile from, Tile to);

// Shapes the ground of a tile so that a line can lie on it.
void TraceEdit(City& city, Tile tile, int terrain);
// The ground for a line that climbs where it can.
int ClimbingLand(int terrain, int direction);

}  // namespace winkivra
