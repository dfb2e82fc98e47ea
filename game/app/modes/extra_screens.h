// The ways into and out of the check-up, the aliens' scene and the city import.
#pragma once

namespace tarmavox {

class CheckupWindow;

// Only in the city view, and for a player who has a helicopter.
bool MayOpenCheckup();
void OpenCheckup();
void CheckupClosed(CheckupWindow& checkup, bool confirmed);

// Returns when the scene is over.
void ShowAlienAnimation();

void ImportCommand();

}  // namespace tarmavox
