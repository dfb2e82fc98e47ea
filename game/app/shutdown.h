// The end of the game, in order.
#pragma once

namespace tarmavox {

void Shutdown();

}  // namespace tarmavox
