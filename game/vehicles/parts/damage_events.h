// The records that tell all players of a hit, a repair and a destroyed car.
#pragma once

#include <optional>

#include "game/events/server_event.h"
#include "game/vehicles/parts/damage.h"

namespace tarmavox {

struct VehicleHit {
    DamageRecord damage;
    int lifeclock = 0;  // of the victim: a hit on an earlier life doesn't count

    // It does no damage, but all players clean the car's paint.
    static VehicleHit Repair(int driverId, int pointsLeft);
    bool IsRepair() const { return damage.amount <= 0; }

    ServerEvent ToEvent() const;
    // Numbers are cut to what can be.
    static VehicleHit From(ServerEvent const& event);
};

// For whichever car it names.
void ReceiveVehicleHit(ServerEvent const& event);

enum class KillKind : int { kByOther = 0, kOwnHit = 1, kSelfDestruction = 2 };

struct KillReport {
    KillKind kind;
    int victimId;
    int killerId;  // 0 unless it was another

    ServerEvent ToEvent() const;
    // Nothing for a kind that there isn't.
    static std::optional<KillReport> From(ServerEvent const& event);
};

void PostKillEvent(KillKind kind, int victimId, int killerId);

}  // namespace tarmavox
