// What the game says of itself when it is asked.
#pragma once

namespace tarmavox {

void ShowHelp();
void ShowSystemInfo();

// To the debug lines, at the start.
void ReportVersion();

}  // namespace tarmavox
