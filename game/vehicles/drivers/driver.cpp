/*
 * Gives drivers their shared defaults, which do nothing or report 0 without an owner or a vehicle.
 */
#include "game/vehicles/drivers/driver.h"

#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

void IDriver::Release() {
    // The factory deletes this object, so nothing may use it after the call.
    if (owner_) owner_->Destroy(this);
}

void IDriver::PlaceVehicle(Vector3 const& position) {
    if (vehicle_) vehicle_->SetPosition(position);
}

int IDriver::GetDamagePercent() const {
    return vehicle_ ? vehicle_->GetDamagePercent() : 0;
}

bool IDriver::PickTarget(Tile& target) {
    return Above().server->PickRandomTarget(target);
}

}  // namespace tarmavox
