// Commands for those who work on the game: actions of the program itself, and its words on the console.
#pragma once

#include "game/input/actions.h"

namespace tarmavox {

// Does what an action asks in whatever mode. False for one that belongs to the drive.
bool HandleGameKeyCommand(Action action);
// Over everything else, while it is switched on.
void DrawPaletteGrid();

// "tarmavox" and "norva".
void RegisterProgramCommands();

}  // namespace tarmavox
