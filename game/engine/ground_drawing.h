// Draws the ground grid tile by tile.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

// Once a frame: the camera or the ground may have moved.
void SetupGroundTransform();
// Queues the two triangles of a tile.
void DrawGroundTile(SceneTile const& tile);

}  // namespace tarmavox
