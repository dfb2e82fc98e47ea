#include "winkivra/engine/highways.h"

#include <algorithm>

#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

using tarmavox::IsHighwaySlope;
using tarmavox::kTileTurned;
using tarmavox::kTileWater;

bool TouchesWater(City const& city, Tile block) {
    return std::ranges::any_of(
        kBlockTiles, [&](Tile of) { return IsOnMap(block + of) && city.Has(block + of, kTileWater); });
}
bool CrossesSomething(City const& city, Tile block) {
    return std::ranges::any_of(kBlockTiles,
                               [&](Tile of) { return IsBetween(city.Code(block + of), 75, 80); });
}

// Whether a piece can be joined on a side. Straight ones on flat ground can still turn.
bool HasArm(City const& city, Tile block, HiwayPiece piece, int side) {
    if (IsBetween(piece, kCurveNorthEast, kJunction)) return true;
    if (piece >= kBridgePiece) return city.Has(block, kTileTurned) == IsAlongX(side);
    if (IsHighwaySlope(piece)) return IsAlongX(piece) == IsAlongX(side);
    if (piece == StraightAlong(side)) return true;
    return !CrossesSomething(city, block) && !TouchesWater(city, block) &&
           FatTerrain(city, block) != kRaisedGround;
}

// The sides on which a highway on the block meets another one, as bits.
int JoinedSides(City const& city, Tile block) {
    int joined = 0;
    for (int side = 0; side < 4; ++side) {
        Tile const neighbour = BlockBeside(block, side);
        HiwayPiece const piece = IsOnMap(neighbour) ? GetHiwayTile(city, neighbour) : kNoHiway;
        if (piece && HasArm(city, neighbour, piece, side) &&
            LevelOfHiway(city, neighbour, piece, Opposite(side)) == FatAltitude(city, block))
            joined |= 1 << side;
    }
    for (Tile const of : kBlockTiles) {
        if (city.Label(block + of) != kNeighbourLabel) continue;
        if (block.x < 2) joined |= 8;
        if (block.x > 125) joined |= 2;
        if (block.y < 2) joined |= 1;
        if (block.y > 125) joined |= 4;
    }
    return joined;
}

// The level piece that joins a block to its neighbours; nothing when it must stay as it is.
std::optional<HiwayPiece> ConnectHiway(City const& city, Tile block, std::optional<int> direction) {
    HiwayPiece const present = GetHiwayTile(city, block);
    int const ground = FatTerrain(city, block);
    if (ground == kBlockedGround || IsHighwaySlope(present) || present >= kBridgePiece) return std::nullopt;
    if (present && (CrossesSomething(city, block) || TouchesWater(city, block))) return std::nullopt;
    // What it crosses leaves no room for a curve.
    for (Tile const of : kBlockTiles) {
        if (!present && !IsBareLand(city.Code(block + of))) return StraightAlong(direction.value_or(0));
    }
    int const joined = JoinedSides(city, block);
    if (present == kAlongX || present == kAlongY) {
        if (joined == 1 || joined == 4) return kAlongY;
        if (joined == 2 || joined == 8) return kAlongX;
    }
    if (ground != kFlatGround) {
        // Only on flat ground there is room for a curve.
        return present ? std::nullopt : std::optional(StraightAlong(direction.value_or(joined & 10 ? 1 : 0)));
    }
    if (joined == 0) return StraightAlong(direction.value_or(0));
    constexpr HiwayPiece kPieces[16] = {kAlongY,         kAlongY,         kAlongX,         kCurveNorthEast,
                                        kAlongY,         kAlongY,         kCurveSouthEast, kJunction,
                                        kAlongX,         kCurveNorthWest, kAlongX,         kJunction,
                                        kCurveSouthWest, kJunction,       kJunction,       kJunction};
    return kPieces[joined];
}

void Reconnect(City& city, Tile block, std::optional<int> direction) {
    if (auto const piece = ConnectHiway(city, block, direction)) PutHiwayTile(city, block, *piece);
}

// Lays one block of a line that runs in a direction, or a single one, and joins it to its neighbours.
void AddHiwayHere(City& city, Tile block, int piece, std::optional<int> direction) {
    for (Tile const of : kBlockTiles) city.SetZone(block + of, kZoneNone);
    bool const climbs = IsHighwaySlope(piece);
    if (!climbs) {
        Reconnect(city, block, direction);
    } else if (GetHiwayTile(city, block) != piece) {
        PutHiwayTile(city, block, piece);
    }
    for (Tile const step : {Tile{-2, 0}, Tile{2, 0}, Tile{0, -2}, Tile{0, 2}}) {
        Tile const neighbour = block + step;
        if (IsOnMap(neighbour) && GetHiwayTile(city, neighbour)) Reconnect(city, neighbour, direction);
    }
    // On a hillside a line keeps to its direction, whatever lies beside it.
    bool const mayTurn = !direction || FatTerrain(city, block) == kFlatGround;
    if (!climbs && mayTurn) Reconnect(city, block, direction);
}

// Whether a highway goes on from a block to the one beside it.
bool GoesOn(City const& city, Tile block, int side) {
    auto const levelAt = [&](Tile at, int end) {
        HiwayPiece const piece = IsOnMap(at) ? GetHiwayTile(city, at) : kNoHiway;
        return piece && HasArm(city, at, piece, end) ? LevelOfHiway(city, at, piece, end) : std::nullopt;
    };
    auto const level = levelAt(block, side);
    return level && level == levelAt(BlockBeside(block, side), Opposite(side));
}

}  // namespace

bool AddHiway(City& city, Tile from, Tile to, BridgeBuilder& builder) {
    if (TouchesWater(city, BlockOf(from))) return AddHiwayBridge(city, from, std::nullopt, builder);
    TracedHiway const line = TraceHiway(city, from, to);
    if (line.blocks.empty()) return false;
    // A single block lies as its neighbours ask, unless it fits along x alone.
    bool const isFree = line.blocks.size() == 1 && line.blocks.front().piece != kAlongX;
    for (TracedBlock const& traced : line.blocks)
        AddHiwayHere(city, traced.block, traced.piece,
                     isFree ? std::nullopt : std::optional(traced.direction));
    Tile const last = line.blocks.back().block, beyond = BlockBeside(last, line.ahead);
    bool const hasArrived =
        LeadsTo(last, BlockOf(to), 2, [&](Tile block, int side) { return GoesOn(city, block, side); });
    if (TouchesWater(city, beyond))
        return AddHiwayBridge(city, beyond, line.ahead, builder,
                              hasArrived ? IfNone::kSilent : IfNone::kReport);
    Tile const wanted = BlockBeside(last, GetBestDir(last, BlockOf(to)));
    if (!hasArrived) builder.EngineerMessage(WhyLineEnds(city, last, wanted));
    return true;
}

bool AddOnramp(City& city, Tile tile) {
    if (!IsBareLand(city.Code(tile)) || city.Code(tile) == 5 || city.Terrain(tile) != 0) return false;
    int highways = 0, roads = 0;
    for (int direction = 0; direction < 4; ++direction) {
        Tile const neighbour = tile + kDirectionSteps[direction];
        if (!IsOnMap(neighbour)) continue;
        bool const isLevel = !IsStraightSlope(city.Terrain(neighbour)) &&
                             LevelAtSide(city, neighbour, Opposite(direction)) == city.Altitude(tile);
        if (!isLevel) continue;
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
