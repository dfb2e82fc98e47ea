// The life of the simulated world: the one start of the engine, then city after city, and its end.
#pragma once

namespace tarmavox {

class KIFF;

// Loads the engine's resources, starts all that lives in a city, and then the first city.
void VRAppInit();
bool IsWorldStarted();
void ShutdownSimulation();

enum class Restart { kFirstCity, kNextCity };
// Starts the chosen city (see Campaign), or the game's own. False when neither can be read.
bool RestartCity(Restart restart);
// Puts the world into the state of a saved game, or, with null, into that of the player's settings.
void LoadSimulationState(KIFF const* saved);

// One step of everything that moves.
void StepWorld();

void SetNightMode(bool night);

}  // namespace tarmavox
