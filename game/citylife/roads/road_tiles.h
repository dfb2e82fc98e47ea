// How the city's streets lead from tile to tile, as the city's own vehicles see them. Highways are no part of
// this net.
#pragma once

#include <optional>

#include "game/citylife/roads/directions.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/roads/road_exits.h"

namespace tarmavox {

// Where the city's own vehicles keep to: not on highways and their ramps.
inline bool HasStreet(Tile tile) {
    return IsStreet(CodeAt(tile)) || IsStreetBridge(CodeAt(tile));
}
inline bool IsRoadNodeTile(Tile tile) {
    return IsJunction(ExtendedTileCode(tile));
}
bool HasTunnelBelow(Tile tile);

// Whether one can drive from a piece to the one that lies in that direction. Both codes are extended ones.
bool RoadTilesConnect(int from, int to, Direction direction);
inline bool RoadLeadsOn(Tile tile, Direction direction) {
    return RoadTilesConnect(ExtendedTileCode(tile), ExtendedTileCode(Neighbour(tile, direction)), direction);
}

// Where the street goes on from a tile that was entered in a direction: into its tunnel, if it is the mouth
// of one. Nothing at a dead end.
std::optional<Direction> NextRoadStep(Direction entered, Tile tile);

// In tiles, from a mouth to the one that faces it. 0 for another tile, and for a tunnel that leads nowhere.
int TunnelLength(Tile mouth, Direction direction);

}  // namespace tarmavox
