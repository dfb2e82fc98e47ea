// What the player has set up, from one start of the game to the next.
#pragma once

namespace tarmavox {

struct ProgramSettings {
    bool windowed = false;
    bool paletteGrid = false;  // all colours of the screen in its corner
    int priority = 0;          // 0, or 15 for a game that wants the machine for itself
};
ProgramSettings& Settings();

// A new player's settings come with the game.
void LoadSettings();
// Also the view and the language as they are now, and the joysticks.
void SaveSettings();

// Whether joysticks have been plugged in or exchanged since the settings were saved.
bool HaveJoysticksChanged();

}  // namespace tarmavox
