// Highways, laid in blocks of 2 x 2 tiles that begin at even coordinates, and the ramps that join them to
// roads.
#pragma once

#include <optional>

#include "winkivra/engine/bridges.h"

namespace winkivra {

inline constexpr Tile kBlockTiles[4] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};

// The pieces a block can be laid as. From 4 on their tiles have the code 93 + piece.
enum HiwayPiece {
    kAlongY = 2,
    kAlongX = 3,
    kSlopeWest = 4,  // climbs toward lower x; the next ones toward lower y, higher x and higher y
    kCurve = 8,      // four of them
    kJunction = 12,
    kBridgePiece = 13,  // two of them
};
// By the direction in which they climb.
inline constexpr int kSlopeToward[4] = {5, 6, 7, 4};

// What a block's ground is good for: one of these, or the slope pieces that fit it, as bits from kSlopeWest
// on.
inline constexpr int kBlockedGround = -1;
inline constexpr int kRaisedGround = 64;  // already as high as the highway that lay or lies on it
inline constexpr int kFlatGround = 15;
constexpr bool FitsSlope(int ground, int piece) {
    return ground != kRaisedGround && (ground >> (piece - kSlopeWest) & 1);
}
int FatTerrain(City const& city, Tile block);
// The level of a highway on the block.
int FatAltitude(City const& city, Tile block);

void PutHiwayTile(City& city, Tile block, int piece);
// Lays one block of a line that runs in a direction, or a single one, and joins it to its neighbours.
void AddHiwayHere(City& city, Tile block, std::optional<int> direction);

// Lays blocks as far toward the end as the land allows, and a bridge where they meet water.
bool AddHiway(City& city, Tile from, Tile to, BridgeBuilder& builder);

// A road beside a highway is joined to it by a tile between both.
bool AddOnramp(City& city, Tile tile);

// A way of highway blocks.
class BlockTrace {
public:
    BlockTrace(City const& city, Tile from, Tile to);

    Tile At() const { return at_; }
    int Direction() const { return direction_; }
    bool FatStepTrace(City const& city);

private:
    std::optional<int> ChooseDirection(City const& city) const;
    bool CanGo(City const& city, int direction) const;
    bool CanTurnTo(City const& city, int direction) const;

    Tile before_, at_, end_, low_, high_;
    int direction_ = 0;
};

}  // namespace winkivra
