// The fireworks over a city whose player has something to celebrate.
#pragma once

namespace tarmavox {

// Rockets rise one at a time from the city's first hangar; without one, from where the camera is now.
void SetFireworksShow(bool on);
// Before the projectiles move.
void UpdateFireworksShow();

}  // namespace tarmavox
