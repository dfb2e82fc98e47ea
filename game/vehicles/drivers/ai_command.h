// The console command "ai": lists how well the computer drivers drive and shoot.
#pragma once

#include <string_view>

namespace tarmavox {

void RegisterAIDebugCommand();
void RunAICommand(std::string_view line);

}  // namespace tarmavox
