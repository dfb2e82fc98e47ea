// Taking down what stands on a tile: whole buildings, bridges and tunnels, whichever of their tiles is hit.
#pragma once

#include "winkivra/engine/city.h"

namespace winkivra {

// The tile of an object with the lowest x and the highest y, and the side of its square: it reaches toward
// higher x and lower y.
struct Footprint {
    Tile anchor;
    int size = 1;

    Tile At(int i, int j) const { return {anchor.x + i, anchor.y - j}; }
};
Footprint FindCorner(City const& city, Tile tile, int code);

// Removes the object that covers a tile.
void Demolish(City& city, Tile tile);

// The tunnel below a tile whose land no longer covers it.
void DemolishOpenTunnel(City& city, Tile tile);

struct DozerView {
    bool underground = false;
    bool breaksProtected = false;
};
// One step of the bulldozer: clears a tile and repairs what lies beside it. False when there was nothing to
// do.
bool DozerDemolish(City& city, Tile tile, DozerView view = {});

}  // namespace winkivra
