#include "winkivra/engine/bridges.h"

#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

using tarmavox::kTileTurned;
using tarmavox::kTileWater;
using tarmavox::kTileWire;

unsigned KindsOf(Network network) {
    switch (network) {
        case Network::kRoad:
            return kRoadBridges;
        case Network::kRail:
            return 1 << kRailBridge;
        default:
            return 1 << kRaisedWires;
    }
}

unsigned KindsForLength(int length) {
    unsigned kinds = 1 << kRaisedWires | 1 << kRailBridge | 1 << kCauseway;
    if (IsBetween(length, 5, 11)) kinds |= 1 << kRaisingBridge;
    if (length >= 7) kinds |= 1 << kSuspension;
    return kinds;
}

// The code of the middle piece i of a bridge. Lengths count the ramps on both shores.
int MiddlePiece(BridgeKind kind, int i, int length, int direction) {
    switch (kind) {
        case kRaisedWires:
            return 92;
        case kRailBridge: {
            int const middle = length / 2;
            return IsBetween(i, middle - 2, middle + 2) && i != middle ? 91 : 90;
        }
        case kRaisingBridge: {  // a causeway to both towers, and the span between them
            int const first = (length + 1) / 4, last = length - first - 1;
            return i == first || i == last ? 86 : IsBetween(i, first, last) ? 88 : 87;
        }
        case kSuspension: {  // spans of five pieces, with causeways for what is left
            int const rest = (length - 2) % 5 + 2;
            if (i < rest / 2 || i >= length - (rest + 1) / 2) return 87;
            int const piece = (i - rest / 2) % 5;
            return direction == 0 || direction == 3 ? 81 + piece : 85 - piece;
        }
        default:
            return 87;
    }
}

// The level of the land that a ramp on a shore begins from.
int ShoreLevel(City const& city, Tile shore) {
    return city.Altitude(shore) + (city.Terrain(shore) < 48);
}

// The slope of a ramp that is entered from inland.
constexpr int RampFrom(int inland) {
    return inland ? inland : 4;
}

// Whether one gets from the land onto a ramp without a step.
bool TakesRamp(City const& city, Tile shore, int inland) {
    Tile const land = shore + kDirectionSteps[inland];
    int const level = ShoreLevel(city, shore);
    return IsOnMap(land) && !city.Has(land, kTileWater) &&
           LevelAtSide(city, land, Opposite(inland)) == level &&
           KeepsSlopesBeside(city, shore, level, RampFrom(inland));
}

// Raises a shore so that the network climbs to the bridge.
void BuildRamp(City& city, Network network, Tile tile, int slope) {
    if (city.Terrain(tile) < 48) city.SetAltitude(tile, city.Altitude(tile) + 1);
    city.SetTerrain(tile, slope);
    city.Clear(tile, kTileWater);
    AddHere(city, network, tile);
}

}  // namespace

BridgeReport WhyLineEnds(City const& city, Tile last, Tile ahead, bool underground) {
    if (!IsOnMap(ahead)) return kLineBlocked;
    int const code = city.Code(ahead);
    bool const isFree = underground ? city.Under(ahead) == 0 && !IsBetween(city.TunnelDepth(ahead), 1, 2)
                                    : IsBareLand(code) && !IsReserved(code);
    bool const isLevel = city.Terrain(ahead) == 0 && city.Altitude(ahead) == city.Altitude(last);
    return isFree && !isLevel ? kLineTooSteep : kLineBlocked;
}

std::optional<int> ChooseWayOut(City const& city, int allowed) {
    for (int const turn : {0, 2, 1, 3}) {
        int const direction = (city.Compass() + turn) & 3;
        if (allowed >> direction & 1) return direction;
    }
    return std::nullopt;
}

bool AddBridge(City& city, Network network, Tile shore, std::optional<int> direction, BridgeBuilder& builder,
               IfNone ifNone) {
    // The directions in which a bridge can leave, by the slope of the shore.
    constexpr int kWaysOut[16] = {0, 2, 4, 8, 1, 6, 12, 9, 3};
    int const allowed = kWaysOut[city.Terrain(shore) & 15];
    auto const refuse = [&](BridgeReport why) {
        if (ifNone == IfNone::kReport) builder.EngineerMessage(why);
        return false;
    };
    bool const isShore = IsBetween(city.Terrain(shore), 32, 63) && allowed;
    if (!isShore) return direction && refuse(kNeedsOppositeShore);
    if (!IsBareLand(city.Code(shore))) return refuse(kBlockedByCrossing);
    if (!direction) direction = ChooseWayOut(city, allowed);
    if (!direction) return false;
    Tile const step = kDirectionSteps[*direction];

    int length = 0;
    Tile end = shore;
    do {
        if (length > 0 && city.Code(end) != 0) return refuse(kBlockedByCrossing);
        end = end + step;
        if (!IsOnMap(end)) return refuse(kNeedsOppositeShore);
        ++length;
    } while (IsBetween(city.Terrain(end), 16, 63));
    if (length < 2) return refuse(kNeedsOppositeShore);
    Tile const otherShore{end.x - step.x, end.y - step.y};
    if (!TakesRamp(city, shore, Opposite(*direction))) return refuse(kShorelineTooSteep);
    if (!TakesRamp(city, otherShore, *direction) || ShoreLevel(city, otherShore) != ShoreLevel(city, shore))
        return refuse(kOppositeShoreTooSteep);

    auto const kind = builder.BridgeDialog(length, KindsForLength(length) & KindsOf(network));
    if (!kind) return false;
    BuildRamp(city, network, shore, RampFrom(Opposite(*direction)));
    Tile at = shore;
    for (int i = 1; i < length - 1; ++i) {
        at = at + step;
        if (*direction & 1) city.Set(at, kTileTurned);
        if (*kind == kRaisedWires) city.Set(at, kTileWire);
        PlaceTile(city, at, MiddlePiece(*kind, i, length, *direction));
        city.DirtyTile(at);
    }
    BuildRamp(city, network, at + step, RampFrom(*direction));
    return true;
}

}  // namespace winkivra
