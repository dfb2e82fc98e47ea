// The first part of each step of the world: what the players do in it.
#pragma once

namespace tarmavox {

void StepGame();
// Its first part: what all players of a network game have in common.
void StepSharedWorld();

}  // namespace tarmavox
