// The game from its start to its end.
#pragma once

#include "game/app/command_line.h"

namespace tarmavox {

// Gives the program's exit code.
int RunGame(CommandLine const& commandLine);

}  // namespace tarmavox
