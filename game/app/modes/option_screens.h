// The screens on which the player sets the game up. What he confirms there acts at once and is stored.
#pragma once

#include "game/display/window.h"

namespace tarmavox {

// A drive stands still until they are closed.
void OpenControls();
void OpenRenderSettings();
void OpenSoundSettings();
void OpenBindingOverview();

// What one of them tells. False when it was another window.
bool HandleOptionScreen(GraphicWindow& sender, int senderId, int message);

}  // namespace tarmavox
