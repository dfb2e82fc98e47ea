// The ambulance: it drives to its target, waits there, and hurries home with its lights on.
#pragma once

#include "game/citylife/emergencies/emergency_vehicle.h"

namespace tarmavox {

class AmbulanceClass : public EmergencyVehicleClass {
public:
    explicit AmbulanceClass(int index) : EmergencyVehicleClass(index, Service::kMedical) {}

    void Drive() override;
};

}  // namespace tarmavox
