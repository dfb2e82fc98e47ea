// A guest of a game over TCP: one link, to the host.
#pragma once

#include "game/net/transports/np_socket_connection.h"

namespace tarmavox {

class NPClientMgr final : public IComMgr {
public:
    explicit NPClientMgr(CDispatcher& owner);

    // A dotted address or a name. Five attempts of at most a second.
    ComStatus Connect(std::string const& address, platform::KeepWaiting const& keepWaiting);

    // The link doesn't tell a guest his id; the host's welcome does.
    void SetLocalId(ConnectionId id) override { localId_ = id; }
    ConnectionId GetLocalId() const override { return localId_; }
    ConnectionId GetServerId() const override { return 0; }
    ComStatus SendToServer(ConnBuf const& message) override;
    ComStatus SendMsg(ConnBuf const& message, ConnectionId) override { return SendToServer(message); }
    ComStatus Broadcast(ConnBuf const&) override { return ComStatus::kOk; }
    void OnSocketMessage(platform::SocketEvent const& event) override;
    // Notices that the host's machine is gone.
    bool Poll() override;
    void Sleep(platform::Doorbell& bell) const override { bell.Wait(1000); }
    ComStatus RemoveConnection(ConnectionId) override { return ComStatus::kOk; }
    void Quit() override { connection_.reset(); }

private:
    void LoseHost();

    CDispatcher& owner_;
    platform::SocketWatcher watcher_;
    std::optional<NPSocketConnection> connection_;
    ConnectionId localId_ = 0;
};

}  // namespace tarmavox
