// The first part of each step of the world: what the players do in it.
#pragma once

namespace tarmavox {

void StepGame();

}  // namespace tarmavox
