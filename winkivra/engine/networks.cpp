#include "winkivra/engine/networks.h"

#include <algorithm>
#include <span>
#include <vector>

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
constexpr bool IsStraightSlope(int slope) {
    return IsBetween(slope, 1, 4);
}

// A slope has no sides to be joined at.
bool AllowsLink(int terrain, int direction) {
    if (terrain >= 48) return terrain < 68;
    int const slope = terrain & 15;
    return slope != 15 && (!IsStraightSlope(slope) || IsAlongX(slope) == IsAlongX(direction));
}

// The neighbours that count, and the edges of the map where a link to the next city lies.
template <typename Counts>
int JoinedNeighbours(City const& city, Tile tile, Counts counts) {
    int joined = 0;
    for (int direction = 0; direction < 4; ++direction) {
        Tile const neighbour = tile + kDirectionSteps[direction];
        bool const isJoined = IsOnMap(neighbour)
                                  ? counts(neighbour) && AllowsLink(city.Terrain(neighbour), direction)
                                  : city.Label(tile) == kNeighbourLabel;
        if (isJoined) joined |= 1 << direction;
    }
    return joined;
}

template <typename Counts>
void ConnectAbove(City& city, Tile tile, int firstCode, Counts counts) {
    int const terrain = city.Terrain(tile);
    int const piece = IsStraightSlope(terrain) ? SlopePiece(terrain)
                                               : kPieceOfNeighbours[JoinedNeighbours(city, tile, counts)];
    PlaceTile(city, tile, firstCode + piece);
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
    int const code = city.Code(tile);
    auto const crossing = std::ranges::find(crossings, code, &Crossing::from);
    if (code >= 14 && crossing == crossings.end()) return false;
    PlaceTile(city, tile, code < 14 ? firstCode : crossing->to);
    return true;
}

}  // namespace

void ConnectRoad(City& city, Tile tile) {
    if (!tarmavox::IsPlainStreet(city.Code(tile))) return;
    ConnectAbove(city, tile, 29, [&](Tile neighbour) { return CarriesRoad(city.Code(neighbour)); });
}

void ConnectRail(City& city, Tile tile) {
    if (!IsBetween(city.Code(tile), 44, 58)) return;
    // Beside a slope that climbs away from it the rail has a piece of its own.
    constexpr struct {
        Tile step;
        int slopeCode, code;
    } kLeadIns[] = {{{-1, 0}, 46, 59}, {{1, 0}, 48, 61}, {{0, -1}, 47, 60}, {{0, 1}, 49, 62}};
    for (auto const& leadIn : kLeadIns) {
        Tile const neighbour = tile + leadIn.step;
        if (!IsOnMap(neighbour) || city.Code(neighbour) != leadIn.slopeCode) continue;
        PlaceTile(city, tile, leadIn.code);
        return city.DirtyTile(tile);
    }
    ConnectAbove(city, tile, 44, [&](Tile neighbour) { return CarriesRail(city.Code(neighbour)); });
}

void ConnectWire(City& city, Tile tile) {
    if (!tarmavox::IsPowerLine(city.Code(tile))) return;
    ConnectAbove(city, tile, 14, [&](Tile neighbour) { return city.Has(neighbour, kTileWire); });
}

void ConnectPipe(City& city, Tile tile) {
    if (!IsBetween(city.Under(tile), 16, 30)) return;
    int const joined =
        JoinedNeighbours(city, tile, [&](Tile neighbour) { return IsPipe(city.Under(neighbour)); });
    int const slope = city.Terrain(tile) <= 48 ? city.Terrain(tile) & 15 : 0;
    PlaceUnder(city, tile,
               16 + (IsStraightSlope(slope) ? SlopePiece(slope) : kPieceOfNeighbours[joined ? joined : 15]));
}

void ConnectSubway(City& city, Tile tile) {
    if (!IsBetween(city.Under(tile), 1, 15)) return;
    int const joined =
        JoinedNeighbours(city, tile, [&](Tile neighbour) { return IsSubway(city.Under(neighbour)); });
    int const slope = city.Terrain(tile) <= 48 ? city.Terrain(tile) & 15 : 0;
    PlaceUnder(city, tile, 1 + (IsStraightSlope(slope) ? SlopePiece(slope) : kPieceOfNeighbours[joined]));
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

    auto trace = Trace::BeginTrace(city, network, from, to);
    if (!trace) return false;
    std::vector<Trace> way{*trace};
    while (trace->StepTrace(city)) way.push_back(*trace);
    for (Trace const& traced : way) {
        TraceEdit(city, traced.At(), traced.Direction());
        AddHere(city, network, traced.At());
    }
    Tile const beyond = trace->At() + kDirectionSteps[trace->Direction()];
    if (!IsUnderground(network) && isWater(beyond))
        AddBridge(city, network, beyond, trace->Direction(), builder);
    return true;
}

}  // namespace winkivra
