// The city's five road vehicles. None of them is in the world unless a saved game has put it there.
#pragma once

#include "game/citylife/traffic/automobile.h"
#include "game/world/cells.h"

namespace tarmavox {

class KIFF;

// Their indexes, and the order of their saved records.
enum RoadVehicleIndex { kTrafficCar, kPoliceCar, kFireEngine, kAmbulance, kCriminalCar, kRoadVehicles };

// Once the models have been loaded, and before they are freed.
void CreateRoadVehicles();
void ShutdownTraffic();
void ResetAllTraffic();
// False when the saved game doesn't hold all five records.
bool LoadAutomobiles(KIFF const& saved);

void UpdateTraffic();
void SetTrafficNightMode(bool night);
void BlastRoadVehicles();

// Null for another index, and for an item that is no road vehicle's.
AutomobileClass* GetTrafficVehicle(int index);
AutomobileClass* RoadVehicleOf(CellItem const& item);

AutomobileClass* FindRoadVehicleAt(Tile tile, auto fits) {
    for (CellItem const* item = CellAt(tile).movers; item; item = item->next) {
        if (AutomobileClass* const car = RoadVehicleOf(*item); car && fits(*car)) return car;
    }
    return nullptr;
}
AutomobileClass* FindRoadVehicleNear(Tile centre, int radius, auto fits) {
    for (Tile const tile : SpiralTileWalk(centre, radius)) {
        if (AutomobileClass* const car = FindRoadVehicleAt(tile, fits)) return car;
    }
    return nullptr;
}

// From the map window. The target is a vehicle's index, or the nearest one, which must then be of the model.
// True when a service vehicle has answered that it goes home.
inline constexpr int kNearestVehicle = 64000;
inline constexpr int kUndispatch = 1;
bool HandleTrafficCommand(int target, int command, int model);

}  // namespace tarmavox
