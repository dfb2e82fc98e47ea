// The city lives only where somebody looks: what is seen, where things enter the picture, and where they go.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// Whether any of a sphere lies in the camera's view.
bool IsPointInView(Vector3 const& point, Fixed radius);

// A tile at the edge of the ground that is drawn: to the right of the camera, to its left or behind it with a
// chance of one in `odds` each, else ahead. It may lie off the map.
Tile PickTileAtViewEdge(int odds = 16);

// Four tiles beyond that edge nobody misses a train, a boat or a plane.
bool IsLeftBehind(Tile tile);

}  // namespace tarmavox
