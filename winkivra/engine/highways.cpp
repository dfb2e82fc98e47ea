#include "winkivra/engine/highways.h"

#include <algorithm>
#include <vector>

#include "winkivra/engine/demolition.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/trace.h"

namespace winkivra {
namespace {

using tarmavox::kTileTurned;
using tarmavox::kTileWater;

// A block as it lies in the city. Straight blocks are numbered the other way round than as pieces.
enum Block {
    kNoBlock = -1,
    kCrossingX,  // over a road, rail or wire
    kCrossingY,
    kStraightX,
    kStraightY,  // then slopes, curves and the junction with the numbers of their pieces
    kWaterY = 13,
    kWaterX,
    kBridgeY,
    kBridgeX,
};

Block GetHiwayTile(City const& city, Tile block) {
    int const code = city.Code(block);
    if (!IsHighway(code)) return kNoBlock;
    if (city.Corners(block) != kAllCorners) {
        if (code <= 105) return static_cast<Block>(code - 93);
        return city.Has(block + Tile{0, 1}, kTileTurned) ? kBridgeX : kBridgeY;
    }
    for (Tile const of : kBlockTiles) {
        int const there = city.Code(block + of);
        if (IsBetween(there, 75, 80)) return there & 1 ? kCrossingY : kCrossingX;
        if (city.Has(block + of, kTileWater)) return there == 73 ? kWaterY : kWaterX;
    }
    int const last = city.Code(block + kBlockTiles[3]);
    return last == 73 ? kStraightY : last == 74 ? kStraightX : kNoBlock;
}

// Whether a block can be joined in a direction. Straight ones on flat ground can still turn.
bool Links(City const& city, Tile block, Block kind, int direction) {
    if (kind == kNoBlock) return false;
    if (IsBetween(kind, 8, 12)) return true;
    bool const runsAlongX = kind == kCrossingX || kind == kStraightX || kind == 4 || kind == 6 ||
                            kind == kWaterX || kind == kBridgeX;
    if (runsAlongX == IsAlongX(direction)) return true;
    return IsBetween(kind, kStraightX, kStraightY) && FatTerrain(city, block) != kRaisedGround;
}

struct BlockLinks {
    int joined = 0;    // directions, as bits
    int climbing = 0;  // the directions in which the block would have to climb
};

// A bridge lies over the water, whatever its bed is like.
int DeckAltitude(City const& city, Tile block, Block kind) {
    if (kind != kWaterY && kind != kWaterX) return FatAltitude(city, block);
    int level = 0;
    for (Tile const of : kBlockTiles) level = std::max(level, city.Water(block + of));
    return level;
}

BlockLinks FindLinks(City const& city, Tile block) {
    BlockLinks links;
    int const level = FatAltitude(city, block);
    for (int direction = 0; direction < 4; ++direction) {
        Tile const neighbour = block + kDirectionSteps[direction] + kDirectionSteps[direction];
        if (!IsOnMap(neighbour)) continue;
        Block const kind = GetHiwayTile(city, neighbour);
        if (!Links(city, neighbour, kind, direction)) continue;
        links.joined |= 1 << direction;
        // A slope that climbs away from here begins on this level.
        int const rise = DeckAltitude(city, neighbour, kind) - level;
        bool const climbsAway = kind == kSlopeToward[direction];
        if (rise > 0 && !climbsAway) links.climbing |= 1 << direction;
        if (rise < 0 || (rise == 0 && climbsAway)) links.climbing |= 1 << ((direction + 2) & 3);
    }
    for (Tile const of : kBlockTiles) {
        if (city.Label(block + of) != kNeighbourLabel) continue;
        if (block.x < 2) links.joined |= 8;
        if (block.x > 125) links.joined |= 2;
        if (block.y < 2) links.joined |= 1;
        if (block.y > 125) links.joined |= 4;
    }
    return links;
}

// The piece that joins a block to its neighbours; nothing when it must stay as it is.
std::optional<int> ConnectHiway(City const& city, Tile block, std::optional<int> direction) {
    Block const present = GetHiwayTile(city, block);
    if (IsBetween(present, kCrossingX, kCrossingY) || IsBetween(present, 4, 7) || present > 12)
        return std::nullopt;
    int const ground = FatTerrain(city, block);
    if (ground == kBlockedGround) return std::nullopt;
    auto const [joined, climbing] = FindLinks(city, block);
    if (IsBetween(present, kStraightX, kStraightY)) {
        if (climbing == 0 && (joined == 1 || joined == 4)) return kAlongY;
        if (climbing == 0 && (joined == 2 || joined == 8)) return kAlongX;
        if (ground == kRaisedGround) return std::nullopt;
    }
    bool const isFlat = ground == kFlatGround, runsAlongX = direction && IsAlongX(*direction);

    // Toward lower y first, then higher y, lower x and higher x.
    constexpr int kOrder[4] = {0, 2, 3, 1};
    auto const findSlope = [&, ground = ground](int directions) -> std::optional<int> {
        for (int const toward : kOrder) {
            if ((directions >> toward & 1) && FitsSlope(ground, kSlopeToward[toward]))
                return kSlopeToward[toward];
        }
        return std::nullopt;
    };
    if (auto const slope = findSlope(climbing)) return slope;
    if (!isFlat) {
        // A single block climbs any slope, a line only what rises or falls in its course.
        int const course = !direction ? 15 : runsAlongX ? 10 : 5;
        if (auto const slope = findSlope(joined ? joined : course)) return slope;
    }
    if (joined == 0) return runsAlongX ? kAlongX : kAlongY;
    // By the neighbours that it is joined to.
    constexpr int kFlatPieces[16] = {2, 2, 3, 8, 2, 2, 9, 12, 3, 11, 3, 12, 10, 12, 12, 12};
    constexpr int kSlopedPieces[16] = {2, 2, 3, 3, 2, 2, 3, 2, 3, 3, 3, 2, 3, 2, 2, 2};
    return (isFlat ? kFlatPieces : kSlopedPieces)[joined];
}

void Reconnect(City& city, Tile block, std::optional<int> direction) {
    if (auto const piece = ConnectHiway(city, block, direction)) PutHiwayTile(city, block, *piece);
}

// A straight tile of the highway, over what may cross it.
void PutCrossTile(City& city, Tile tile, int piece) {
    int code = piece == kAlongX ? 74 : 73;
    switch (city.Code(tile)) {
        case 30:
            code = 75;
            break;
        case 29:
            code = 76;
            break;
        case 45:
            code = 77;
            break;
        case 44:
            code = 78;
            break;
        case 15:
            code = 79;
            break;
        case 14:
            code = 80;
            break;
    }
    PlaceTile(city, tile, code);
    city.SetCorners(tile, kAllCorners);
}

void PutStraight(City& city, Tile block, int piece) {
    for (Tile const of : kBlockTiles) {
        int const code = city.Code(block + of);
        if (code == 29 || code == 14 || code == 44) piece = kAlongX;
        if (code == 30 || code == 15 || code == 45) piece = kAlongY;
    }
    int const level = FatAltitude(city, block);
    for (Tile const of : kBlockTiles) {
        Tile const tile = block + of;
        if (city.Altitude(tile) < level) city.SetTerrain(tile, 13);
        PutCrossTile(city, tile, piece);
        city.DirtyTile(tile);
    }
}

void ShapeSlope(City& city, Tile block, int piece) {
    // In the order of kBlockTiles.
    constexpr int kTerrain[4][4] = {{13, 1, 1, 13}, {13, 13, 2, 2}, {3, 13, 13, 3}, {4, 4, 13, 13}};
    int const level = FatAltitude(city, block);
    bool isLevel = true;
    for (Tile const of : kBlockTiles) isLevel = isLevel && city.Altitude(block + of) == level;
    for (int i = 0; i < 4; ++i) {
        Tile const tile = block + kBlockTiles[i];
        if (!isLevel) city.SetAltitude(tile, level - 1);
        city.SetTerrain(tile, kTerrain[piece - kSlopeWest][i]);
        DemolishOpenTunnel(city, tile);
    }
}

void ShapeCurve(City& city, Tile block) {
    int const level = FatAltitude(city, block);
    for (Tile const of : kBlockTiles) {
        Tile const tile = block + of;
        if (city.Terrain(tile) != 0 || city.Altitude(tile) < level) city.SetTerrain(tile, 13);
    }
}

}  // namespace

void PutHiwayTile(City& city, Tile block, int piece) {
    if (piece < kSlopeWest) return PutStraight(city, block, piece);
    Tile const drawn = block + Tile{0, 1};
    city.DirtyTile(drawn);
    if (piece < kCurve) ShapeSlope(city, block, piece);
    if (IsBetween(piece, kCurve, kJunction)) ShapeCurve(city, block);
    for (int i = 0; i < 4; ++i) {
        PlaceTile(city, block + kBlockTiles[i], 93 + piece);
        city.Clear(block + kBlockTiles[i], tarmavox::kTileWire | tarmavox::kTilePowered);
        city.SetCorners(block + kBlockTiles[i], FaceTab[city.Compass()][i]);
    }
    city.DirtyTile(drawn);
    for (Tile const of : kBlockTiles) ReconnectAbove(city, block + of);
}

void AddHiwayHere(City& city, Tile block, std::optional<int> direction) {
    if (FatTerrain(city, block) == kBlockedGround) return;
    for (Tile const of : kBlockTiles) city.SetZone(block + of, kZoneNone);
    Reconnect(city, block, direction);
    for (Tile const step : {Tile{-2, 0}, Tile{2, 0}, Tile{0, -2}, Tile{0, 2}}) {
        Tile const neighbour = block + step;
        if (IsOnMap(neighbour) && GetHiwayTile(city, neighbour) >= kStraightX)
            Reconnect(city, neighbour, direction);
    }
    Reconnect(city, block, direction);
}

bool AddHiway(City& city, Tile from, Tile to, BridgeBuilder& builder) {
    auto const touchesWater = [&](Tile block) {
        for (Tile const of : kBlockTiles) {
            if (IsOnMap(block + of) && city.Has(block + of, kTileWater)) return true;
        }
        return false;
    };
    Tile const start{from.x & ~1, from.y & ~1};
    if (touchesWater(start)) return AddHiwayBridge(city, start, std::nullopt, builder);
    if (FatTerrain(city, start) == kBlockedGround) return false;

    BlockTrace trace(city, start, to);
    std::vector<BlockTrace> way{trace};
    while (trace.FatStepTrace(city)) way.push_back(trace);
    bool const isLine = way.size() > 1;
    for (BlockTrace const& traced : way)
        AddHiwayHere(city, traced.At(), isLine ? std::optional(traced.Direction()) : std::nullopt);
    Tile const beyond = trace.At() + kDirectionSteps[trace.Direction()] + kDirectionSteps[trace.Direction()];
    if (touchesWater(beyond)) return AddHiwayBridge(city, beyond, trace.Direction(), builder);
    return true;
}

bool AddOnramp(City& city, Tile tile) {
    if (city.Code(tile) >= 14 || city.Code(tile) == 5 || city.Terrain(tile) != 0) return false;
    int highways = 0, roads = 0;
    for (int direction = 0; direction < 4; ++direction) {
        Tile const neighbour = tile + kDirectionSteps[direction];
        if (!IsOnMap(neighbour)) continue;
        highways |= tarmavox::IsStraightHighway(city.Code(neighbour)) << direction;
        roads |= tarmavox::IsPlainStreet(city.Code(neighbour)) << direction;
    }
    // The sides on which a road may lie, by those on which the highway lies.
    constexpr int kRoadSides[16] = {0, 10, 5, 12, 10, 0, 9, 0, 5, 6, 0, 0, 3, 0, 0, 0};
    int const sides = roads & kRoadSides[highways];
    if (sides == 0) return false;

    struct Ramp {
        int highwaySide;  // decides between both codes
        int withIt, withoutIt;
        int turned;
    };
    constexpr Ramp kRamps[4] = {
        {2, 95, 94, kTileTurned}, {1, 93, 96, 0}, {2, 96, 93, kTileTurned}, {1, 94, 95, 0}};
    int roadSide = 0;
    while (!(sides >> roadSide & 1)) ++roadSide;
    Ramp const& ramp = kRamps[roadSide];
    city.Set(tile, ramp.turned);
    PlaceTile(city, tile + kDirectionSteps[roadSide], 43);
    PlaceTile(city, tile, highways & ramp.highwaySide ? ramp.withIt : ramp.withoutIt);
    city.DirtyTile(tile + kDirectionSteps[roadSide]);
    city.DirtyTile(tile);
    return true;
}

}  // namespace winkivra
