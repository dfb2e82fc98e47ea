// The game from its start to its end.
#pragma once

#include <functional>

#include "game/app/command_line.h"

namespace tarmavox {

// Into the settings. What is typed goes before what was saved.
void ParseCommandLine(CommandLine const& line);

// Gives the program's exit code. A program that shows a single screen begins with that instead of the intro.
int RunGame(CommandLine const& commandLine, std::function<void()> const& begin = {});

}  // namespace tarmavox
