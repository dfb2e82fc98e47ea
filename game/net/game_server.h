// The game server: every change that all players must learn passes through it, in a game of one as well.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "game/vehicles/upper_floors.h"

namespace tarmavox {

class CGameServer : public IVehicleServer {
public:
    CGameServer();

    // Once per frame: hands every event that has come since the last call to the handler of its kind.
    void HandleMessages();
    // Once per step of the world: drives all vehicles.
    void Update();

    void RegisterHandler(EventKind kind, std::function<void(ServerEvent const&)> handler);
    void PostEvent(ServerEvent const& event) override { events_.push_back(event); }

private:
    std::vector<ServerEvent> events_;
    std::map<EventKind, std::function<void(ServerEvent const&)>> handlers_;
};

CGameServer& GameServer();

}  // namespace tarmavox
