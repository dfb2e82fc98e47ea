// Another player's driver: his car moves here as his own program reports it.
#pragma once

#include <string>
#include <vector>

#include "game/events/player_limits.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/driver_events.h"

namespace tarmavox {

class CNetworkDriver : public IDriver {
public:
    DriverKind Kind() const override { return DriverKind::kNetwork; }
    // Out of play, and hidden, until the first position comes.
    void Start() override;
    void Drive() override;
    void OnVehicleDestroyed() override {}  // the car's own player decides

    // The controls take effect at once. Place and look do with the next step, so that the pictures between
    // two steps can move the car as they move all others. Its life begins and ends with a position, so that
    // all see it come and fall at the same place.
    void Follow(DriverStateEvent const& report);
    void Follow(VehiclePositionEvent const& report);
    void Follow(BodyReport const& report);
    void Follow(SkinReport const& report);
    CarLook const& Look() const { return look_; }

    char const* GetName() override { return name_.c_str(); }
    void SetName(char const* name) override { name_ = name; }
    bool CanBeHitBy(int attackerDriverId) const override { return attackerDriverId != driverId; }
    int GetDamagePercent() const override { return damagePercent_; }
    void SetDamagePercent(int percent) override { damagePercent_ = percent; }
    int GetAuxValue() const override { return auxValue_; }
    void SetAuxValue(int value) override { auxValue_ = value; }
    bool MayTake(GroundPoint const& whatLiesThere) override;
    bool MayDie() override;

private:
    void PutOnLook();
    bool MayLeaveWreck();
    void TakeState(VehicleState reported);
    void TakePosition(VehiclePositionEvent const& report);

    std::vector<VehiclePositionEvent> positions_;  // one for each of the next steps
    VehiclePositionEvent reported_;                // the last of all
    bool hasPosition_ = false;
    CarLook look_;
    bool lookChanged_ = false;
    std::string name_ = "Network Player";
    int damagePercent_ = 0;
    int auxValue_ = 0;
    std::optional<int> lifeThatEnded_, wreckedLife_;
    std::optional<GroundPoint> taken_;
    PlayerLimits::Account deaths_, takings_, wrecks_;
};

}  // namespace tarmavox
