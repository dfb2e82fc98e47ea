// The other cars in the game, as the dashboard's instruments see them.
#pragma once

#include "game/vehicles/drivers/network_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

// Calls the function with everybody who has a car, but for the player: computer drivers, then other players.
template <class Visit>
void ForEachOtherDriver(Visit visit) {
    for (IDriver* const driver : VehicleRegistry())
        if (driver != PlayerDriver() && driver->GetVehicle()) visit(*driver);
}

}  // namespace tarmavox
