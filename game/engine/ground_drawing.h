// Draws the ground grid tile by tile.
#pragma once

#include "game/engine/drawers/drawer.h"
#include "game/engine/scene.h"

namespace tarmavox {

// Once a frame: the camera or the ground may have moved.
void SetupGroundTransform();

// The side of a ridge that the camera sees. It hides what stands on the other side, and so takes its turn
// among what stands on the tile.
struct SeenSlope {
    Drawer drawer = nullptr;  // null: nothing waits
    PolygonHeader polygon;    // until the next tile is drawn
    Vector3 normal;           // seen from the camera
};

// Queues the two triangles of a tile, all but a slope that waits.
SeenSlope DrawGroundTile(SceneTile const& tile);

}  // namespace tarmavox
