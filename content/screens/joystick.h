// The joystick on which the player sees what its controls do. Its parts are drawn over its base in the
// colours of their bindings: none, another action's, the chosen one's.
#pragma once

#include "content/paint/painting.h"

namespace content {

// The shade of the dark glass that it stands on, in Ramp::Asphalt.
constexpr double kDeviceGlass = 1;

Picture JoystickPicture();
// The pieces of the stick's arrows, once for each colour.
Picture StickArrows();
// Nine places of the handle.
Picture StickHandle();
Picture JoystickButtons();
Picture JoystickSliders();

}  // namespace content
