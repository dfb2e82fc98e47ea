// What garages and dealers do with the player's cars: fit, sell, repair, refuel, and what it costs.
#pragma once

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// --- Items ---
bool HasItem(CCarConfig const& car, UniqueId const& id);
// False when the car has no place for it or has it already. The amount is that of ammunition.
bool AddItem(CCarConfig& car, UniqueId const& id, int amount = 0);
// Ammunition that a weapon leaves behind is sold.
void RemoveItem(CCarConfig& car, UniqueId const& id, int amount = 0);
// A body can be chosen only while a car is being created.
bool SetFrame(CCarConfig& car, UniqueId const& id);
int GetWeaponCapacity(CCarConfig const& car);
// Armour takes one as well.
int GetModSlotsUsed(CCarConfig const& car);

// --- Damage. Less than one percent is repaired for nothing. ---
int GetDamagePercent(CCarConfig::Part const& part);
int GetDamagePercent(CCarConfig::ZonedPart const& part);
int GetRepairPrice(CCarConfig::Part const& part);
int GetRepairPrice(CCarConfig::ZonedPart const& part);
inline void Repair(CCarConfig::Part& part) {
    part.damage = 0;
}
inline void Repair(CCarConfig::ZonedPart& part) {
    part.damage = {};
}

// --- Gas, in tenths of a gallon ---
inline constexpr int kGallonPrice = 2;
void AddGas(CCarConfig& car, int amount);
inline void FillTank(CCarConfig& car) {
    car.gas = car.tankSize;
}

// --- Ammunition ---
void AddAmmo(CCarConfig::Ammo& ammo, int amount);
void RefillAmmoOf(CCarConfig& car, UniqueId const& id);
// Of all weapons that the game knows.
void RefillAmmo(CCarConfig& car);
bool NeedsAmmo(CCarConfig const& car);
int GetAmmoRefillPrice(CCarConfig::Ammo const& ammo);
// The refill of all weapons.
int GetAmmoRepairPrice(CCarConfig const& car);

// --- Everything at once ---
int GetServiceCost(CCarConfig const& car);
void ServiceAll(CCarConfig& car);

}  // namespace tarmavox
