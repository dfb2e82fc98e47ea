// Records of the weapons on a car and of their ammunition.
#pragma once

#include <memory>

#include "weapon_api/weapon.h"

namespace tarmavox {

// What a vehicle holds of one type of ammunition, or of battery charge.
struct AmmoSlot {
    int count = 0;
    int maximum = 0;
    int capacityPerMount = 0;
    UniqueId ammoTypeId;
};

struct WeaponContextDeleter {
    void operator()(IWeaponContext* context) const { context->Destroy(); }
};
using WeaponContextPtr = std::unique_ptr<IWeaponContext, WeaponContextDeleter>;

// One weapon on its mount.
struct MountedWeapon {
    WeaponContextPtr context;
    IWeaponSystem* system = nullptr;
    AmmoSlot* ammo = nullptr;
};

// All mounts that carry the same weapon: what the driver selects and fires.
struct WeaponEntry {
    WeaponContextPtr context;
    IWeaponSystem* system = nullptr;
    AmmoSlot* ammo = nullptr;
    int mountedCount = 0;
};

}  // namespace tarmavox
