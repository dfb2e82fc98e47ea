// A block of land and the highway on it: what the ground is good for, and how it is shaped.
#include <algorithm>

#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

using tarmavox::IsHighwaySlope;
using tarmavox::kTileWater;

// The ranges leave gaps at 14, 15, 29, 30, 44 and 45, the codes for which PutCrossTile has a
// crossing. Highway codes are let through first, since those above 80 would otherwise fail the
// last test.
bool BlocksHighway(int code) {
    return !IsHighway(code) && (IsReserved(code) || IsBetween(code, 16, 28) || IsBetween(code, 31, 43) ||
                                IsBetween(code, 46, 72) || code > 80);
}

// One side of a block, in the order of the slope pieces that climb toward it: each of its two tiles, both,
// and the two tiles across from them.
struct Side {
    int a, b, both, across;
};
// Bit i stands for kBlockTiles[i]. The first row is the side at lower x: tiles 3 and 0, so 8 | 1 =
// 9, with 2 | 4 = 6 across.
constexpr Side kSides[4] = {{8, 1, 9, 6}, {1, 2, 3, 12}, {2, 4, 6, 9}, {4, 8, 12, 3}};

// An empty set, or one that reaches past the side, does not lie on it.
bool LiesOn(Side const& side, int tiles) {
    return tiles == side.a || tiles == side.b || tiles == side.both;
}

// Gives the same height before and after ShapeSlope. Four flat tiles at 4 have level 4, and a
// slope starts at 4; once shaped, their terrain counts one higher, so the level is 5 and 5 - 1 is
// again 4.
int LowEndOfSlope(City const& city, Tile block) {
    int const level = FatAltitude(city, block);
    bool const isLevel =
        std::ranges::all_of(kBlockTiles, [&](Tile of) { return city.Altitude(block + of) == level; });
    return isLevel ? level : level - 1;
}

// A straight tile of the highway, over what may cross it.
void PutCrossTile(City& city, Tile tile, int piece) {
    constexpr struct {
        int from, to;
    } kCrossings[] = {{30, 75}, {29, 76}, {45, 77}, {44, 78}, {15, 79}, {14, 80}};
    // A code without a row takes the plain piece. So would 75 to 80, which is why ConnectHiway
    // gives nothing for a highway block that already crosses something.
    auto const crossing =
        std::ranges::find(kCrossings, city.Code(tile), [](auto const& c) { return c.from; });
    PlaceTile(city, tile, crossing == std::end(kCrossings) ? piece : crossing->to);
    city.SetCorners(tile, kAllCorners);
}

void PutStraight(City& city, Tile block, int piece) {
    for (Tile const of : kBlockTiles) {
        int const code = city.Code(block + of);
        // What lies there decides: the highway turns square to it, even against the piece asked
        // for. This must be settled before the second loop, which replaces the codes.
        if (!IsHighway(code) && StraightAxis(code) != Axis::kNone)
            piece = StraightAxis(code) == Axis::kY ? kAlongX : kAlongY;
    }
    int const level = FatAltitude(city, block);
    for (Tile const of : kBlockTiles) {
        Tile const tile = block + of;
        // Raised land counts as one step, so flat tiles at 4, 4, 5 and 5 all end at 5. A tile two
        // steps down would not get there; KeepsLand turns such blocks down for the trace.
        if (city.Altitude(tile) < level) city.SetTerrain(tile, kRaisedLand);
        PutCrossTile(city, tile, piece);
        city.DirtyTile(tile);
    }
}

void ShapeSlope(City& city, Tile block, int piece) {
    int const level = LowEndOfSlope(city, block);
    for (int i = 0; i < 4; ++i) {
        Tile const tile = block + kBlockTiles[i];
        // The terrain alone carries the climb, so all four tiles first go to the altitude of the
        // low end: 4, 5, 5, 4 becomes 4 throughout. Lowering can open a tunnel, hence the call
        // once the tile has its new shape.
        if (city.Altitude(tile) != level) city.SetAltitude(tile, level);
        city.SetTerrain(tile, LandOfSlope(piece, i));
        DemolishOpenTunnel(city, tile);
    }
}

void ShapeCurve(City& city, Tile block) {
    int const level = FatAltitude(city, block);
    for (Tile const of : kBlockTiles) {
        Tile const tile = block + of;
        if (city.Terrain(tile) != 0 || city.Altitude(tile) < level) city.SetTerrain(tile, kRaisedLand);
    }
}

}  // namespace

int FatAltitude(City const& city, Tile block) {
    int highest = 0;
    for (Tile const of : kBlockTiles) {
        // Any terrain but 0 counts as one step, that of water included.
        highest = std::max(highest, city.Altitude(block + of) + (city.Terrain(block + of) != 0));
    }
    return highest;
}

int FatTerrain(City const& city, Tile block) {
    if (!IsBlockOnMap(block)) return kBlockedGround;
    // By the shape of the slope: along one side, three corners high, one corner high, two opposite corners
    // high.
    int shaped[5] = {}, levels[4] = {};
    for (int i = 0; i < 4; ++i) {
        Tile const tile = block + kBlockTiles[i];
        if (BlocksHighway(city.Code(tile))) return kBlockedGround;
        constexpr int kShapes[16] = {0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 4, 0, 0};
        shaped[kShapes[city.Terrain(tile) & 15]] |= 1 << i;
        levels[i] = city.Altitude(tile);
    }
    int const sloped = shaped[1] | shaped[2] | shaped[3] | shaped[4];
    // Altitudes are not compared here, so flat tiles on different steps are flat ground too;
    // PutStraight and ShapeCurve raise the lower ones.
    if (sloped == 0) return kFlatGround;

    // A slope must not lie below the corner across from it.
    for (int i = 0; i < 2; ++i) {
        // Of two tiles that lie diagonally, the higher one must not be sloped: with tile 0 at 5
        // and tile 2 at 4, a slope on tile 0 blocks the ground.
        int const a = levels[i], c = levels[i + 2];
        if ((c < a && (sloped >> i & 1)) || (a < c && (sloped >> (i + 2) & 1))) return kBlockedGround;
    }
    int const lowest = *std::ranges::min_element(levels);
    int high = 0;
    for (int i = 0; i < 4; ++i) high |= (levels[i] > lowest) << i;
    // True when the lowest tiles are exactly those with terrain 13. For altitudes 4, 5, 5, 4, high
    // is 6 and 15 - 6 = 9, so tiles 0 and 3 must have it.
    if (15 - high == shaped[4]) return kRaisedGround;

    int const climbing = shaped[1] | shaped[3];
    if (high == 0 && (shaped[4] & 1)) return kRaisedGround;
    int ways = 0;
    for (int i = 0; i < 4; ++i) {
        Side const& side = kSides[i];
        bool const climbsFromAcross = (climbing & side.across) == side.across;
        // On a single altitude the climbing tiles mark the side; tile 0 alone lies on two sides
        // and gives 1 | 2 = 3. Otherwise the high tiles mark it: 4, 5, 5, 4 with tiles 0 and 3
        // climbing has high 6 and climbing 9, which fits the third side and gives 4.
        if (high == 0 ? LiesOn(side, climbing) : LiesOn(side, high) && climbsFromAcross) ways |= 1 << i;
    }
    // Three slopes around one flat tile: one corner high tells on which side the block climbs.
    constexpr struct {
        int sloped, corner, way;
    } kThreeSlopes[] = {{7, 1, 4},  {7, 4, 2},  {11, 8, 2}, {11, 2, 1},
                        {13, 4, 1}, {13, 1, 8}, {14, 8, 4}, {14, 2, 8}};
    for (auto const& three : kThreeSlopes) {
        if (sloped == three.sloped && (shaped[3] & three.corner)) ways |= three.way;
    }
    // 0 means that no slope fits, which is not the same as blocked: PiecesFor may still offer a
    // straight piece.
    return ways;
}

// Terrain 13 goes to the two tiles on the high side, 1 to 4 to the two below them. Neither index
// is checked, so the piece must be a slope.
int LandOfSlope(int piece, int tile) {
    constexpr int kTerrain[4][4] = {{13, 1, 1, 13}, {13, 13, 2, 2}, {3, 13, 13, 3}, {4, 4, 13, 13}};
    return kTerrain[piece - kSlopeWest][tile];
}

HiwayPiece GetHiwayTile(City const& city, Tile block) {
    int const code = city.Code(block);
    if (!IsHighway(code)) return kNoHiway;
    // Crossing codes keep the parity of the straight pieces, odd along y and even along x, so 76
    // reads as kAlongX.
    return code > 80 ? static_cast<HiwayPiece>(code) : code % 2 == 0 ? kAlongX : kAlongY;
}

std::optional<int> LevelOfHiway(City const& city, Tile block, int piece, int side) {
    if (IsHighwaySlope(piece)) {
        if (IsAlongX(piece) != IsAlongX(side)) return std::nullopt;
        // The low end, plus one at the side toward which the piece climbs.
        return LowEndOfSlope(city, block) + (piece == SlopeToward(side));
    }
    int const level = FatAltitude(city, block);
    if (piece >= kBridgePiece) return level + 1;
    int water = 0;
    for (Tile const of : kBlockTiles) {
        if (city.Has(block + of, kTileWater)) water = std::max(water, city.Water(block + of));
    }
    // Over water the surface counts, not the ground. A water level of 0 reads as no water.
    return water ? water : level;
}

void PutHiwayTile(City& city, Tile block, int piece) {
    if (piece < kSlopeWest) return PutStraight(city, block, piece);
    Tile const drawn = block + Tile{0, 1};
    city.DirtyTile(drawn);
    if (IsHighwaySlope(piece)) ShapeSlope(city, block, piece);
    if (IsBetween(piece, kCurveNorthEast, kJunction)) ShapeCurve(city, block);
    for (int i = 0; i < 4; ++i) {
        PlaceTile(city, block + kBlockTiles[i], piece);
        // Straight pieces have returned above and keep these flags, as they may cross a wire.
        city.Clear(block + kBlockTiles[i], tarmavox::kTileWire | tarmavox::kTilePowered);
        city.SetCorners(block + kBlockTiles[i], FaceTab[city.Compass()][i]);
    }
    city.DirtyTile(drawn);
    for (Tile const of : kBlockTiles) ReconnectAbove(city, block + of);
}

}  // namespace winkivra
