// How the pieces of the elevated highways join, for the cars of the city.
#pragma once

#include "game/base/vector.h"
#include "game/citylife/roads/directions.h"

namespace tarmavox {

// The extended code of the highway on a tile; 0 without one.
int HighwayCodeAt(Tile tile);
bool HighwayLinked(int fromCode, int toCode, Direction move);

// The tile on which a car that entered a piece on `tile` reaches the next piece in a direction.
Tile HighwayNeighbour(Tile tile, Direction direction);

// The middle of the deck; and where the lane of a move begins on the piece.
Vector3 HighwayCentre(Tile tile);
Vector3 HighwayEntry(Tile tile, Direction move);

}  // namespace tarmavox
