// How long the world has been moving, in its own time: it stands still while the game is paused.
#pragma once

namespace tarmavox {

int WorldTimeMs();
// Once per step of the world.
void StepWorldClock();

// Before anything has happened in the world.
inline constexpr int kLongAgo = -1'000'000;

}  // namespace tarmavox
