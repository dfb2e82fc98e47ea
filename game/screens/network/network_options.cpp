/*
 * Checks a host's options in a fixed order and returns the text number of the first failure, so
 * several wrong values are reported one at a time.
 */
#include "game/screens/network/network_options.h"

#include "texts/game/network.h"

namespace tarmavox {

std::optional<int> NetworkOptions::Complaint() const {
    // Both limits are allowed: 0 and 25 pass.
    if (packageDensity < 0 || packageDensity > 25) return text::kInvalidDensity;
    if (bounty < 0) return text::kInvalidBounty;
    if (players < 2 || players > 8) return text::kInvalidPlayerCount;
    if (startingMoney < 0) return text::kInvalidMoney;
    if (name.empty()) return text::kHostNameNeeded;
    return std::nullopt;
}

}  // namespace tarmavox
