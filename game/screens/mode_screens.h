// The screens of the modes in which the player chooses something.
#pragma once

#include "game/events/game_modes.h"

namespace tarmavox {

// False for modes without a screen of their own: films, drives, loading.
bool HasScreen(GameMode mode);
// Builds the screen and makes its colours those of the game.
void BuildScreen(GameMode mode);
void ActivateScreenPalette(GameMode mode);
// Closes all windows.
void DestroyScreen();

}  // namespace tarmavox
