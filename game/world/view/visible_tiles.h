// Which tiles the camera may see, in the order in which they must be drawn.
#pragma once

#include <vector>

#include "game/base/angle.h"
#include "game/world/tiles.h"

namespace tarmavox {

struct Eye {
    Vector3 position;
    Vector3 direction;          // into the picture, one unit long
    int heightAboveGround = 0;  // whole units
    int windowSide = 0;         // tiles around the camera whose ground is drawn; odd

    Tile CameraTile() const { return WorldToTile(position); }
    // How far it looks down, in tenths of a degree: 900 is straight down.
    Angle Pitch() const;
};

// The farthest first, so that what is near is drawn over what it hides. A building that covers several tiles
// is listed once, after everything that it can hide.
void ListVisibleTiles(Eye const& eye, std::vector<Tile>& tiles);

}  // namespace tarmavox
