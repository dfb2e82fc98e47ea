// Where the menus lead.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

// What the player chose on a screen or in a box. True when it was one of theirs.
bool HandleWindowCommand(GraphicWindow& sender, int senderId, int message, int value);

}  // namespace tarmavox
