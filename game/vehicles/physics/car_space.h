// The air that a car can be in.
#pragma once

#include "game/world/land/solid.h"

namespace tarmavox {

// What a car climbs at once.
inline constexpr Fixed kKerb = 3_fx;
// How fast it can be pushed, in feet per second.
inline constexpr Fixed kKnockbackLimit = 50_fx;

// What lies under and over a point, as the city has it; but a garage is open to cars.
OpenSpace SpaceForCar(Vector3 const& point);

// Whether one of the city's own vehicles is at a point. Nothing passes below it.
bool HasRoadVehicle(Vector3 const& point);

}  // namespace tarmavox
