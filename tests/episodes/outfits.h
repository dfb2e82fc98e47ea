// What each episode expects of the player's car, and the visit to the garage that buys it.
#pragma once

#include <vector>

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

enum class Gear {
    kGun,
    kLauncher,
    kOilSlick,
    kLightArmour,
    kHeavyArmour,
    kMiddleEngine,
    kLargestEngine,
    kSpikes,
    kRadar,
    kRadarDetector
};

// What is bought before an episode, on top of what was bought before the earlier ones. Episodes count from 0.
std::vector<Gear> const& PurchasesBefore(int channel, int episode);

// Fits them to the player's car, and gives their price.
int Fit(std::vector<Gear> const& purchases);
// Repairs it and fills it up, as far as the money goes. Gives what that has cost.
int Service(int dollars);

}  // namespace tarmavox
