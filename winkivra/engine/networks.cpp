/*
 * Lays lines tile by tile and picks for each tile the piece that fits its neighbours. AddLine
 * traces a route, passes each tile to AddHere and ends with a bridge or a message. The Add
 * functions first change the tile, then run the matching Connect function on it and its four
 * neighbours. Connect turns the joined neighbours into four bits, and those into an offset from
 * the network's first code: 14 for wires, 29 for roads, 44 for rails, 1 for subways and 16 for
 * pipes. Joining depends on the level of the land at the shared side.
 */
#include "winkivra/engine/networks.h"

#include <algorithm>
#include <span>

#include "winkivra/engine/demolition.h"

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
    // Slopes 1 to 4 give pieces 2 to 5, so a road on slope 3 is 29 + 4 = 33. Other slopes would
    // run into the curves.
    return slope + 1;
}

// Whether a line goes on from one tile to the next without a step. Buildings take their power at any height.
bool Meets(City const& city, Tile tile, int direction) {
    Tile const next = tile + kDirectionSteps[direction];
    if (tarmavox::IsBuilding(city.Code(tile)) || tarmavox::IsBuilding(city.Code(next))) return true;
    auto const level = LevelOfLine(city.Altitude(tile), city.Terrain(tile), direction);
    // At the sides of a slope there is no level, and two missing levels would compare equal, hence
    // the first test. The tile itself is judged by its land alone because its piece may be about
    // to change; the neighbour is judged by the piece it has.
    return level && level == LevelAtSide(city, next, Opposite(direction));
}
bool MeetsUnderground(City const& city, Tile tile, int direction) {
    auto const levelOf = [&](Tile at, int side) {
        return LevelOfLine(city.Altitude(at), city.Terrain(at), side);
    };
    auto const level = levelOf(tile, direction);
    // Only the land counts here, since what stands on the surface doesn't close a side below it.
    return level && level == levelOf(tile + kDirectionSteps[direction], Opposite(direction));
}

bool Carries(City const& city, Network network, Tile tile) {
    switch (network) {
        case Network::kRoad:
            return CarriesRoad(city.Code(tile));
        case Network::kRail:
            return CarriesRail(city.Code(tile));
        case Network::kWire:
            // Wires go by the flag and not by the code, so a tile whose code is no power line can
            // carry them too.
            return city.Has(tile, kTileWire);
        case Network::kSubway:
            return IsSubway(city.Under(tile));
        default:
            return IsPipe(city.Under(tile));
    }
}

// Whether a line on a tile is joined to the neighbour in a direction.
bool IsJoined(City const& city, Network network, Tile tile, int direction) {
    Tile const next = tile + kDirectionSteps[direction];
    // Only the neighbour is asked whether it carries the network. The map test comes first because
    // the neighbour's data is read next.
    if (!IsOnMap(next) || !Carries(city, network, next)) return false;
    return IsUnderground(network) ? MeetsUnderground(city, tile, direction) : Meets(city, tile, direction);
}

// As bits. At the edge of the map a link to the next city may lie.
int JoinedNeighbours(City const& city, Network network, Tile tile) {
    int joined = 0;
    for (int direction = 0; direction < 4; ++direction) {
        bool const isLink =
            !IsOnMap(tile + kDirectionSteps[direction]) && city.Label(tile) == kNeighbourLabel;
        // Neighbours at higher x and higher y give 2 + 4 = 6, which is piece 7, so a road there
        // becomes 36.
        if (isLink || IsJoined(city, network, tile, direction)) joined |= 1 << direction;
    }
    return joined;
}

int PieceAbove(City const& city, Network network, Tile tile) {
    int const terrain = city.Terrain(tile);
    // The slope alone decides the piece, even if nothing is joined at its ends.
    if (IsStraightSlope(terrain)) return SlopePiece(terrain);
    return kPieceOfNeighbours[JoinedNeighbours(city, network, tile)];
}
int PieceUnder(City const& city, Network network, Tile tile, int pieceAlone) {
    int const slope = SlopeOf(city.Terrain(tile));
    // SlopeOf drops the higher bits, so terrain 18 counts as slope 2 below ground and gives piece
    // 3.
    if (IsStraightSlope(slope)) return SlopePiece(slope);
    int const joined = JoinedNeighbours(city, network, tile);
    return joined ? kPieceOfNeighbours[joined] : pieceAlone;
}

// Whether one gets from a tile to its neighbour on a bridge, which is entered at its ends alone.
bool IsSpanned(City const& city, Tile tile, int direction) {
    Tile const next = tile + kDirectionSteps[direction];
    auto const isDeck = [&](Tile at) {
        return tarmavox::IsBridge(city.Code(at)) &&
               city.Has(at, tarmavox::kTileTurned) == IsAlongX(direction);
    };
    // One deck is enough, so stepping on at either end counts. A deck lying across the direction
    // doesn't.
    return IsOnMap(next) && (isDeck(tile) || isDeck(next));
}

// Whether a line has got to what stands on a tile: it leads there, or ends at the building's wall.
bool HasArrived(City const& city, Network network, Tile last, int ahead, Tile to) {
    bool const leadsThere = LeadsTo(last, to, 1, [&](Tile tile, int direction) {
        return IsJoined(city, network, tile, direction) ||
               (!IsUnderground(network) && IsSpanned(city, tile, direction));
    });
    Tile const beyond = last + kDirectionSteps[ahead];
    // Returning leadsThere covers both outcomes: true if the line is joined, false if there is no
    // wall to end at.
    if (leadsThere || !IsOnMap(beyond) || !tarmavox::IsBuilding(city.Code(to))) return leadsThere;
    // A large building covers several tiles, so the tile ahead may differ from the target and
    // still belong to it. Equal corners prove that.
    return FindCorner(city, beyond, city.Code(beyond)).anchor == FindCorner(city, to, city.Code(to)).anchor;
}

void PlacePiece(City& city, Tile tile, int code) {
    PlaceTile(city, tile, code);
    city.DirtyTile(tile);
}

void WithNeighbours(City& city, Tile tile, void (*connect)(City&, Tile)) {
    // The tile must already hold its new line when this is called, or the neighbours would find
    // nothing to join.
    connect(city, tile);
    for (Tile const step : kDirectionSteps) {
        if (IsOnMap(tile + step)) connect(city, tile + step);
    }
}

// What becomes of a straight piece of another network that is crossed.
struct Crossing {
    int from, to;
};
// Straight pieces are listed for both axes, 14 along y and 15 along x. Slopes, curves and the
// network's own pieces have no entry, so PlaceOrCross refuses them.
constexpr Crossing kRoadCrossings[] = {{14, 68}, {15, 67}, {44, 70}, {45, 69}, {73, 75}, {74, 76}};
constexpr Crossing kRailCrossings[] = {{29, 69}, {30, 70}, {14, 72}, {15, 71}, {73, 77}, {74, 78}};
constexpr Crossing kWireCrossings[] = {{29, 67}, {30, 68}, {44, 71}, {45, 72}, {73, 79}, {74, 80}};

// False where the network can't lie.
bool PlaceOrCross(City& city, Tile tile, int firstCode, std::span<Crossing const> crossings) {
    int const code = AsCrossed(city.Code(tile));
    auto const crossing = std::ranges::find(crossings, code, &Crossing::from);
    if (!IsBareLand(code) && crossing == crossings.end()) return false;
    // On bare land the search found nothing, so crossing may be read only in the other case. A
    // road over rail 59 looks up 45 and places 69.
    PlaceTile(city, tile, IsBareLand(code) ? firstCode : crossing->to);
    return true;
}

}  // namespace

void ConnectRoad(City& city, Tile tile) {
    if (!tarmavox::IsPlainStreet(city.Code(tile))) return;
    PlacePiece(city, tile, 29 + PieceAbove(city, Network::kRoad, tile));
}

// The piece of a rail beside a slope that climbs away from it. It has no sides.
std::optional<int> LeadIn(City const& city, Tile tile) {
    if (IsStraightSlope(city.Terrain(tile))) return std::nullopt;
    constexpr struct {
        int direction, slopeCode, code;
    } kLeadIns[] = {{3, 46, 59}, {1, 48, 61}, {0, 47, 60}, {2, 49, 62}};
    auto const isJoined = [&](int direction) { return IsJoined(city, Network::kRail, tile, direction); };
    for (auto const& leadIn : kLeadIns) {
        Tile const neighbour = tile + kDirectionSteps[leadIn.direction];
        if (!isJoined(leadIn.direction) || city.Code(neighbour) != leadIn.slopeCode) continue;
        // With a rail joined at either side the tile needs a curve or junction, which the lead-in
        // can't show. For slope 46 at lower x, directions 0 and 2 must be free to get 59.
        if (!isJoined((leadIn.direction + 1) & 3) && !isJoined((leadIn.direction + 3) & 3))
            return leadIn.code;
    }
    return std::nullopt;
}

void ConnectRail(City& city, Tile tile) {
    int const code = city.Code(tile);
    if (!IsBetween(code, 44, 62)) return;
    auto const leadIn = LeadIn(city, tile);
    PlacePiece(city, tile, leadIn ? *leadIn : 44 + PieceAbove(city, Network::kRail, tile));
    // A lead-in closes its sides, so changing to or from one alters what the neighbours are joined
    // to, and they must choose again. Without such a change the spreading stops here.
    if (leadIn.has_value() == IsBetween(code, 59, 62)) return;
    for (Tile const step : kDirectionSteps) {
        if (IsOnMap(tile + step)) ConnectRail(city, tile + step);
    }
}

void ConnectWire(City& city, Tile tile) {
    if (!tarmavox::IsPowerLine(city.Code(tile))) return;
    PlacePiece(city, tile, 14 + PieceAbove(city, Network::kWire, tile));
}

void ConnectPipe(City& city, Tile tile) {
    // Codes 31 and 32, where a pipe and a subway cross, stay as they are.
    if (!IsBetween(city.Under(tile), 16, 30)) return;
    constexpr int kToAllSides = 14;
    // A pipe with no neighbours becomes 16 + 14 = 30, whereas a lone subway gets its first
    // straight piece.
    PlaceUnder(city, tile, 16 + PieceUnder(city, Network::kPipe, tile, kToAllSides));
}

void ConnectSubway(City& city, Tile tile) {
    if (!IsBetween(city.Under(tile), 1, 15)) return;
    PlaceUnder(city, tile, 1 + PieceUnder(city, Network::kSubway, tile, 0));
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
    // Has to be set before connecting, because Carries looks for this flag.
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
    // The crossing keeps the pipe's axis: under pipe 16, along y, the subway runs along x and
    // gives 32, the same code that AddPipesHere uses for that pair.
    PlaceUnder(city, tile, under == 0 ? 1 : under == 16 ? 32 : 31);
    WithNeighbours(city, tile, ConnectSubway);
}

void AddHere(City& city, Network network, Tile tile) {
    // Indexed by the value of Network, so the order here must follow that enum.
    constexpr void (*kTools[])(City&, Tile) = {AddRoadsHere, AddRailsHere, AddWiresHere, AddSubwayHere,
                                               AddPipesHere};
    kTools[static_cast<int>(network)](city, tile);
}

void ReconnectAbove(City& city, Tile tile) {
    for (Tile const step : kDirectionSteps) {
        // The cleared tile itself is left alone. Each Connect call returns at once unless the
        // neighbour holds a piece of its own kind.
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
        // Comes before AddHere, since the choice of piece depends on the tile's terrain and
        // altitude.
        TraceEdit(city, traced.tile, traced.terrain);
        AddHere(city, network, traced.tile);
    }
    Tile const last = line.tiles.back().tile, beyond = last + kDirectionSteps[line.ahead];
    bool const hasArrived = HasArrived(city, network, last, line.ahead, to);
    if (!IsUnderground(network) && isWater(beyond)) {
        // The bridge's result isn't used: tiles were laid before it, so AddLine returns true
        // either way. If the line has already arrived, a missing bridge is no cause for a message.
        AddBridge(city, network, beyond, line.ahead, builder, hasArrived ? IfNone::kSilent : IfNone::kReport);
    } else if (!hasArrived) {
        Tile const wanted = last + kDirectionSteps[GetBestDir(last, to)];
        builder.EngineerMessage(WhyLineEnds(city, last, wanted, IsUnderground(network)));
    }
    return true;
}

}  // namespace winkivra
