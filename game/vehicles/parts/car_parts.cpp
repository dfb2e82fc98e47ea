/*
 * Spreads damage over the zones of a car's parts and mends it. ZonedPart::TakeDamage asks
 * ComputeZoneShare how much of a hit falls on each zone, lets the zone absorb what it has room for
 * and leaves the rest in the record for whatever takes it next. damage_ is the running sum of the
 * zones, and SetZone keeps it so; AddDamage and Repair rely on that sum to end their loops.
 */
#include "game/vehicles/parts/car_parts.h"

#include <algorithm>
#include <numeric>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr int kZoneTenths = 600;

// What a hit leaves on the paint; oil leaves nothing.
int DecalKind(DamageCause cause) {
    switch (static_cast<int>(cause)) {
        case 1:
            return 1;
        case 3:
        case 4:
            return 2;
        case 6:
        case 7:
            return 0;
        default:
            return 3;
    }
}

}  // namespace

int ComputeZoneShare(int heading, DamageRecord const& record, int zone) {
    // A hit without a direction belongs to no zone, so ZonedPart::TakeDamage lets it through
    // whole.
    if (record.impact.x == 0 && record.impact.z == 0) return 0;
    int const from =
        FixedAtan2(Fixed::FromDouble(record.impact.x), Fixed::FromDouble(record.impact.z)).Floor();
    int const relative = ((from - heading) % 3600 + 3600) % 3600;
    int const sector = relative / kZoneTenths;
    int const offset = relative % kZoneTenths;
    // Within 5 degrees behind a border, the neighbour has its share.
    int const weight = std::min(offset, 50);
    int const neighbour = (sector + (offset > 0 ? 1 : kZoneCount - 1)) % kZoneCount;
    // Both shares round the same fraction, so they add up to the amount: of 100 at a weight of 20,
    // the sector takes 70 and its neighbour 30. At a weight of 50 the sector takes all.
    if (zone == sector) return record.amount + (weight - 50) * record.amount / 100;
    return zone == neighbour ? record.amount * (50 - weight) / 100 : 0;
}

int StatusColor(int damagePercent) {
    if (damagePercent <= 0) return 224;
    if (damagePercent >= 100) return 100;
    // From 1 to 99 percent the result falls from 229 to 225; 45 percent give 229 - 2 = 227.
    return 229 - damagePercent / 20;
}

ZonedPart::ZonedPart(IVehicle& owner, int wearDivisor) : wearDivisor_(wearDivisor), owner_(owner) {
    CWeaponTargetInterface::SetMaxDamage(0);
}

void ZonedPart::SetZone(int zone, int value) {
    damage_ += value - zoneDamage_[zone];
    zoneDamage_[zone] = value;
}

void ZonedPart::TakeDamage(DamageRecord& record) {
    int total = 0;
    for (int zone = 0; zone < kZoneCount && maxZoneDamage_ > 0; ++zone) {
        int const share = ComputeZoneShare(owner_.heading, record, zone);
        if (share <= 0) continue;
        // With a maximum of 20 and 15 damage, a share of 8 is absorbed up to 5, and 3 pass on.
        // With a wear divisor of 2, the zone wears by only 5 / 2 = 2.
        int const absorbed = std::clamp(maxZoneDamage_ - zoneDamage_[zone], 0, share);
        total += absorbed;
        SetZone(zone, zoneDamage_[zone] + absorbed / wearDivisor_);
        int const decal = DecalKind(record.cause);
        CCarModel* const model = owner_.GetModel();
        if (!decal || !model) continue;
        for (int i = 0; i < 10; ++i)
            model->ApplyDamage(absorbed * 100 / maxZoneDamage_, zone, total > 100 ? decal + 4 : decal);
    }
    // Only now, because ComputeZoneShare needs the full amount for each zone.
    record.amount -= total;
}

void ZonedPart::SetMaxDamage(int maximum) {
    maxZoneDamage_ = maximum;
    // A new maximum also mends the zones, so damage has to be set afterwards.
    zoneDamage_.fill(0);
    CWeaponTargetInterface::SetMaxDamage(kZoneCount * maximum);
}

void ZonedPart::SetDamage(int value) {
    for (int zone = 0; zone < kZoneCount; ++zone) SetZoneDamage(zone, value);
}

void ZonedPart::SetZoneDamage(int zone, int value) {
    SetZone(zone, std::clamp(value, 0, maxZoneDamage_));
}

int ZonedPart::AddDamage(int n) {
    // Hands out single points in turn, starting at a random zone and skipping full ones; what
    // finds no room is returned.
    for (int zone = GameRandom().Next() % kZoneCount; n > 0 && damage_ < maxDamage_;
         zone = (zone + 1) % kZoneCount) {
        if (zoneDamage_[zone] >= maxZoneDamage_) continue;
        SetZone(zone, zoneDamage_[zone] + 1);
        --n;
    }
    return n;
}

int ZonedPart::Repair(int n) {
    for (int zone = GameRandom().Next() % kZoneCount; n > 0 && damage_ > 0; zone = (zone + 1) % kZoneCount) {
        int const repaired = std::min(n, zoneDamage_[zone]);
        SetZone(zone, zoneDamage_[zone] - repaired);
        n -= repaired;
        if (owner_.GetModel()) owner_.GetModel()->ClearDamage();
    }
    return n;
}

int ZonedPart::DamageZone(int zone, int n) {
    // A part without a maximum stops nothing, and the division below needs one above 0.
    if (maxZoneDamage_ <= 0) return n;
    int const absorbed = std::clamp(maxZoneDamage_ - zoneDamage_[zone], 0, std::max(n, 0));
    SetZone(zone, zoneDamage_[zone] + absorbed / wearDivisor_);
    if (owner_.GetModel()) owner_.GetModel()->ApplyDamage(absorbed * 100 / maxZoneDamage_, zone, 1);
    return n - absorbed;
}

int ZonedPart::GetZonePercent(int zone) const {
    // Without a maximum, a zone counts as fully damaged.
    return maxZoneDamage_ == 0 ? 100 : zoneDamage_[zone] * 100 / maxZoneDamage_;
}

void CEngine::TakeDamage(DamageRecord& record) {
    record.amount = AddDamage(record.amount);
}

}  // namespace tarmavox
