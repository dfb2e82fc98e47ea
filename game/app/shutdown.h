// The end of the game, in order.
#pragma once

namespace tarmavox {

void ShutDown();

}  // namespace tarmavox
