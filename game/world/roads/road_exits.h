// The sides on which a road piece can be left.
#pragma once

#include "game/formats/city_tile.h"

namespace tarmavox {

// Added to the code of a turned tile, which makes it an extended code.
inline constexpr int kTurnedCode = 0x8000;

// 0 off the map.
int ExtendedTileCode(Tile tile);

// Bits 1, 2, 4 and 8 for the directions 0 to 3, and 16 for straight pieces that climb or bridge. 0 for an
// extended code that is no road.
int RoadExitMask(int extendedCode);

}  // namespace tarmavox
