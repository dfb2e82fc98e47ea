// Draws the ground grid.
#pragma once

#include "game/engine/scene.h"
#include "game/engine/seen_faces.h"

namespace tarmavox {

// Once a frame: the camera or the ground may have moved.
void SetupGroundTransform();

// Queues the ground of tiles that share a cell, the farthest first. On a hill the slopes that the camera sees
// hide what stands beyond: they take their turn among the faces of what stands there.
void DrawGround(std::span<SceneTile const> tiles, SeenFaces& seen, Deck const* deck);

}  // namespace tarmavox
