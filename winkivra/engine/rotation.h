// Turning the whole city by a quarter, so that it is seen from another side.
#pragma once

#include "winkivra/engine/city.h"

namespace winkivra {

enum class Turn { kRight, kLeft };

// Where a tile goes: right takes (x, y) to (127 - y, x).
constexpr Tile Turned(Tile tile, Turn turn, int last = kCitySide - 1) {
    return turn == Turn::kRight ? Tile{last - tile.y, tile.x} : Tile{tile.y, last - tile.x};
}

void RotateCity(City& city, Turn turn);

}  // namespace winkivra
