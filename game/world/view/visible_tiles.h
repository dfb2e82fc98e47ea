// Which tiles the camera may see, in the order in which they must be drawn.
#pragma once

#include <vector>

#include "game/world/tiles.h"

namespace tarmavox {

struct Eye {
    Vector3 position;
    Vector3 direction;          // into the picture, one unit long
    int heightAboveGround = 0;  // whole units
    int windowSide = 0;         // tiles around the camera whose ground is drawn; odd

    Tile CameraTile() const { return WorldToTile(position); }
};

// The farthest first, so that what is near is drawn over what it hides. A building that covers several tiles
// is listed once, after everything that it can hide, or in pieces where that can't be. `tiles` is the last
// list.
void ListVisibleTiles(Eye const& eye, std::vector<Tile>& tiles);

}  // namespace tarmavox
