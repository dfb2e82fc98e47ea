// Repairs, gas and ammunition for money. No service is done unless the money reaches.
#pragma once

#include <bitset>
#include <vector>

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

enum RepairRow { kTiresRow, kEngineRow, kFrameRow, kArmorRow, kRepairRows };
using RepairChoice = std::bitset<kRepairRows>;
inline constexpr RepairChoice kAllRepairs{0b1111};

// Whether there is something to pay for, and enough to pay with.
bool IsAffordable(int price);

int GetDamagePercent(CCarConfig const& car, RepairRow row);
int GetRepairPrice(CCarConfig const& car, RepairChoice choice);
bool RepairChecked(CCarConfig& car, RepairChoice choice);

int GetFillUpPrice(CCarConfig const& car);
bool CanPumpGas(CCarConfig const& car);
bool CanFillUp(CCarConfig const& car);
// Five gallons at most, of which only the whole ones are paid.
void PumpGas(CCarConfig& car);
void FillUp(CCarConfig& car);

// The ammunition of each kind of weapon, once.
std::vector<UniqueId> AmmoOfWeapons(CCarConfig const& car);
// Null when the car has no such entry.
CCarConfig::Ammo* FindAmmo(CCarConfig& car, UniqueId const& id);
// A step is a quarter of what the car can carry.
bool CanBuyAmmoStep(CCarConfig::Ammo const& ammo);
void BuyAmmoStep(CCarConfig::Ammo& ammo);
void SellAmmoStep(CCarConfig::Ammo& ammo);
void BuyRefill(CCarConfig& car, CCarConfig::Ammo const& ammo);
void BuyAllRefills(CCarConfig& car);

bool BuyFullService(CCarConfig& car);

}  // namespace tarmavox
