// Fuel and repairs for the city's helicopters, as the check-up sells them.
#include <algorithm>

#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/world/city_services.h"

namespace tarmavox {

namespace {

constexpr int kHangarCode = 246, kHangarReach = 2;
constexpr Fixed kConditionPrice = 4_fx;
constexpr int kLeastFuel = 4;  // less than this is no fuel at all

// Goes by the tile of the current vehicle, whichever record a price is asked for.
int FarFromHangarFactor() {
    return IsTileTypeNear(CurrentVehicleRecord().tile, kHangarCode, kHangarReach) ? 1 : 3;
}

}  // namespace

int GetRefuelCost(VehicleRecord const& record) {
    int const missing = record.GetFuelCapacity() - record.fuel;
    // Rounds down before the factor is applied, so the price far from a hangar is exactly three
    // times the near one.
    return (Fixed::FromInt(missing) * record.Type().fuelPrice).Floor() * FarFromHangarFactor();
}

int GetRepairCost(VehicleRecord const& record) {
    // A vehicle at 60 of 100 lacks 40, which costs 160 dollars near a hangar and 480 far from one.
    return ((record.Type().maxCondition - record.condition) * kConditionPrice).Floor() *
           FarFromHangarFactor();
}

void VehicleRecord::AddFuel(int money) {
    // The money is divided in whole dollars first: 100 far from a hangar buys fuel for 33.
    int const bought = (Fixed::FromInt(money / FarFromHangarFactor()) / Type().fuelPrice).Floor();
    fuel = std::min(fuel + bought, GetFuelCapacity());
    if (fuel < kLeastFuel) fuel = 0;
}

void VehicleRecord::Repair(int money) {
    condition = Min(condition + Fixed::FromInt(money) / kConditionPrice, Type().maxCondition);
}

void AddSessionAmount(int money) {
    // One unit costs 50, so 120 dollars add two and the rest buys nothing.
    CurrentCampaign().player.supplies += money / CostOfUnits(1);
}

}  // namespace tarmavox
