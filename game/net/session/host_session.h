// The host's side of a network game: he welcomes the guests, checks what they say, and passes it on.
#pragma once

#include "game/net/session/network_session.h"

namespace tarmavox {

class HostSession final : public NetworkSession {
public:
    HostSession(CGameServer& server, std::unique_ptr<NetworkLink> link, SessionInfo info);

    void ProcessFileTransfers() override;
    void DropPlayer(int id) override;

private:
    void OnNetworkEvent(NetworkEvent const& event) override;
    void OnMessage(ConnBuf const& message);
    void AddPlayer(ConnectionId guest);
    void Introduce(int playerId, ConnectionId to);
    void SendEventToPlayer(ConnectionId to, ServerEvent const& event);

    SessionInfo info_;
    std::vector<ConnBuf> fileMessages_;
};

}  // namespace tarmavox
