// Whoever steers a vehicle: the player, another player far away, or the computer.
#pragma once

#include "game/base/vector.h"
#include "game/world/tiles.h"

namespace tarmavox {

class IVehicle;
class IDriver;
struct CoursePickup;
template <typename Made>
class IStandardFactory;

enum class DriverKind { kPlayer, kNetwork, kComputer };

class IDriver {
public:
    virtual ~IDriver() = default;
    IDriver(IDriver const&) = delete;
    IDriver& operator=(IDriver const&) = delete;

    virtual DriverKind Kind() const = 0;

    // --- Life. Start is called once the car is whole; OnVehicleDestroyed when it goes up in smoke. ---
    virtual void Start() {}
    // One step: reads the controls, then has the vehicle move.
    virtual void Drive() = 0;
    virtual void OnVehicleDestroyed() = 0;
    // The end of a computer driver's step.
    virtual void Revive() {}
    // Gives the driver back to the factory that made it, which deletes it.
    void Release();
    void SetOwner(IStandardFactory<IDriver>* factory) { owner_ = factory; }

    // --- The vehicle ---
    virtual void SetVehicle(IVehicle* vehicle) { vehicle_ = vehicle; }
    IVehicle* GetVehicle() const { return vehicle_; }
    // Without a vehicle, nothing happens. The model stays in its cell until the next step.
    virtual void PlaceVehicle(Vector3 const& position);

    // --- What others ask ---
    virtual char const* GetName() = 0;
    virtual void SetName(char const*) {}
    virtual bool CanBeHitBy(int /*attackerDriverId*/) const { return true; }
    virtual int GetDamagePercent() const;
    virtual void SetDamagePercent(int) {}
    virtual int GetAuxValue() const { return 0; }
    virtual void SetAuxValue(int) {}
    // What another player's program says of itself needn't be so: he takes only what he is near to, and a
    // life ends once.
    virtual bool MayTake(GroundPoint const& /*whatLiesThere*/) { return true; }
    virtual bool MayDie() { return true; }
    // What the scenario hears when this driver's car is destroyed.
    virtual int StrategyKind() const { return 0; }

    // --- Errands ---
    virtual void ForgetLastTile() {}
    virtual void AddPackage(CoursePickup const&) {}
    virtual bool HasFullLoad() const { return false; }
    virtual int GetPackageCount() const { return 0; }
    // Where to go next, and where to come back to life. False: no idea.
    virtual bool PickTarget(Tile& target);

    int driverId = 0;       // unique in the running game; names the driver in every event
    int steering = 0;       // tenths of a degree, negative to the left
    double throttle = 0;    // percent
    bool drifting = false;  // this step: the car moves where it steers but keeps facing where it faced
    int lifeclock = 0;      // counts the lives of the vehicle, so that others notice a respawn

protected:
    IDriver() = default;

private:
    IVehicle* vehicle_ = nullptr;
    IStandardFactory<IDriver>* owner_ = nullptr;
};

}  // namespace tarmavox
