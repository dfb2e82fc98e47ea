// How high the ground, a road, a bridge or a roof lies at a point of the world.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// What a body stands on, so that the same point can answer differently for a wreck in a tunnel and one on the
// hill above it. Vehicles use further numbers of their own, and find their ground by themselves (solid.h).
enum class SurfaceKind : int {
    kGround = 0,
    kBridge = 3,
    kSlopedRoad = 5,
    kOffCity = 9,
    kTunnel = 10,
    kTunnelMouth = 11,
    kUpper = 12,  // never found by a query: a body that keeps to the upper level
};

struct SurfaceAt {
    SurfaceKind kind;
    Fixed height;
};

// Terrain alone.
Fixed GetTerrainHeight(Fixed x, Fixed z);
struct TerrainAt {
    Fixed height;
    bool flat;  // no slope worth tilting a car for
};
TerrainAt GetTerrain(Fixed x, Fixed z);

// The highest surface of the models standing at a point, or the terrain.
Fixed GetSurfaceTopAt(Fixed x, Fixed z);
// The surface of a road, rail or bridge piece; the ground level of its tile where there is none.
Fixed GetCellObjectHeight(Fixed x, Fixed z);

// Classifies the point and answers for that kind.
SurfaceAt FindSurface(Vector3 const& position);
Fixed GetSurfaceHeightAt(Fixed x, Fixed y, Fixed z);
// For a body that already knows what it stands on.
Fixed GetSurfaceHeight(Vector3 const& position, SurfaceKind kind);
// Where something dropped comes to rest.
Fixed GetGroundLevel(Fixed x, Fixed z);

// The road level of the tunnel under a tile; 0 without a tunnel.
Fixed GetOverpassDeckHeight(Tile tile);
// The same for a body that is in the tunnel, not on the hill above it; otherwise 0.
Fixed GetOverpassDeckAbove(Tile tile, Vector3 const& position);
// True when a body of that height at the position is inside a tunnel or its mouth.
bool IsUnderOverpass(Vector3 const& position, Fixed bodyHeight);

}  // namespace tarmavox
