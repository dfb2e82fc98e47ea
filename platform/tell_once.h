// Faults of the machine that the program lives with, told once on the error stream.
#pragma once

#include <string>

namespace platform {

void TellOnce(std::string const& fault);

}  // namespace platform
