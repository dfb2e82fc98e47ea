// The city's own nine helicopters. One of them is the current one: people board it, and the check-up sells
// fuel and repairs for it.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>

#include "game/citylife/records/passenger_seats.h"
#include "game/citylife/records/vehicle_types.h"
#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

class KIFF;

struct VehicleRecord {
    static constexpr int kParts = 10;
    static constexpr int kBody = 1, kRope = 6, kCabin = 8;  // among the parts

    std::int32_t type = 0;
    Tile tile;
    std::int32_t fuel = 0;  // -1: a blast has destroyed the vehicle
    Fixed condition;
    Fixed speed;
    std::int32_t mode = 0;  // the traffic heeds it
    Fixed groundHeight;     // below the vehicle
    Fixed exitHeight;       // passengers leave from 5 above it
    std::int32_t counter = 0;
    std::optional<int> slungLoad;  // the number of the thing that hangs from the rope
    PassengerSeats seats;
    // What a saved game says of a flight that this game doesn't simulate.
    std::array<std::byte, 360> flight{};

    std::array<CellItem, kParts> parts;
    std::array<ObjectPtr, kParts> models;

    VehicleType const& Type() const { return GetVehicleType(type); }
    int GetFuelCapacity() const { return Type().fuelCapacity; }

    // Money buys a third as much fuel when the current vehicle is far from a hangar.
    void AddFuel(int money);
    void Repair(int money);
};

inline constexpr int kVehicleRecords = 9;
VehicleRecord& GetVehicleRecord(int number);  // 0 to 8
VehicleRecord& CurrentVehicleRecord();
void SelectVehicleRecord(int number);

// Once the models have been loaded, and before they are freed.
void SetUpVehicleRecords();
void FreeVehicleRecords();
// The body stands in the cell of the vehicle's tile, and its other parts behind it.
void PutIntoCity(VehicleRecord& record);
void TakeOutOfCity(VehicleRecord& record);
// Takes the vehicles out of a city that is about to go. They keep their fuel and condition.
void ClearVehicleRecordSlots();

// Restores the player's vehicles from a saved game. False when it doesn't hold all nine.
bool LoadVehicleRecords(KIFF const& saved);

// What the whole service costs, in dollars; three times as much far from a hangar.
int GetRefuelCost(VehicleRecord const& record);
int GetRepairCost(VehicleRecord const& record);
// The check-up's third service.
constexpr int GetServiceBaseCost() {
    return 10;
}
constexpr int CostOfUnits(int count) {
    return count * 50;
}
void AddSessionAmount(int money);

// Something has happened to a part of a vehicle. The kinds are those of all the city's effects.
void DamageVehicleRecordFuel(int effectKind, CellItem const& part);

}  // namespace tarmavox
