// Places that are fit to begin a drive on: from a slope the windscreen shows nothing but asphalt.
#pragma once

#include <optional>

#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/roads/road_exits.h"

namespace tarmavox {

// No slope, ramp, bridge or tunnel mouth.
inline bool IsLevelRoad(Tile tile) {
    constexpr int kClimbs = 16;
    int const mask = RoadExitMask(ExtendedTileCode(tile));
    return mask != 0 && !(mask & kClimbs) && !IsTunnelMouth(CodeAt(tile));
}

// Draws a place again until it is level. In a city with hardly any such road the last one drawn must do.
template <class Draw>
std::optional<Tile> DrawLevelRoad(Draw draw) {
    constexpr int kTries = 200;
    std::optional<Tile> tile = draw();
    for (int tries = 1; tile && !IsLevelRoad(*tile) && tries < kTries; ++tries) tile = draw();
    return tile;
}

}  // namespace tarmavox
