#include "game/vehicles/drivers/network_driver.h"

#include "game/vehicles/car/car_model.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void CNetworkDriver::Start() {
    IVehicle& vehicle = *GetVehicle();
    if (vehicle.GetModel()) vehicle.GetModel()->SetSkin("");
    vehicle.EquipStockParts(vehicle.bodyType);
    vehicle.state = VehicleState::kOutOfPlay;
}

void CNetworkDriver::Drive() {
    IVehicle& vehicle = *GetVehicle();
    bool const waits = vehicle.state == VehicleState::kOutOfPlay;
    if (vehicle.GetModel() && (waits || vehicle.IsAlive())) vehicle.GetModel()->SetBodyHidden(waits);
    if (!waits) vehicle.Update();
}

}  // namespace tarmavox
