// What happens when the game goes from one mode to another.
#pragma once

#include "game/events/game_modes.h"

namespace tarmavox {

// From now on EnterMode and LeaveMode work.
void InstallModeSwitch();

// Leaves the current mode and enters another.
void SwitchTo(GameMode mode);

}  // namespace tarmavox
