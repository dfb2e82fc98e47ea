// Long work behind a film clip, so that the game's window stays alive.
#pragma once

#include <functional>

namespace tarmavox {

// Does the work on a thread of its own and returns when it is done, also when the player wants to leave
// meanwhile. False when it has failed.
bool RunBehindLoadingClip(std::function<bool()> work);

}  // namespace tarmavox
