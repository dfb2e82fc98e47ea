// The world repeats every 256 tiles: who leaves it on one side comes back on the other.
#pragma once

#include "game/base/vector.h"

namespace tarmavox {

// The same place in the copy of the world that has the city in its middle.
void WrapWorldPosition(Vector3& position);
// Brings the player's car there.
void SnapPlayerPosition();
inline void ResetPositionSnap() {
    SnapPlayerPosition();
}

}  // namespace tarmavox
