// The pictures of the garage, its shop, the car lot and the car factory.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content {

std::vector<Maker> GarageMakers();
std::vector<Maker> ShopMakers();
std::vector<Maker> CarLotMakers();
std::vector<Maker> FactoryMakers();
// Each frame from above, with the places for its parts.
std::vector<Maker> CarPlanMakers();
// The check-up, the city import and the aliens.
std::vector<Maker> ExtraScreenMakers();

}  // namespace content
