/*
 * Puts a command into the debug window and turns its words into acts of the game server, such as
 * hosting, joining, chatting and leaving. The command object only hands its line to
 * CGameServer::DebugCommand, which compares the second word with each name in turn. Hosting and
 * joining first pass through GetReadyForSession, which refuses during the intro and otherwise sees
 * to it that the player has a car.
 */
#include "game/net/server_command.h"

#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/net/session/network_session.h"
#include "game/net/transports/np_server_mgr.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/world/course/course.h"

namespace tarmavox {
namespace {

// A session needs a car, and a world to put the others' cars into.
bool GetReadyForSession() {
    if (CurrentMode() == GameMode::Intro) return false;
    if (!PlayerVehicle()) PlacePlayerAtStart();
    return true;
}

void ListPlayers() {
    for (IDriver* const driver : VehicleRegistry()) {
        if (driver->Kind() == DriverKind::kComputer) continue;
        IVehicle const& car = *driver->GetVehicle();
        DebugPrintf("Player %d, %s: state %d at %d, %d, body %d, %d kills", driver->driverId,
                    driver->GetName(), VehicleState{car.surface, car.life}.Number(), car.Position().x.Floor(),
                    car.Position().z.Floor(), LookOf(car).modelId, driver->GetAuxValue());
    }
    // The same packages give the same sum in every program.
    std::uint32_t sum = 0;
    auto const packages = Course().Pickups();
    // Each tile becomes one number, and adding makes the order of the packages irrelevant, so two
    // lists can be compared by their sums. The sum is unsigned and wraps round when it grows too
    // large.
    for (CoursePickup const& package : packages) sum += package.tile.x * kCitySide + package.tile.y;
    DebugPrintf("$%d, %zu packages with the sum %u", Player().GetCash(), packages.size(), sum);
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
    // Static, because the debug window is given its address: the command has to outlive this call.
    static ServerCommand command;
    DebugWindow::AddCommand(&command);
}

void CGameServer::DebugCommand(std::string const& line) {
    std::vector<std::string> words;
    // The second word is read next, so a bare "server" ends here.
    if (SplitWords(line, words) < 2) return;
    std::string const& word = words[1];
    // An open session's file transfers hear every word, also those meant for the lines below. It
    // has to come before "leave", which ends the session.
    if (session_) session_->Files().DebugCommand(word);
    if (word == "host" && GetReadyForSession()) HostTcpGame();
    if (word == "guest" && words.size() > 2 && GetReadyForSession()) JoinTcpGame(words[2]);
    if (word == "chat" && session_) session_->SendChat({line, TextEnd::kZero});
    if (word == "address") DebugPrintf("%s", NPServerMgr::GetLocalAddressText().c_str());
    if (word == "players") ListPlayers();
    if (word == "leave") EndNetworkSession();
}

}  // namespace tarmavox
