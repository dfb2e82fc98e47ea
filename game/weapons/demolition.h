// Buildings that are shot at or blown up: they shake, sink into the ground and leave rubble.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// When a city's cells have been built.
void InitBuildingStrength();

// A hit on any tile of a building weakens all of it. Only in single player.
void DamageBuildingAt(Tile tile, int points);
void DemolishBuildingAt(Tile tile);
// All that stand in the square of tiles from -halfSide to halfSide - 1 around one. Only bombs do it, and
// network games have none.
void DemolishArea(Tile centre, int halfSide);

// Once per step of the world.
void UpdateDemolitions();
// Before another city takes the place of this one.
void ClearDemolitions();

}  // namespace tarmavox
