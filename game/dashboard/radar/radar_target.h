// The one other car that the player's radar follows.
#pragma once

#include "game/dashboard/writing/outlined_text.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {

class RadarTarget : public IVehicleObserver {
public:
    RadarTarget() = default;
    ~RadarTarget() override { Select(nullptr); }
    RadarTarget(RadarTarget const&) = delete;
    RadarTarget& operator=(RadarTarget const&) = delete;

    IVehicle* Get() const { return vehicle_; }
    void SelectNearest();
    // The one after the present target; from the last one on to the first. False when there is no other.
    bool SelectNext();

    // A frame around the car, and its driver's name and damage, where the engine's camera sees it.
    void Draw(CBackBuffer& target);

private:
    void Select(IVehicle* vehicle);
    void OnVehicleReleased(IVehicle*) override { vehicle_ = nullptr; }

    IVehicle* vehicle_ = nullptr;
    OutlinedText label_;
};

}  // namespace tarmavox
