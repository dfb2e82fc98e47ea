// Woods on slopes: each tree stands on the ground that is under it.
#pragma once

#include "game/engine/models/object.h"
#include "game/world/tiles.h"

namespace tarmavox {

// The wood as it grows on a tile whose lowest corner is that high. It exists until the woods are felled.
VRObject& WoodOnTile(VRObject& wood, Tile tile, int lowest);
// To be called when no cell shows them any more.
void FellWoods();

}  // namespace tarmavox
