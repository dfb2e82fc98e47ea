// Where a drive begins.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

class IVehicle;

// Puts the player's car at rest on the start tile, and the camera behind it. Makes the car when there is
// none.
void PlacePlayerAtStart();
// In tenths of a degree: north, or else west or east, wherever the road leads.
int StartHeading(Tile tile);

// In the middle of the tile, on the ground.
void PlaceVehicleOnTile(IVehicle& vehicle, Tile tile);

}  // namespace tarmavox
