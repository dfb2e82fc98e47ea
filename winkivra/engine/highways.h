// Highways, laid in blocks of 2 x 2 tiles that begin at even coordinates, and the ramps that join them to
// roads.
#pragma once

#include <optional>
#include <vector>

#include "winkivra/engine/bridges.h"
#include "winkivra/engine/levels.h"

namespace winkivra {

inline constexpr Tile kBlockTiles[4] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
constexpr Tile BlockOf(Tile tile) {
    return {tile.x & ~1, tile.y & ~1};
}
constexpr Tile BlockBeside(Tile block, int direction) {
    return block + kDirectionSteps[direction] + kDirectionSteps[direction];
}
constexpr bool IsBlockOnMap(Tile block) {
    return IsOnMap(block) && IsOnMap(block + Tile{1, 1});
}

// What a block is laid as, by the code of its tiles. On straight ones the tiles that cross a road, rail or
// wire have codes of their own.
enum HiwayPiece {
    kNoHiway = 0,
    kAlongY = 73,
    kAlongX = 74,
    kSlopeWest = 97,        // climbs toward lower x; the next ones toward lower y, higher x and higher y
    kCurveNorthEast = 101,  // joins lower y and higher x
    kCurveSouthEast,
    kCurveSouthWest,
    kCurveNorthWest,
    kJunction = 105,
    kBridgePiece = 106,  // two of them
};
constexpr HiwayPiece StraightAlong(int direction) {
    return IsAlongX(direction) ? kAlongX : kAlongY;
}
constexpr HiwayPiece SlopeToward(int direction) {
    return static_cast<HiwayPiece>(kSlopeWest + ((direction + 1) & 3));
}

// What a block's ground is good for: one of these, or the slope pieces that fit it, as bits from kSlopeWest
// on.
inline constexpr int kBlockedGround = -1;
inline constexpr int kRaisedGround = 64;  // already as high as the highway that lay or lies on it
inline constexpr int kFlatGround = 15;
constexpr bool FitsSlope(int ground, int piece) {
    return ground != kRaisedGround && (ground >> (piece - kSlopeWest) & 1);
}
int FatTerrain(City const& city, Tile block);
// The level of a straight highway on the block.
int FatAltitude(City const& city, Tile block);

// The terrain of one of kBlockTiles below a slope piece.
int LandOfSlope(int piece, int tile);

// The highway that lies on a block.
HiwayPiece GetHiwayTile(City const& city, Tile block);
// Where a highway of that kind meets a side of the block; nothing at the sides of a slope.
std::optional<int> LevelOfHiway(City const& city, Tile block, int piece, int side);
void PutHiwayTile(City& city, Tile block, int piece);

struct TracedBlock {
    Tile block;
    int direction;  // in which it is entered; of the first one, in which it is left
    int piece;
};
struct TracedHiway {
    std::vector<TracedBlock> blocks;  // none when a highway can't begin there
    int ahead = 0;                    // the direction in which it would go on
};
// From one block toward another, as far as the land and what stands on it allow.
TracedHiway TraceHiway(City const& city, Tile from, Tile to);

// Lays blocks as far toward the end as the land allows, and a bridge where they meet water.
bool AddHiway(City& city, Tile from, Tile to, BridgeBuilder& builder);

// A road beside a highway is joined to it by a tile between both.
bool AddOnramp(City& city, Tile tile);

}  // namespace winkivra
