// What the city's life knows about each kind of tile.
#pragma once

#include "game/formats/tile_codes.h"

namespace tarmavox {

struct TileCodeRecord {
    bool rooftopRescue = false;  // when it burns, people wait on its roof
};

// Null for a number that is no tile code.
inline TileCodeRecord const* GetTileCodeRecord(int code) {
    static constexpr TileCodeRecord kPlain, kLarge{.rooftopRescue = true};
    if (!IsBetween(code, 0, 255)) return nullptr;
    return IsBuilding(code) && GetTileFootprint(code) >= 2 ? &kLarge : &kPlain;
}

}  // namespace tarmavox
