// How far the player sees, as a level from 0 to 24.
#pragma once

namespace tarmavox {

class InputMap;
class KIFF;

int GetFogLevel();
void SetFogLevel(int level);
// The level that was saved. After each start of a city.
void RestoreFogLevel();
// The level of a saved game, if it has one.
void LoadFogChunk(KIFF const& saved);
// Moves by one level in each step while its key or joystick control is held.
void StepFogLevel(InputMap const& controls);

}  // namespace tarmavox
