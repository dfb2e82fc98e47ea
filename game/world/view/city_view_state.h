// What looking around has found, for drawing it.
#pragma once

#include <vector>

#include "game/world/view/visible_tiles.h"

namespace tarmavox {

struct CityViewState {
    Eye eye;
    std::vector<Tile> tiles;  // the farthest first
    int waterPicture = 0;     // 0 to 4, added to both kinds of water
    Fixed sinceWaterPicture;
    int step = 0;  // of the world

    // Where the ground grid was filled for.
    Tile filledFor{-1000, -1000};
    int filledSide = 0;
    // How high the camera was, and how long it has been rising or falling.
    int heightAtStep = 0;
    int risingSteps = 0, fallingSteps = 0;
};

}  // namespace tarmavox
