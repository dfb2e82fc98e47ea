// Tunnels through the city's hills: which tiles lie above one, and how deep it is there.
#pragma once

#include "game/world/tiles.h"

namespace tarmavox {

// From a mouth that ends a tunnel, notes on every tile above the tunnel how high its ground is over the
// mouth.
void SetOverpassDeckField(Tile mouth);

// Marks the cells above all tunnels of the city.
void MarkOverpassCells();

// The mouth in which the tunnel under a tile ends, looking toward higher x or y; off the map without one.
enum class TunnelAxis { kX, kY };
Tile FindTunnelEnd(Tile tile, TunnelAxis axis);

}  // namespace tarmavox
