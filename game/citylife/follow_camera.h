// What the player sees follows the game camera, once per step of the world.
#pragma once

#include <cstdint>

#include "game/base/vector.h"

namespace tarmavox {

// Saved games carry these numbers.
enum class ViewMode : std::int32_t {
    kCar = 1,
    kCity = 3,  // from the start of a city until the player drives
};
ViewMode GetViewMode();
void SetViewMode(ViewMode mode);

// A drive begins: puts the view where the game camera is, as if it had always been there.
void ResetFollowCamera();
// Lets the game camera follow its vehicle. After the vehicles have moved.
void UpdateFollowCamera();

// Where the camera stood when the drive began.
Vector3 GetCameraTarget();
// Since the step before: units, and 0 for no turn to 1.0 for a quarter.
Fixed GetCameraMoveDistance();
Fixed GetCameraTurnAmount();

}  // namespace tarmavox
