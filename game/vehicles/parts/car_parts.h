// The four parts of a car that take damage.
#pragma once

#include <array>

#include "game/base/unique_id.h"
#include "game/vehicles/parts/weapon_target.h"

namespace tarmavox {

class IVehicle;

// Six sectors of 60 degrees around the car, the first starting straight ahead.
inline constexpr int kZoneCount = 6;

// A part whose damage lies where the hits came from. The plain damage is the sum over the zones.
class ZonedPart : public CWeaponTargetInterface {
public:
    ZonedPart(IVehicle& owner, int wearDivisor);

    void TakeDamage(DamageRecord& record) override;
    // The same for every zone.
    void SetMaxDamage(int maximum) override;
    void SetDamage(int value) override;
    // Without a direction: point by point around the car from a random zone on.
    int AddDamage(int n) override;
    int Repair(int n) override;

    void SetZoneDamage(int zone, int value);
    // Hits one zone with n points and returns those it had no room for.
    int DamageZone(int zone, int n);
    int GetZonePercent(int zone) const;
    int ZoneDamage(int zone) const { return zoneDamage_[zone]; }
    int MaxZoneDamage() const { return maxZoneDamage_; }

    UniqueId itemId;

protected:
    // A zone that absorbs n points of a hit wears by n / divisor.
    int wearDivisor_;

private:
    void SetZone(int zone, int value);

    IVehicle& owner_;
    int maxZoneDamage_ = 0;
    std::array<int, kZoneCount> zoneDamage_{};
};

class CArmor : public ZonedPart {
public:
    explicit CArmor(IVehicle& owner) : ZonedPart(owner, 3) {}
    void SetArmorValue(int value) { wearDivisor_ = value < 1 ? 1 : value; }
};

// The fitted body: what it can carry, and where.
class CFrame : public ZonedPart {
public:
    explicit CFrame(IVehicle& owner) : ZonedPart(owner, 2) {}

    std::array<int, 3> mounts{};  // places for weapons: in front, for missiles, at the rear
    int carryCapacity = 10;       // packages
};

class CEngine : public CWeaponTargetInterface {
public:
    CEngine() { SetMaxDamage(0); }
    void TakeDamage(DamageRecord& record) override;

    UniqueId itemId;
};

class CTires : public CWeaponTargetInterface {
public:
    CTires() { SetMaxDamage(0); }
    void TakeDamage(DamageRecord& record) override { AddDamage(record.amount); }
    bool AreFlat() const { return GetDamagePercent() == 100; }

    UniqueId itemId;
};

// The part of a hit that falls on a zone. A hit near the border of two zones is shared.
int ComputeZoneShare(int heading, DamageRecord const& record, int zone);

// The palette entry that shows a damage percentage on the dashboard.
int StatusColor(int damagePercent);

}  // namespace tarmavox
