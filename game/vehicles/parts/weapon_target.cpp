/*
 * Keeps a running count of damage, which a new maximum sets back to zero.
 */
#include "game/vehicles/parts/weapon_target.h"

#include <algorithm>

namespace tarmavox {

void CWeaponTargetInterface::SetMaxDamage(int maximum) {
    damage_ = 0;
    maxDamage_ = maximum;
}

void CWeaponTargetInterface::SetDamage(int value) {
    damage_ = std::min(std::max(value, 0), maxDamage_);
}

int CWeaponTargetInterface::AddDamage(int n) {
    // At 90 of 100, a hit of 30 adds 10 and returns 20.
    int const excess = std::max(damage_ + n - maxDamage_, 0);
    damage_ += n - excess;
    return excess;
}

int CWeaponTargetInterface::Repair(int n) {
    int const deficit = std::max(n - damage_, 0);
    damage_ -= n - deficit;
    return deficit;
}

int CWeaponTargetInterface::GetDamagePercent() const {
    // Multiplies first, as 50 / 100 in whole numbers would give 0.
    return maxDamage_ == 0 ? 0 : damage_ * 100 / maxDamage_;
}

}  // namespace tarmavox
