// Whatever weapons can damage: cars, their parts, buildings. 0 is intact, the maximum is destroyed.
#pragma once

#include "game/vehicles/parts/damage.h"

namespace tarmavox {

class IWeaponTargetInterface {
public:
    virtual ~IWeaponTargetInterface() = default;

    // Announces a hit to all players.
    virtual void ReportDamage(DamageRecord const& record) = 0;
    // Takes the hit. Lowers the record's amount by what was absorbed.
    virtual void TakeDamage(DamageRecord& record) = 0;
    // Makes it intact, to be destroyed by that much.
    virtual void SetMaxDamage(int maximum) = 0;
    // Kept between none and the maximum.
    virtual void SetDamage(int value) = 0;
    virtual int GetDamage() const = 0;
    virtual int GetMaxDamage() const = 0;
    // Both return the points for which there was no room.
    virtual int AddDamage(int n) = 0;
    virtual int Repair(int n) = 0;
    virtual int GetDamagePercent() const = 0;
};

// Plain bookkeeping.
class CWeaponTargetInterface : public IWeaponTargetInterface {
public:
    void ReportDamage(DamageRecord const&) override {}
    void TakeDamage(DamageRecord&) override {}
    void SetMaxDamage(int maximum) override;
    void SetDamage(int value) override;
    int GetDamage() const override { return damage_; }
    int GetMaxDamage() const override { return maxDamage_; }
    int AddDamage(int n) override;
    int Repair(int n) override;
    int GetDamagePercent() const override;

protected:
    int damage_ = 0;
    int maxDamage_ = 100;
};

}  // namespace tarmavox
