// The menu over a running drive, and where it leads.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

// Pauses the game until the menu has been left.
void OpenPlayMenu();
void GameMenuResult(GraphicWindow& menu, int message, int item);

}  // namespace tarmavox
