/*
 * Works out from tile codes how pieces of elevated highway join and where cars drive on them.
 * HighwayCodeAt gives the code by which the other functions judge a tile, with 0 for none. Large
 * pieces cover two by two tiles and are measured from the one whose coordinates are both even.
 */
#include "game/citylife/traffic/highway_pieces.h"

#include "game/citylife/roads/road_tiles.h"
#include "game/world/cells.h"

namespace tarmavox {
namespace {

constexpr Fixed kDeck = 31_fx;  // above a cell's base

// Only bridges carry their turn in their code.
bool IsLarge(int extendedCode) {
    return IsLargeHighwayPiece(extendedCode % kTurnedCode);
}

bool IsRaised(int code, Direction move) {
    constexpr Direction kDownhill[] = {1, 2, 3, 0};
    // A slope is raised only for the move that goes down it, as that one enters at the top: code
    // 98 for move 2.
    if (IsHighwaySlope(code)) return move == kDownhill[code - 97];
    return IsHighwayBridge(code % kTurnedCode);
}

}  // namespace

int HighwayCodeAt(Tile tile) {
    int const code = ExtendedTileCode(tile);
    // A highway over a street is a highway like any other.
    if (IsHighwayAboveStreet(code)) return code - 2;
    // Each tile of a bridge answers with the code of its even corner, so (7, 5) reads (6, 4).
    if (IsHighwayBridge(code % kTurnedCode)) return ExtendedTileCode({tile.x & ~1, tile.y & ~1});
    return IsHighway(code % kTurnedCode) && RoadExitMask(code) != 0 ? code : 0;
}

bool HighwayLinked(int fromCode, int toCode, Direction move) {
    return IsHighway(fromCode % kTurnedCode) && IsHighway(toCode % kTurnedCode) &&
           RoadExitMask(fromCode) & DirectionBit(move) && RoadExitMask(toCode) & DirectionBit(Opposite(move));
}

Tile HighwayNeighbour(Tile tile, Direction direction) {
    if (!IsLarge(HighwayCodeAt(tile))) return Neighbour(tile, direction);
    // Each lane has its own row of tiles.
    constexpr Tile kBeyondCorner[] = {{1, -1}, {2, 1}, {0, 2}, {-1, 0}};
    // From any tile of the large piece at (6, 4), move 0 leads to (7, 3) and move 2 to (6, 6).
    return Tile{tile.x & ~1, tile.y & ~1} + kBeyondCorner[direction];
}

Vector3 HighwayCentre(Tile tile) {
    Fixed const height = Fixed::FromInt(CellAt(tile).baseHeight) + kDeck;
    if (!IsLarge(HighwayCodeAt(tile))) return {TileCentre(tile).x, height, TileCentre(tile).z};
    GroundPoint const corner = TileCentre({tile.x & ~1, tile.y & ~1});
    return {corner.x + kTileSize / 2, height, corner.z - kTileSize / 2};
}

Vector3 HighwayEntry(Tile tile, Direction move) {
    int const code = HighwayCodeAt(tile);
    Fixed const wider = IsLarge(code) ? kTileSize / 2 : Fixed();
    Fixed const back = 30_fx + wider, right = 13_fx + wider, up = IsRaised(code, move) ? kDeck : Fixed();
    Vector3 const offsets[] = {
        {right, up, -back}, {-back, up, -right}, {-right, up, back}, {back, up, right}};
    return HighwayCentre(tile) + offsets[move];
}

}  // namespace tarmavox
