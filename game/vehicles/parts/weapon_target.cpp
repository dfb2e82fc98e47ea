#include "game/vehicles/parts/weapon_target.h"

#include <algorithm>

namespace tarmavox {

void CWeaponTargetInterface::SetHitPoints(int current, int maximum) {
    hitPoints_ = current;
    maxHitPoints_ = maximum;
}

void CWeaponTargetInterface::SetHitPointsClamped(int value) {
    hitPoints_ = std::min(std::max(value, 0), maxHitPoints_);
}

int CWeaponTargetInterface::AddHitPoints(int n) {
    int const excess = std::max(hitPoints_ + n - maxHitPoints_, 0);
    hitPoints_ += n - excess;
    return excess;
}

int CWeaponTargetInterface::SubtractHitPoints(int n) {
    int const deficit = std::max(n - hitPoints_, 0);
    hitPoints_ -= n - deficit;
    return deficit;
}

int CWeaponTargetInterface::GetHitPointPercent() const {
    return maxHitPoints_ == 0 ? 0 : hitPoints_ * 100 / maxHitPoints_;
}

}  // namespace tarmavox
