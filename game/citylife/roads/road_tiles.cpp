/*
 * Decides from the tile codes whether a street passes from one tile to the next. RoadTilesConnect
 * asks both pieces, each about its own side of the shared edge. NextRoadStep lets TunnelLength
 * speak first, and only then tries the open directions.
 */
#include "game/citylife/roads/road_tiles.h"

namespace tarmavox {
namespace {

bool HasExit(int code, Direction direction) {
    return RoadExitMask(code) & DirectionBit(direction);
}

// A mouth's only exit is the way into its tunnel; the street joins it on the other side.
bool OpensToward(int code, Direction direction) {
    return HasExit(code, IsTunnelMouth(code) ? Opposite(direction) : direction);
}

}  // namespace

bool HasTunnelBelow(Tile tile) {
    return IsOnMap(tile) && DeckField(City().AltMap[tile.x][tile.y]) != 0;
}

bool RoadTilesConnect(int from, int to, Direction direction) {
    auto const isOverhead = [](int code) {
        return IsHighway(code % kTurnedCode) && !IsHighwayAboveStreet(code);
    };
    if (isOverhead(from) || isOverhead(to)) return false;
    return OpensToward(from, direction) && OpensToward(to, Opposite(direction));
}

std::optional<Direction> NextRoadStep(Direction entered, Tile tile) {
    if (TunnelLength(tile, entered) != 0) return entered;
    // The order is fixed and doesn't prefer going straight on: entered in direction 1, a tile open
    // on all sides leads on to 0. The way back is skipped, so a dead end falls through to nothing.
    for (Direction const tried : {0, 1, 3, 2}) {
        if (tried != Opposite(entered) && RoadLeadsOn(tile, tried)) return tried;
    }
    return std::nullopt;
}

int TunnelLength(Tile mouth, Direction direction) {
    int const code = ExtendedTileCode(mouth);
    if (!IsTunnelMouth(code) || !HasExit(code, direction)) return 0;
    for (int length = 1; IsOnMap(Neighbour(mouth, direction, length)); ++length) {
        int const other = ExtendedTileCode(Neighbour(mouth, direction, length));
        // The first mouth in line decides. If it doesn't face this one the result is 0, even when
        // a fitting one lies behind it.
        if (IsTunnelMouth(other)) return HasExit(other, Opposite(direction)) ? length : 0;
    }
    return 0;
}

}  // namespace tarmavox
