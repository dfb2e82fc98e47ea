// The police car: it stops criminals near it, and in a pursuit steers toward the one nearest the player.
#pragma once

#include "game/citylife/emergencies/emergency_vehicle.h"

namespace tarmavox {

class PoliceCarClass : public EmergencyVehicleClass {
public:
    explicit PoliceCarClass(int index) : EmergencyVehicleClass(index, Service::kPolice) {}

    void Drive() override;
    void Reset() override;

    AutomobileClass const* Pursued() const { return pursued_; }

private:
    TurnKind ChooseDirection() override;
    void WriteOwnFields(FieldWriter& fields) const override;
    void Resume() override;

    void KeepWatch();
    void Pursue();
    void CloseInOn(AutomobileClass& criminal);
    bool PickRoadNearPlayer();
    TurnKind TurnTowardTarget();

    AutomobileClass* pursued_ = nullptr;
    bool reroutes_ = false;  // at the junction that it reaches in this step
};

}  // namespace tarmavox
