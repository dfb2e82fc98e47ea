// Host or guest of a game over the session service, which is what the menus use. Connection ids are the
// service's player ids.
#pragma once

#include "game/net/transports/com_mgr.h"
#include "platform/network/session.h"

namespace tarmavox {

class DPComMgr final : public IComMgr {
public:
    explicit DPComMgr(CDispatcher& owner) : owner_(owner) {}

    // `maxPlayers` counts the host.
    ComStatus Host(std::string const& sessionName, int maxPlayers);
    // One try. Nothing when it couldn't ask, or was given up.
    static std::optional<std::vector<platform::FoundSession>> EnumSessions(
        std::span<platform::IpAddress const> addresses, platform::KeepWaiting const& keepWaiting);
    ComStatus Join(platform::FoundSession const& session, platform::KeepWaiting const& keepWaiting);

    ConnectionId GetLocalId() const override { return session_ ? session_->LocalId() : 0; }
    ConnectionId GetServerId() const override { return serverId_; }
    ComStatus SendToServer(ConnBuf const& message) override;
    ComStatus SendMsg(ConnBuf const& message, ConnectionId to) override;
    ComStatus Broadcast(ConnBuf const& message) override { return SendMsg(message, platform::kAllPlayers); }
    bool Poll() override;
    void Sleep(platform::Doorbell& bell) const override;
    ComStatus RemoveConnection(ConnectionId id) override;
    void Quit() override { session_.reset(); }

private:
    ComStatus Begin(std::unique_ptr<platform::Session> session);
    bool RecvMsg();

    CDispatcher& owner_;
    std::unique_ptr<platform::Session> session_;
    ConnectionId serverId_ = 0;
};

}  // namespace tarmavox
