#include "winkivra/engine/networks.h"

#include <algorithm>
#include <span>

namespace winkivra {
namespace {

using tarmavox::kTilePipe;
using tarmavox::kTileWater;
using tarmavox::kTileWire;

// The place of a piece in its network's row of codes, by the neighbours it is joined to: bit 1 toward lower
// y, 2 higher x, 4 higher y, 8 lower x.
constexpr int kPieceOfNeighbours[16] = {0, 0, 1, 6, 0, 0, 7, 11, 1, 9, 1, 10, 8, 13, 12, 14};

// Slopes have one piece each, which comes after the two straight ones.
constexpr int SlopePiece(int slope) {
    return slope + 1;
}

// The neighbours that count, and the edges of the map where a link to the next city lies.
template <typename Counts>
int JoinedNeighbours(City const& city, Tile tile, Counts counts) {
    int joined = 0;
    for (int direction = 0; direction < 4; ++direction) {
        Tile const neighbour = tile + kDirectionSteps[direction];
        bool const isJoined =
            IsOnMap(neighbour) ? counts(neighbour, direction) : city.Label(tile) == kNeighbourLabel;
        if (isJoined) joined |= 1 << direction;
    }
    return joined;
}

// Whether a line goes on from one tile to the next without a step. Buildings take their power at any height.
bool Meets(City const& city, Tile tile, int direction) {
    if (tarmavox::IsBuilding(city.Code(tile + kDirectionSteps[direction]))) return true;
    auto const level = LevelOfLine(city.Altitude(tile), city.Terrain(tile), direction);
    return level && level == LevelAtSide(city, tile + kDirectionSteps[direction], Opposite(direction));
}
bool MeetsUnderground(City const& city, Tile tile, int direction) {
    auto const levelOf = [&](Tile at, int side) {
        return LevelOfLine(city.Altitude(at), city.Terrain(at), side);
    };
    auto const level = levelOf(tile, direction);
    return level && level == levelOf(tile + kDirectionSteps[direction], Opposite(direction));
}

template <typename Counts>
int PieceAbove(City const& city, Tile tile, Counts counts) {
    int const terrain = city.Terrain(tile);
    if (IsStraightSlope(terrain)) return SlopePiece(terrain);
    return kPieceOfNeighbours[JoinedNeighbours(city, tile, [&](Tile neighbour, int direction) {
        return counts(neighbour) && Meets(city, tile, direction);
    })];
}
template <typename Counts>
int PieceUnder(City const& city, Tile tile, int pieceAlone, Counts counts) {
    int const slope = SlopeOf(city.Terrain(tile));
    if (IsStraightSlope(slope)) return SlopePiece(slope);
    int const joined = JoinedNeighbours(city, tile, [&](Tile neighbour, int direction) {
        return counts(city.Under(neighbour)) && MeetsUnderground(city, tile, direction);
    });
    return joined ? kPieceOfNeighbours[joined] : pieceAlone;
}

void PlacePiece(City& city, Tile tile, int code) {
    PlaceTile(city, tile, code);
    city.DirtyTile(tile);
}

void WithNeighbours(City& city, Tile tile, void (*connect)(City&, Tile)) {
    connect(city, tile);
    for (Tile const step : kDirectionSteps) {
        if (IsOnMap(tile + step)) connect(city, tile + step);
    }
}

// What becomes of a straight piece of another network that is crossed.
struct Crossing {
    int from, to;
};
constexpr Crossing kRoadCrossings[] = {{14, 68}, {15, 67}, {44, 70}, {45, 69}, {73, 75}, {74, 76}};
constexpr Crossing kRailCrossings[] = {{29, 69}, {30, 70}, {14, 72}, {15, 71}, {73, 77}, {74, 78}};
constexpr Crossing kWireCrossings[] = {{29, 67}, {30, 68}, {44, 71}, {45, 72}, {73, 79}, {74, 80}};

// False where the network can't lie.
bool PlaceOrCross(City& city, Tile tile, int firstCode, std::span<Crossing const> crossings) {
    int const code = AsCrossed(city.Code(tile));
    auto const crossing = std::ranges::find(crossings, code, &Crossing::from);
    if (!IsBareLand(code) && crossing == crossings.end()) return false;
    PlaceTile(city, tile, IsBareLand(code) ? firstCode : crossing->to);
    return true;
}

}  // namespace

void ConnectRoad(City& city, Tile tile) {
    if (!tarmavox::IsPlainStreet(city.Code(tile))) return;
    PlacePiece(city, tile, 29 + PieceAbove(city, tile, [&](Tile at) { return CarriesRoad(city.Code(at)); }));
}

// The piece of a rail beside a slope that climbs away from it. It has no sides.
std::optional<int> LeadIn(City const& city, Tile tile) {
    if (IsStraightSlope(city.Terrain(tile))) return std::nullopt;
    constexpr struct {
        int direction, slopeCode, code;
    } kLeadIns[] = {{3, 46, 59}, {1, 48, 61}, {0, 47, 60}, {2, 49, 62}};
    auto const isJoined = [&](int direction) {
        Tile const neighbour = tile + kDirectionSteps[direction];
        return IsOnMap(neighbour) && CarriesRail(city.Code(neighbour)) && Meets(city, tile, direction);
    };
    for (auto const& leadIn : kLeadIns) {
        Tile const neighbour = tile + kDirectionSteps[leadIn.direction];
        if (!isJoined(leadIn.direction) || city.Code(neighbour) != leadIn.slopeCode) continue;
        if (!isJoined((leadIn.direction + 1) & 3) && !isJoined((leadIn.direction + 3) & 3))
            return leadIn.code;
    }
    return std::nullopt;
}

void ConnectRail(City& city, Tile tile) {
    int const code = city.Code(tile);
    if (!IsBetween(code, 44, 62)) return;
    auto const leadIn = LeadIn(city, tile);
    PlacePiece(city, tile, leadIn ? *leadIn : 44 + PieceAbove(city, tile, [&](Tile at) {
                                                  return CarriesRail(city.Code(at));
                                              }));
    if (leadIn.has_value() == IsBetween(code, 59, 62)) return;
    for (Tile const step : kDirectionSteps) {
        if (IsOnMap(tile + step)) ConnectRail(city, tile + step);
    }
}

void ConnectWire(City& city, Tile tile) {
    if (!tarmavox::IsPowerLine(city.Code(tile))) return;
    PlacePiece(city, tile, 14 + PieceAbove(city, tile, [&](Tile at) { return city.Has(at, kTileWire); }));
}

void ConnectPipe(City& city, Tile tile) {
    if (!IsBetween(city.Under(tile), 16, 30)) return;
    constexpr int kToAllSides = 14;
    PlaceUnder(city, tile, 16 + PieceUnder(city, tile, kToAllSides, IsPipe));
}

void ConnectSubway(City& city, Tile tile) {
    if (!IsBetween(city.Under(tile), 1, 15)) return;
    PlaceUnder(city, tile, 1 + PieceUnder(city, tile, 0, IsSubway));
}

void AddRoadsHere(City& city, Tile tile) {
    if (!PlaceOrCross(city, tile, 29, kRoadCrossings)) return;
    city.SetZone(tile, kZoneNone);
    WithNeighbours(city, tile, ConnectRoad);
}

void AddRailsHere(City& city, Tile tile) {
    if (!PlaceOrCross(city, tile, 44, kRailCrossings)) return;
    city.SetZone(tile, kZoneNone);
    WithNeighbours(city, tile, ConnectRail);
}

void AddWiresHere(City& city, Tile tile) {
    if (city.Has(tile, kTileWire) || !PlaceOrCross(city, tile, 14, kWireCrossings)) return;
    city.Set(tile, kTileWire);
    WithNeighbours(city, tile, ConnectWire);
}

void AddPipesHere(City& city, Tile tile) {
    int const under = city.Under(tile);
    if (under > 2) return;
    constexpr int kPipeOver[3] = {16, 31, 32};  // nothing, and a straight subway along y or x
    PlaceUnder(city, tile, kPipeOver[under]);
    city.Set(tile, kTilePipe);
    WithNeighbours(city, tile, ConnectPipe);
}

void AddSubwayHere(City& city, Tile tile) {
    int const under = city.Under(tile);
    if (under != 0 && under != 16 && under != 17) return;
    PlaceUnder(city, tile, under == 0 ? 1 : under == 16 ? 32 : 31);
    WithNeighbours(city, tile, ConnectSubway);
}

void AddHere(City& city, Network network, Tile tile) {
    constexpr void (*kTools[])(City&, Tile) = {AddRoadsHere, AddRailsHere, AddWiresHere, AddSubwayHere,
                                               AddPipesHere};
    kTools[static_cast<int>(network)](city, tile);
}

void ReconnectAbove(City& city, Tile tile) {
    for (Tile const step : kDirectionSteps) {
        if (!IsOnMap(tile + step)) continue;
        ConnectRoad(city, tile + step);
        ConnectRail(city, tile + step);
        ConnectWire(city, tile + step);
    }
}

void ReconnectUnder(City& city, Tile tile) {
    for (Tile const step : kDirectionSteps) {
        if (!IsOnMap(tile + step)) continue;
        ConnectSubway(city, tile + step);
        ConnectPipe(city, tile + step);
    }
}

bool AddLine(City& city, Network network, Tile from, Tile to, BridgeBuilder& builder) {
    auto const isWater = [&](Tile tile) {
        return IsOnMap(tile) && city.Has(tile, kTileWater) && city.Terrain(tile) < 64;
    };
    if (!IsUnderground(network) && isWater(from))
        return AddBridge(city, network, from, std::nullopt, builder);

    TracedLine const line = TraceLine(city, network, from, to);
    if (line.tiles.empty()) return false;
    for (TracedTile const& traced : line.tiles) {
        TraceEdit(city, traced.tile, traced.terrain);
        AddHere(city, network, traced.tile);
    }
    Tile const last = line.tiles.back().tile, beyond = last + kDirectionSteps[line.ahead];
    if (!IsUnderground(network) && isWater(beyond))
        AddBridge(city, network, beyond, line.ahead, builder);
    else if (last != to)
        builder.EngineerMessage(WhyLineEnds(city, last, beyond, IsUnderground(network)));
    return true;
}

}  // namespace winkivra
