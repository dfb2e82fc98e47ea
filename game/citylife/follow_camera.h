// What the player sees follows the game camera, once per step of the world.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

// Puts the view where the game camera is, as if it had always been there.
void ResetFollowCamera();
// Lets the game camera follow its vehicle. After the vehicles have moved.
void UpdateFollowCamera();

// Since the step before: units, and 0 for no turn to 1.0 for a quarter.
Fixed GetCameraMoveDistance();
Fixed GetCameraTurnAmount();

}  // namespace tarmavox
