// Where the barrels sit when a car carries several weapons of one kind.
#pragma once

#include "weapon_api/real_vector.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

// From the middle of the car's front, in the world. Zero for a single mount, for more than ten, and for one
// that isn't there.
RealVector MountOffset(IWeaponTarmavoxInterface& host, IWeaponContext& context, int index, int count);

}  // namespace tarmavox
