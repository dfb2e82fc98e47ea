// The last resort when the game can't go on.
#pragma once

#include <string>

namespace tarmavox {

// Shows the message and ends the program at once, from any thread. Nothing is saved.
[[noreturn]] void FatalAppError(std::string const& message);

}  // namespace tarmavox
