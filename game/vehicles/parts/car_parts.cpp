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
    if (record.impact.x == 0 && record.impact.z == 0) return 0;
    int const from =
        FixedAtan2(Fixed::FromDouble(record.impact.x), Fixed::FromDouble(record.impact.z)).Floor();
    int const relative = ((from - heading) % 3600 + 3600) % 3600;
    int const sector = relative / kZoneTenths;
    int const offset = relative % kZoneTenths;
    // Within 5 degrees behind a border, the neighbour has its share.
    int const weight = std::min(offset, 50);
    int const neighbour = (sector + (offset > 0 ? 1 : kZoneCount - 1)) % kZoneCount;
    if (zone == sector) return record.amount + (weight - 50) * record.amount / 100;
    return zone == neighbour ? record.amount * (50 - weight) / 100 : 0;
}

int StatusColor(int damagePercent) {
    if (damagePercent <= 0) return 224;
    if (damagePercent >= 100) return 100;
    return 229 - damagePercent / 20;
}

ZonedPart::ZonedPart(IVehicle& owner, int wearDivisor) : wearDivisor_(wearDivisor), owner_(owner) {
    CWeaponTargetInterface::SetHitPoints(0, 0);
}

void ZonedPart::SetZone(int zone, int value) {
    hitPoints_ += value - damage_[zone];
    damage_[zone] = value;
}

void ZonedPart::TakeDamage(DamageRecord& record) {
    int total = 0;
    for (int zone = 0; zone < kZoneCount && capacity_ > 0; ++zone) {
        int const share = ComputeZoneShare(owner_.heading, record, zone);
        if (share <= 0) continue;
        int const absorbed = std::clamp(capacity_ - damage_[zone], 0, share);
        total += absorbed;
        SetZone(zone, damage_[zone] + absorbed / wearDivisor_);
        int const decal = DecalKind(record.cause);
        CCarModel* const model = owner_.GetModel();
        if (!decal || !model) continue;
        for (int i = 0; i < 10; ++i)
            model->ApplyDamage(absorbed * 100 / capacity_, zone, total > 100 ? decal + 4 : decal);
    }
    record.amount -= total;
}

void ZonedPart::SetHitPoints(int current, int maximum) {
    capacity_ = maximum;
    damage_.fill(std::clamp(current, 0, std::max(maximum, 0)));
    CWeaponTargetInterface::SetHitPoints(kZoneCount * damage_[0], kZoneCount * maximum);
}

void ZonedPart::SetHitPointsClamped(int value) {
    for (int zone = 0; zone < kZoneCount; ++zone) SetZoneHitPoints(zone, value);
}

void ZonedPart::SetZoneHitPoints(int zone, int value) {
    SetZone(zone, std::clamp(value, 0, capacity_));
}

int ZonedPart::AddHitPoints(int n) {
    for (int zone = GameRandom().Next() % kZoneCount; n > 0 && hitPoints_ < maxHitPoints_;
         zone = (zone + 1) % kZoneCount) {
        if (damage_[zone] >= capacity_) continue;
        SetZone(zone, damage_[zone] + 1);
        --n;
    }
    return n;
}

int ZonedPart::SubtractHitPoints(int n) {
    for (int zone = GameRandom().Next() % kZoneCount; n > 0 && hitPoints_ > 0;
         zone = (zone + 1) % kZoneCount) {
        int const repaired = std::min(n, damage_[zone]);
        SetZone(zone, damage_[zone] - repaired);
        n -= repaired;
        if (owner_.GetModel()) owner_.GetModel()->ClearDamage();
    }
    return n;
}

int ZonedPart::DamageZone(int zone, int n) {
    if (capacity_ <= 0) return n;
    int const absorbed = std::clamp(capacity_ - damage_[zone], 0, std::max(n, 0));
    SetZone(zone, damage_[zone] + absorbed / wearDivisor_);
    if (owner_.GetModel()) owner_.GetModel()->ApplyDamage(absorbed * 100 / capacity_, zone, 1);
    return n - absorbed;
}

int ZonedPart::GetZonePercent(int zone) const {
    return capacity_ == 0 ? 100 : damage_[zone] * 100 / capacity_;
}

void CEngine::TakeDamage(DamageRecord& record) {
    record.amount = AddHitPoints(record.amount);
}

}  // namespace tarmavox
