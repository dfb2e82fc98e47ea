// One hit on a car, whatever caused it.
#pragma once

#include <cstdint>

#include "game/events/server_event.h"

namespace tarmavox {

// Which parts take a hit.
enum class DamageClass : std::uint32_t {
    kTires = 1,
    kPlain = 2,  // spread over armour, frame and engine without a direction
    kWeapon = static_cast<std::uint32_t>(EventKind::kVehicleHit),  // from a direction: shots and collisions
};

enum class DamageCause : std::int32_t {
    kNone = 0,
    kMachineGun = 1,
    kMissile = 2,  // and hard landings
    kComputerWeapon = 5,
    kOilSlick = 7,
    kCollision = 8,
};

// In place of a driver's id.
inline constexpr int kNoDriver = -1;
inline constexpr int kOwnDriver = -2;  // of the vehicle that reports the hit

inline constexpr int kHardestHit = 100'000;

struct DamageVector {
    double x = 0, y = 0, z = 0;

    bool IsZero() const { return x == 0 && y == 0 && z == 0; }
};

struct DamageRecord {
    DamageClass damageClass = DamageClass::kPlain;
    int amount = 0;  // parts take off what they absorb
    DamageCause cause = DamageCause::kNone;
    int victim = kOwnDriver;
    int attacker = kNoDriver;
    DamageVector impact;  // from the car toward what hit it
    DamageVector push;
};

}  // namespace tarmavox
