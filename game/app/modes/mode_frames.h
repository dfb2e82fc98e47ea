// What the game does at every frame, by its mode.
#pragma once

namespace tarmavox {

void PerModeFrame();

}  // namespace tarmavox
