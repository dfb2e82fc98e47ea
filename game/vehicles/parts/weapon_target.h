// Whatever weapons can damage: cars, their parts, buildings.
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
    // Not clamped.
    virtual void SetHitPoints(int current, int maximum) = 0;
    virtual void SetHitPointsClamped(int value) = 0;
    virtual int GetHitPoints() const = 0;
    virtual int GetMaxHitPoints() const = 0;
    // Both return the points for which there was no room.
    virtual int AddHitPoints(int n) = 0;
    virtual int SubtractHitPoints(int n) = 0;
    virtual int GetHitPointPercent() const = 0;
};

// Plain bookkeeping. Car parts count damage in it: 0 is intact, the maximum is destroyed.
class CWeaponTargetInterface : public IWeaponTargetInterface {
public:
    void ReportDamage(DamageRecord const&) override {}
    void TakeDamage(DamageRecord&) override {}
    void SetHitPoints(int current, int maximum) override;
    void SetHitPointsClamped(int value) override;
    int GetHitPoints() const override { return hitPoints_; }
    int GetMaxHitPoints() const override { return maxHitPoints_; }
    int AddHitPoints(int n) override;
    int SubtractHitPoints(int n) override;
    int GetHitPointPercent() const override;

protected:
    int hitPoints_ = 0;
    int maxHitPoints_ = 100;
};

}  // namespace tarmavox
