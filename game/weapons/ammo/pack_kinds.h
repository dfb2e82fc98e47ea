// What packs there are: the weapons' ammunition, and three pick-ups that a car uses at once.
#pragma once

#include <string>
#include <vector>

#include "game/world/course/course_host.h"
#include "weapon_api/host.h"

namespace tarmavox {

class IVehicle;

enum class PackUse { kAmmunition, kArmor, kWrench, kGas };

struct PackSize {
    int amount;
    int countOnMap;  // at a multiplier of 1
    int modelType;
    int placed = 0;  // now, on this machine
};

struct AmmoTypeRecord {
    UniqueId id;
    std::string name;
    PackUse use;
    int maximum;  // of one mount's supply
    std::vector<PackSize> sizes;

    // Of a library's sizes the first five, as far as they hold anything.
    static AmmoTypeRecord From(AmmoTypeDesc const& type);

    // A car that needs nothing of it leaves the pack lying.
    bool IsNeededBy(IVehicle const& car) const;
    // With its sound and message: for the player's car.
    void GiveTo(IVehicle& car, int amount) const;
};

// Armour, wrench and gas, in this order.
std::vector<AmmoTypeRecord> BuiltInPickUps();

// The kind of a scenario's item pack. None for mines and smoke: no weapon takes them.
UniqueId KindOfItem(PackItem item);

}  // namespace tarmavox
