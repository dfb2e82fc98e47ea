// Another player's driver: his car moves here as his own program reports it.
#pragma once

#include <string>

#include "game/vehicles/drivers/driver.h"

namespace tarmavox {

class CNetworkDriver : public IDriver {
public:
    DriverKind Kind() const override { return DriverKind::kNetwork; }
    // Out of play, and hidden, until the first position comes.
    void Start() override;
    void Drive() override;
    void OnVehicleDestroyed() override {}  // the car's own player decides

    char const* GetName() override { return name_.c_str(); }
    void SetName(char const* name) override { name_ = name; }
    bool CanBeHitBy(int attackerDriverId) const override { return attackerDriverId != driverId; }
    int GetDamagePercent() const override { return damagePercent_; }
    void SetDamagePercent(int percent) override { damagePercent_ = percent; }
    int GetAuxValue() const override { return auxValue_; }
    void SetAuxValue(int value) override { auxValue_ = value; }

private:
    std::string name_ = "Network Player";
    int damagePercent_ = 0;
    int auxValue_ = 0;
};

}  // namespace tarmavox
