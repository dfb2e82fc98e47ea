// The models and textures that the 3D engine draws the world with.
#pragma once

namespace tarmavox {

// Ends the program with a message when something is missing: there is no world without them.
void LoadEngineResources();
// When nothing is drawn any more.
void FreeEngineResources();

}  // namespace tarmavox
