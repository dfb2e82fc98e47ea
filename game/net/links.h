// The parts of the game server that the floors below know by interfaces of their own.
#pragma once

#include "game/vehicles/upper_floors.h"
#include "game/world/course_host.h"

namespace tarmavox {

// The course asks for its scenario and packages.
class CourseLink : public CourseHost {
public:
    bool IsSinglePlayer() const override;
    bool IsGuest() const override;
    void PostEvent(ServerEvent const& event) override;
    int GetPackageDensity() const override;
    int GetPackageInterval() const override;
    int GetCoursePackageDensity() const override;
    void SetPackMultiplier(double percent) override;
};

// Vehicles earn money and make the player's fame.
class CareerLink : public IVehicleCareer {
public:
    void CountFrag() override;
    void CountPickup() override;
    void AddCash(int amount) override;
    void PrepareScenarioCar() override;
    Tile StartTile() const override;
    // There is no garage yet to come out of again.
    bool MayEnterGarage() const override { return false; }
};

}  // namespace tarmavox
