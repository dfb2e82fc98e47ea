// The fire engine: at its target it sprays whatever burns around there.
#pragma once

#include "game/citylife/emergencies/emergency_vehicle.h"

namespace tarmavox {

struct FlameRecord;

class FireEngineClass : public EmergencyVehicleClass {
public:
    explicit FireEngineClass(int index) : EmergencyVehicleClass(index, Service::kFire) {}

    void Drive() override;
    void Reset() override;

private:
    void WriteOwnFields(FieldWriter& fields) const override;
    void Resume() override;

    // False when there is nothing left to spray.
    bool SprayStep();
    bool ChooseFireTarget();
    bool FindMissionPeople();
    void AimAtTarget();

    // At most one of them. Both live in pools that last as long as the vehicle.
    FlameRecord const* flame_ = nullptr;
    CellItem const* burning_ = nullptr;
    Vector3 aim_;
    Fixed distance_;
};

}  // namespace tarmavox
