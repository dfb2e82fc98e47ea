// How high the land, the road on a tile and the road of a tunnel below it lie. What else is solid, and what a
// body stands on, says solid.h.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// The land alone, with its waves.
Fixed GetTerrainHeight(Fixed x, Fixed z);

// Where things are put on a tile: on its road, rail, bridge or deck; without one in its tunnel, or else on
// the land.
Fixed GetSurfaceHeightAt(Fixed x, Fixed z);

// From a tunnel's road to its ceiling, and from the middle of its tile to a wall.
inline constexpr Fixed kTunnelRoom = 28_fx, kTunnelWall = 30_fx;
// The road level of the tunnel under a tile; 0 without a tunnel.
Fixed GetOverpassDeckHeight(Tile tile);
// True when a body of that height at the position is inside a tunnel or its mouth.
bool IsUnderOverpass(Vector3 const& position, Fixed bodyHeight);

}  // namespace tarmavox
