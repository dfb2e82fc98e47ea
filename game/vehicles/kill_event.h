// Announcing a destroyed car to all players.
#pragma once

namespace tarmavox {

enum class KillKind : int { kByOther = 0, kOwnHit = 1, kSelfDestruction = 2 };

void PostKillEvent(KillKind kind, int victimId, int killerId);

}  // namespace tarmavox
