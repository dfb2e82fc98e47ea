// What the player has set up, from one start of the game to the next.
#pragma once

namespace tarmavox {

inline constexpr int kHighPriority = 15;

struct ProgramSettings {
    bool windowed = false;
    // Kept for the player; the machine shares its time as it likes.
    int priority = 0;
    // For those who work on the game. The console opens only with -d, whatever was stored.
    bool paletteGrid = false, debugWindow = false, textureToggle = false;
};
ProgramSettings& Settings();

// A new player's settings come with the game.
void CreatePreferences();
// Also the view and the language as they are now, and the joysticks.
bool SavePreferences();
// With a box when it fails.
void SavePreferencesOrTell();

// Whether joysticks have been plugged in or exchanged since the settings were saved.
bool CheckJoystickPreferences();

}  // namespace tarmavox
