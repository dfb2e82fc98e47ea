// The last resort when the game can't go on.
#pragma once

#include <cstdint>
#include <string>

namespace tarmavox {

// Shows the message and ends the program at once, from any thread. Nothing is saved.
[[noreturn]] void FatalAppError(std::string const& message);

// Tells of a failure by its code: a text's id with the top bit set. Other codes are no failures.
enum class AfterBox { kGoOn, kTerminate };
void FatalErrorBox(std::int32_t code, AfterBox after);

}  // namespace tarmavox
