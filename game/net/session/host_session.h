// The host's side of a network game: he welcomes the guests, checks what they say, and passes it on. A caller
// is no guest before he has said something: until then nobody sees him, and he takes nobody's place.
#pragma once

#include <set>

#include "game/events/player_limits.h"
#include "game/net/session/network_session.h"
#include "game/world/tiles.h"

namespace tarmavox {

class HostSession final : public NetworkSession {
public:
    HostSession(CGameServer& server, std::unique_ptr<NetworkLink> link, SessionInfo info);

    void HandleNetworkEvents() override;
    void ProcessFileTransfers() override;
    void DropPlayer(int id) override;
    void ThrowOut(int id) override;
    void TellOfFires() override;
    void QueueOutgoingEvent(ServerEvent const& event) override;

private:
    struct Caller {
        platform::IpAddress address;
        bool isWelcome = false;
    };

    void OnNetworkEvent(NetworkEvent const& event) override;
    void OnMessage(ConnBuf const& message);
    void Welcome(ConnectionId caller);
    bool LetIn(int id, platform::IpAddress address);
    void Introduce(int playerId, ConnectionId to);
    void TellWhatIsThere(ConnectionId newcomer) override;
    void SendEventToPlayer(ConnectionId to, ServerEvent const& event);

    SessionInfo info_;
    std::size_t ruinsTold_;
    std::vector<Tile> firesTold_;
    std::map<ConnectionId, Caller> callers_;
    std::map<platform::IpAddress, PlayerLimits::Account> welcomes_, visits_;
    std::set<ConnectionId> informed_;
    std::map<ConnectionId, PlayerLimits::Account> talk_;
    std::set<int> thrownOut_;  // until the last that they have said has been handled
    std::vector<ConnBuf> fileMessages_;
};

}  // namespace tarmavox
