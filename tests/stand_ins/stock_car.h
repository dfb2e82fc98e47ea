// A car as it leaves the factory, ready to drive.
#pragma once

#include "game/vehicles/car/car.h"
#include "game/vehicles/parts/car_tables.h"

namespace tarmavox {

inline void FitOut(CCar& car, int body) {
    car.EquipStockParts(body);
    car.SetBodyType(body);
    car.SetEngineType(BodyTypes()[body].defaultEngine);
    car.SetTireType(BodyTypes()[body].defaultTires);
    car.fuel = car.tankSize;
}

}  // namespace tarmavox
