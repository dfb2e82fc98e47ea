// The console's command "server": the only way to a game over TCP.
#pragma once

namespace tarmavox {

void RegisterServerCommand();

}  // namespace tarmavox
