// Bridges of seven kinds. They begin on a shore and end on the one across.
#pragma once

#include <optional>

#include "winkivra/engine/city.h"

namespace winkivra {

enum class Network;

enum BridgeKind {
    kRaisedWires,
    kRailBridge,
    kCauseway,
    kRaisingBridge,
    kSuspension,
    kHiwayBridge,
    kReinforced
};
inline constexpr unsigned kRoadBridges = 1 << kCauseway | 1 << kRaisingBridge | 1 << kSuspension;

// Why a bridge, an onramp or the like can't be built, by the texts of the engineers' reports.
enum BridgeReport {
    kShorelineNeedsClearing = 33034,
    kNeedsOppositeShore = 33035,
    kBlockedByCrossing = 33036,
    kOnrampNeedsCorner = 33037,
    kOppositeShoreTooSteep = 33038,
    kShorelineTooSteep = 33039,
    kCannotCrossOcean = 33040,
    kHiwayBlockedByCrossing = 33041,
    kTunnelNeedsSlopes = 33042,
    kSubRailNeedsLine = 33043,
    kLineBlocked = 33044,
    kLineTooSteep = 33045,
};

// Why a line ends before it has got there, by its last tile and the next one on the way.
BridgeReport WhyLineEnds(City const& city, Tile last, Tile ahead, bool underground = false);

// Who decides about bridges: the user, or whoever lays out a city.
class BridgeBuilder {
public:
    virtual ~BridgeBuilder() = default;
    // A kind whose bit is set, or nothing to give up. The length is in tiles, for highways in blocks.
    virtual std::optional<BridgeKind> BridgeDialog(int length, unsigned allowedKinds) = 0;
    virtual void EngineerMessage(BridgeReport) {}
};

// Whether the engineers say why no bridge can stand somewhere.
enum class IfNone { kReport, kSilent };

// Without a direction the bridge leaves the shore where it can. False when none was built.
bool AddBridge(City& city, Network network, Tile shore, std::optional<int> direction, BridgeBuilder& builder,
               IfNone ifNone = IfNone::kReport);
bool AddHiwayBridge(City& city, Tile shore, std::optional<int> direction, BridgeBuilder& builder,
                    IfNone ifNone = IfNone::kReport);

// Of the allowed directions (bits) the one that the user most likely means: away from the eye, toward it,
// then to the sides.
std::optional<int> ChooseWayOut(City const& city, int allowed);

}  // namespace winkivra
