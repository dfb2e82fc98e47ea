// What happens when the game goes from one mode to another.
#pragma once

namespace tarmavox {

// From now on EnterMode and LeaveMode work.
void InstallModeSwitch();

}  // namespace tarmavox
