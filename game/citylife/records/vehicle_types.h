// The nine types of the city's own helicopters.
#pragma once

#include <array>
#include <cstdint>

#include "game/base/fixed.h"

namespace tarmavox {

struct VehicleType {
    char const* name;
    Fixed fuelPrice;  // dollars for one unit
    std::int32_t fuelCapacity = 1000;
    Fixed maxCondition = 100_fx;
    std::int32_t counterUnit = 2000;  // the dashboard shows eleven for each of these
    // Tweak files give them, by their place in the group; nothing reads them.
    std::array<Fixed, 9> flight{300_fx, 250_fx, 300_fx, 10_fx, 400_fx, 10_fx, 400_fx, 200_fx, 10_fx};
    Fixed strength = 200_fx;
    std::int32_t value = 50'000;
};

inline constexpr int kVehicleTypes = 9;
VehicleType const& GetVehicleType(int type);  // 0 to 8

// How much fuel a vehicle loses by an ordinary hit.
int FuelDamageUnit();

void RegisterVehicleTypeParms();

}  // namespace tarmavox
