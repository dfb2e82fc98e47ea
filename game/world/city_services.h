// Small questions about the city, and its night lights.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// The lamps of highway junctions.
void SetNightLightsOn();
void SetNightLightsOff();

// Whether a tile of that code lies in the square of the radius around a tile.
bool IsTileTypeNear(Tile centre, int code, int radius);
// Beyond the city lies one more place that counts as a tile of code 246.
void SetDesignatedTile246(Tile tile);

}  // namespace tarmavox
