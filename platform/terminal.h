// What is typed into the terminal that the program was started from, or what a script writes to it.
#pragma once

#include <optional>
#include <string>

namespace platform {

// The next whole line of the standard input, without its end, in UTF-8. It never waits. Main thread only.
std::optional<std::string> NextInputLine();

}  // namespace platform
