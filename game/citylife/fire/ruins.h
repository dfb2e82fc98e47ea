// What fire and the great blast leave of a building.
#pragma once

#include <vector>

#include "game/base/vector.h"
#include "game/world/tiles.h"

namespace tarmavox {

struct FlameRecord;

// Rubble takes the place of a building, on all its tiles. Trees are left charred, and what has no main model,
// like a power line, leaves nothing.
void Ruin(Tile tile);
// All that was ruined since the city was built, a tile of each.
std::vector<Tile> const& Ruins();
// When a city's cells have been built.
void ForgetRuins();

// For a burning piece of something that explodes: 65 to 85 degrees up, to any side.
Vector3 RollWayUp();

// The flame was its last. Trees are left charred; all else explodes and becomes rubble.
void BurnDownBuilding(FlameRecord const& flame);

// The power station has burnt down, and its blast has yet to be shown.
bool IsBlastPending();
void ClearBlastPending();
// Three in four of all that can burn.
void DemolishRandomBuildings();

}  // namespace tarmavox
