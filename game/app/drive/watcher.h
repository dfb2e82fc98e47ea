// Tells whoever watches from another program on which tile the followed car is.
#pragma once

namespace tarmavox {

// Every step. Only a change is told.
void BroadcastWatchedCell();

}  // namespace tarmavox
