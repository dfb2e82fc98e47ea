/*
 * Enters a car into the registry and its cell for as long as it lives, and tells the camera its
 * situation.
 */
#include "game/vehicles/car/car.h"

#include "game/vehicles/car/car_model.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/rules.h"

namespace tarmavox {

DrivingRules& Rules() {
    static DrivingRules rules;
    return rules;
}

CCar::CCar() {
    model_ = std::make_unique<CCarModel>();
    model_->SetOwner(this);
    CarRegistry::Insert(model_->Key(), *this);
    LinkToCell();
}

CCar::~CCar() {
    // Must happen while model_ still exists, as its key finds the registry entry.
    UnlinkFromCell();
    CarRegistry::Remove(model_->Key());
}

Matrix4 CCar::CameraOrientation() const {
    return model_->Orientation();
}

CameraVehicle::Situation CCar::CameraSituation() const {
    // Comes first, so a wreck in a tunnel counts as a wreck.
    if (!IsAlive()) return Situation::Wreck;
    return IsInTunnel(surface) ? Situation::Tunnel : Situation::Driving;
}

void CCar::ResetToStock() {
    EquipStockParts(1);
    wheels = {};
    hopper.Install({});
}

}  // namespace tarmavox
