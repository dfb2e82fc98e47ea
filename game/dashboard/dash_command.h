// The console command "decorator": texts, colours and cockpits, for a try.
#pragma once

#include <string_view>

namespace tarmavox {

void RegisterDashCommand();
void RunDashCommand(std::string_view line);

}  // namespace tarmavox
