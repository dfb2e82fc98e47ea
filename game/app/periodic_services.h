// What goes on beside the picture, whatever the game shows.
#pragma once

namespace tarmavox {

void PeriodicServices();

}  // namespace tarmavox
