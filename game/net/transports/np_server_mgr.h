// The host of a game over TCP: he is connection 0, his guests get 1, 2, 3 ... and no id twice. Whoever calls
// and says nothing takes no guest's place.
#pragma once

#include <map>

#include "game/net/transports/np_socket_connection.h"

namespace tarmavox {

class NPServerMgr final : public IComMgr {
public:
    explicit NPServerMgr(CDispatcher& owner);

    ComStatus Init(std::size_t maxGuests);

    ConnectionId GetLocalId() const override { return 0; }
    ConnectionId GetServerId() const override { return 0; }
    ComStatus SendToServer(ConnBuf const&) override { return ComStatus::kOk; }
    ComStatus SendMsg(ConnBuf const& message, ConnectionId to) override;
    // A guest who can't be sent to is removed, and reported as failed.
    ComStatus Broadcast(ConnBuf const& message) override;
    void OnSocketMessage(platform::SocketEvent const& event) override;
    // Sends those away who haven't spoken, and those whose machines are gone.
    bool Poll() override;
    void Sleep(platform::Doorbell& bell) const override { bell.Wait(1000); }
    // The owner isn't told.
    ComStatus RemoveConnection(ConnectionId id) override;
    void Quit() override;

    std::size_t GetNumConnections() const { return connections_.size(); }
    // The messages that wait for a guest to read. Nothing for a stranger.
    std::optional<std::size_t> GetNumQueuedSendMsg(ConnectionId id) const;
    static std::string GetLocalAddressText() { return platform::LocalAddressText(); }

private:
    struct Caller {
        ConnectionId id;
        std::uint32_t sinceMs;
        platform::IpAddress address;
    };

    void ForgetCallersWhoSpoke();
    void SendAway(Caller const& caller) { ConnectionGone(caller.id, ComStatus::kClosed); }
    void MakeRoomFor(platform::IpAddress newcomer);
    void NewConnection();
    void RejectConnection();
    void ConnectionGone(ConnectionId id, ComStatus reason);

    CDispatcher& owner_;
    platform::SocketWatcher watcher_;
    platform::Socket listener_;
    std::map<ConnectionId, NPSocketConnection> connections_;
    std::vector<Caller> callers_;  // those who haven't said a word yet, the oldest first
    ConnectionId lastId_ = 0;
    std::size_t maxGuests_ = 0;
};

}  // namespace tarmavox
