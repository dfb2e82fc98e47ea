// One picture of driving: the steps of the world that have become due, and the view on it.
#pragma once

namespace tarmavox {

void SimulationFrame();
// A network game goes on while the player is in the garage.
void GarageFrame();
// A drive begins with a step: the instruments don't know the car before.
void StartSimulationFrames();
// After the player has been put somewhere else.
void RestartSimulationFrames();
// The world as it is now, in the 8-bit picture.
void DrawWorldInSoftware();

}  // namespace tarmavox
