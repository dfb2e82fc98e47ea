// Models on slopes: each tree, mast and pillar stands on the ground that is under it, a park lies on it, and
// rails lie on a bank.
#pragma once

#include "game/engine/models/object.h"
#include "game/world/tiles.h"

namespace tarmavox {

// The model as it stands on a square of tiles, where its own ground is that high. It exists until the slopes
// are forgotten.
VRObject& ModelOnSlope(VRObject& model, Tile tile, int size, int lowest);
// To be called when no cell shows them any more.
void ForgetSlopes();

}  // namespace tarmavox
