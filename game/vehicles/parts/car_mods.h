// The add-ons of a car: shields, radar, hopper, airfoil and radar detector.
#pragma once

#include "game/base/fixed.h"
#include "game/base/unique_id.h"

namespace tarmavox {

class IVehicle;
struct AmmoSlot;

// The catalogue's numbers.
enum class ModKind : int { kShields = 0, kRadar = 1, kHopper = 2, kAirFoil = 3, kRadarDetector = 4 };

// Built into every car; without effect until it is installed.
class ICarMod {
public:
    explicit ICarMod(IVehicle& owner) : owner_(owner) {}
    virtual ~ICarMod() = default;
    ICarMod(ICarMod const&) = delete;
    ICarMod& operator=(ICarMod const&) = delete;

    void Uninstall();
    virtual void Install(UniqueId const& itemId);
    // Once per step, in the player's car.
    virtual void Update() {}
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;

    // In another player's car: on or off as he reports it, without a sound and without using anything up.
    void Imitate(bool on) { active_ = on; }

    bool IsActive() const { return active_; }
    UniqueId const& ItemId() const { return itemId_; }

protected:
    IVehicle& owner_;
    UniqueId itemId_;
    AmmoSlot* charge_ = nullptr;  // what the mod runs on
    bool installed_ = false;
    bool active_ = false;
};

// Nothing wounds the car while they last; they drain a battery.
class CShields : public ICarMod {
public:
    using ICarMod::ICarMod;
    void Update() override;
    void Activate() override;
    void Deactivate() override;

private:
    Fixed drained_;  // seconds since the last charge was used
};

// Lifts the car on a cushion of air, over water too; it burns fuel.
class CAirFoil : public ICarMod {
public:
    using ICarMod::ICarMod;
    void Update() override;
    void Activate() override;
    void Deactivate() override;

private:
    Fixed burnt_;  // seconds since the last fuel was used
};

// Makes the car jump. Without it, the same key only turns the car back onto its wheels.
class CHopper : public ICarMod {
public:
    using ICarMod::ICarMod;
    void Install(UniqueId const& itemId) override;
    void Activate() override;
    void Deactivate() override {}
};

class CRadar : public ICarMod {
public:
    using ICarMod::ICarMod;
    void Activate() override { Switch(true); }
    void Deactivate() override { Switch(false); }

private:
    void Switch(bool on);
};

class CRadarDetector : public ICarMod {
public:
    using ICarMod::ICarMod;
    void Activate() override { Switch(true); }
    void Deactivate() override { Switch(false); }

private:
    void Switch(bool on);
};

}  // namespace tarmavox
