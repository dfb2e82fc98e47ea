/*
 * Reads the railway straight from the tile codes of the city and stores nothing. RailExitMask
 * turns a code into direction bits, from which RailLinked and RailExits find the ways on for a
 * train. RailEntry and RailCurvePoint give the points in the world between which it is driven.
 */
#include "game/citylife/transit/rails.h"

#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kAlongY = 5, kAlongX = 10;
constexpr int kFirstSlope = 46;
constexpr Fixed kEntryFromMiddle = 30_fx, kUpperLevel = 31_fx;

Vector3 MiddleOf(Tile tile) {
    GroundPoint const centre = TileCentre(tile);
    return {centre.x, Fixed::FromInt(CellAt(tile).baseHeight), centre.z};
}

}  // namespace

int RailExitMask(Tile tile) {
    // Straights, slopes, curves, switches, the crossing, and straights on a dam.
    constexpr int kOfTracks[] = {kAlongY, kAlongX, kAlongX, kAlongY, kAlongX, kAlongY, 3, 6, 12, 9, 11, 7, 14,
                                 13,      15,      kAlongX, kAlongY, kAlongX, kAlongY};
    int const code = CodeAt(tile);
    // The table needs one entry for each code from 44 to 62, in order: code 50 finds entry 6,
    // which is 3, a curve between directions 0 and 1.
    if (IsBetween(code, 44, 62)) return kOfTracks[code - 44];
    if (IsRailBridge(code)) return City().BitsMap[tile.x][tile.y] & kTileTurned ? kAlongX : kAlongY;
    // Over a street, and below wires and highways.
    if (code == 70 || code == 71 || code == 78) return kAlongY;
    return code == 69 || code == 72 || code == 77 ? kAlongX : 0;
}

bool RailLinked(Tile tile, Direction direction) {
    // Both tiles must agree, so track that ends against the side of another is no way on.
    return RailExitMask(tile) >> direction & 1 &&
           RailExitMask(Neighbour(tile, direction)) >> Opposite(direction) & 1;
}

Exits RailExits(Tile tile, Direction heading) {
    return Exits::Find(heading, [&](Direction direction) { return RailLinked(tile, direction); });
}

bool IsLevelRail(Tile tile) {
    return RailExitMask(tile) != 0 && !IsBetween(CodeAt(tile), 46, 49) && !IsBetween(CodeAt(tile), 59, 62);
}

Vector3 RailEntry(Tile tile, Direction heading) {
    int const code = CodeAt(tile);
    // Code 46 leads down for heading 1, 47 for 2, 48 for 3 and 49 for 0. The train then enters at
    // the upper end.
    bool const leadsDown =
        IsBetween(code, kFirstSlope, kFirstSlope + 3) && heading == (code - kFirstSlope + 1) % 4;
    Vector3 entry = MiddleOf(tile) - UnitVector(heading) * kEntryFromMiddle;
    if (leadsDown || IsRailBridge(code)) entry.y += kUpperLevel;
    return entry;
}

Vector3 RailCurvePoint(Tile tile, Direction heading, Direction nextHeading, Angle part) {
    auto const [sine, cosine] = SinCos(part);
    // With no angle this is half a tile back along the old heading, after a quarter turn half a
    // tile out along the new one.
    Vector3 const unit = UnitVector(heading) * (sine - 1_fx) + UnitVector(nextHeading) * (1_fx - cosine);
    return MiddleOf(tile) + unit * (kTileSize / 2);
}

}  // namespace tarmavox
