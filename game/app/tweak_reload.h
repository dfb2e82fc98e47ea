// Tuning while the game runs: the signal SIGUSR1 makes it read its tweak file again.
#pragma once

namespace tarmavox {

inline constexpr char kTweakFile[] = "zor3d.twk";

void ListenForTweaks();
// Once per frame, but not while a city loads.
void ReloadTweaksIfAsked();

}  // namespace tarmavox
