// The eight places around the middle of a tile on which cars that start there are set down.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

class StartGrid {
public:
    struct Slot {
        int dx, dz;  // feet from the middle
        int lane;    // -1 left, 0 middle, 1 right
    };

    // Looks north until it is turned.
    explicit StartGrid(Tile tile = {}) : tile_(tile) {}
    // Toward a tile beside it; any other changes nothing.
    void TurnToward(Tile next);

    // Where racers start.
    Tile GetTile() const { return tile_; }
    // Tenths of a degree.
    int Heading() const { return 900 * direction_; }
    // The ninth car stands where the first does. The middle is the player's. Cars too large for the rows
    // are spread along the road.
    Slot TakeSlot(Fixed carRadius);

private:
    Tile tile_;
    int direction_ = 0;
    unsigned taken_ = 0;
};

}  // namespace tarmavox
