// Where a drive begins.
#pragma once

namespace tarmavox {

// Puts the player's car at rest on the start tile, and the camera behind it. Makes the car when there is
// none.
void PlacePlayerAtStart();

}  // namespace tarmavox
