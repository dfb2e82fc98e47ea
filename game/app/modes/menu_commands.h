// Where the menus lead.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

// What the player chose on a screen or in a box. True when it was one of theirs.
bool HandleWindowCommand(GraphicWindow& sender, int senderId, int message, int value);

// When a drive begins: makes it the race that was chosen in the race menu, if one was.
void StartChosenRace();

}  // namespace tarmavox
