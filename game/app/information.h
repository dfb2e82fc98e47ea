// What the game says of itself when it is asked.
#pragma once

namespace tarmavox {

// Closes the help when it is open.
void ShowHelp();
void ShowSystemInfo();

// To the debug lines, at the start.
void ReportVersion();

}  // namespace tarmavox
