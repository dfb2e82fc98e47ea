// The weapons as vehicles and their computer drivers know them.
#pragma once

#include "game/vehicles/upper_floors.h"

namespace tarmavox {

IVehicleWeaponHost& WeaponLink();
// Once per step of the world, before the vehicles drive. Single player only.
void StepComputerWeapons();

}  // namespace tarmavox
