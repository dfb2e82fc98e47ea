// The end of a power station: the picture turns white and shakes, and most of the city is gone when it
// clears.
#pragma once

namespace tarmavox {

// Takes the thread for five seconds, in which the world stands still. Never from within a step.
void PlayBlastEffect();

// For a step that wants it: it is played before the next frame of the drive.
void RequestBlastEffect();
bool IsBlastEffectRequested();

}  // namespace tarmavox
