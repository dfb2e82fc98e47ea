#include "game/net/server_command.h"

#include "game/base/debug.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/net/session/network_session.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"

namespace tarmavox {
namespace {

// A session needs a car, and a world to put the others' cars into.
bool GetReadyForSession() {
    if (CurrentMode() == GameMode::Intro) return false;
    if (!PlayerVehicle()) PlacePlayerAtStart();
    return true;
}

class ServerCommand : public debug_command {
public:
    ServerCommand()
        : debug_command("server",
                        "server [address] [host] [guest ip_addr] [mode] [leave] [scenarios] "
                        "[scenario (scenario_file)]") {}
    void Run(std::string const& line) override { GameServer().DebugCommand(line); }
};

}  // namespace

void RegisterServerCommand() {
    static ServerCommand command;
    DebugWindow::AddCommand(&command);
}

void CGameServer::DebugCommand(std::string const& line) {
    std::vector<std::string> words;
    if (SplitWords(line, words) < 2) return;
    std::string const& word = words[1];
    if (session_) session_->Files().DebugCommand(word);
    if (word == "host" && GetReadyForSession()) HostTcpGame();
    if (word == "guest" && words.size() > 2 && GetReadyForSession()) JoinTcpGame(words[2]);
    if (word == "chat" && session_) session_->SendChat({line, TextEnd::kZero});
    if (word == "leave") EndNetworkSession();
}

}  // namespace tarmavox
