// Woods and parks on slopes: each tree stands on the ground that is under it, and a park lies on it.
#pragma once

#include "game/engine/models/object.h"
#include "game/world/tiles.h"

namespace tarmavox {

// The model of a green tile as it grows there, where the lowest corner is that high. It exists until the woods
// are felled.
VRObject& GreenOnTile(VRObject& model, Tile tile, int lowest);
// To be called when no cell shows them any more.
void FellWoods();

}  // namespace tarmavox
