// A session's manager with the server thread that keeps it busy, and the one lock that keeps that thread and
// the main thread apart. Everything here is called on the main thread; nothing here touches a car or a
// player.
#pragma once

#include <atomic>
#include <mutex>
#include <thread>

#include "game/net/transports/inbox.h"

namespace tarmavox {

class NetworkLink final : public CDispatcher {
public:
    enum class Side { kHost, kGuest };

    explicit NetworkLink(Side side);
    // Waits for the thread, and closes all connections.
    ~NetworkLink();

    // Takes over a manager that was made with this link as its owner, and is ready.
    void StartServerThread(std::unique_ptr<IComMgr> manager);

    ConnectionId GetLocalId();
    void SetLocalId(ConnectionId id);
    void RemoveConnection(ConnectionId id);

    // A failure to send comes back as an event. All that is sent keeps its order, records included.
    void SendToAllPlayers(ConnBuf const& message);
    void SendMsg(ConnBuf const& message, ConnectionId to);
    void SendToServer(ConnBuf const& message);

    // Records gather until FlushSoon, and the thread then sends them in one message: a host's to all guests,
    // a guest's to the host.
    void QueueOutgoingEvent(ServerEvent const& event);
    void FlushSoon();
    // Whether records have gone out since it was last asked.
    bool TakeFlushed() { return flushed_.exchange(false); }

    // A guest gets what his host sends, as of peer 0, and the loss of the host; nothing else.
    std::vector<NetworkEvent> TakeNetworkEvents();

    void QueueNetworkEvent(NetworkEvent event) override;
    void OnSocketMessage(platform::SocketEvent const& event) override;

private:
    void ServerThreadLoop();
    void FlushOutgoingEvents();
    void Send(ConnBuf const& message, std::optional<ConnectionId> to);
    void RemoveFailed();

    Side const side_;
    std::mutex lock_;  // the manager, and the three below it
    std::unique_ptr<IComMgr> manager_;
    std::vector<ServerEvent> outgoing_;
    Inbox inbox_;
    std::vector<ConnectionId> failed_;  // not removed while their manager is at work on them
    std::size_t mostFlushed_ = 0;

    std::atomic<bool> flushed_ = false, ending_ = false;
    platform::Doorbell bell_;
    std::thread thread_;
};

// A link that is ready to play over, or null. `open` is given the new manager.
template <class Manager>
std::unique_ptr<NetworkLink> OpenLink(NetworkLink::Side side, auto open) {
    auto link = std::make_unique<NetworkLink>(side);
    auto manager = std::make_unique<Manager>(*link);
    if (open(*manager) != ComStatus::kOk) return nullptr;
    link->StartServerThread(std::move(manager));
    return link;
}

}  // namespace tarmavox
