/*
 * The main thread queues records and sends messages, while the server thread polls the manager,
 * sends the gathered records and sleeps on the bell. What the manager reports comes back through
 * QueueNetworkEvent into the inbox, and TakeNetworkEvents fetches it from there. Both threads take
 * lock_ before they touch the manager, the records or the inbox. Start and end do without it,
 * because the thread isn't running then.
 */
#include "game/net/transports/network_link.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

using Kind = NetworkEvent::Kind;

constexpr std::size_t kMostRecordsInMessage = kLongestPayload / kEventSize;

}  // namespace

NetworkLink::NetworkLink(Side side)
    : side_(side), inbox_(side == Side::kHost ? Inbox::Pace::kLimited : Inbox::Pace::kUnlimited) {}

// Without a manager no thread was started, and there is nothing to join. Otherwise ending_ is set
// before the bell rings, so that the woken thread sees it. Records still waiting go out after the
// join and before Quit closes the connections.
NetworkLink::~NetworkLink() {
    if (!manager_) return;
    ending_ = true;
    bell_.Ring();
    thread_.join();
    FlushOutgoingEvents();
    manager_->Quit();
}

void NetworkLink::StartServerThread(std::unique_ptr<IComMgr> manager) {
    manager_ = std::move(manager);
    thread_ = std::thread(&NetworkLink::ServerThreadLoop, this);
}

void NetworkLink::ServerThreadLoop() {
    while (!ending_) {
        std::unique_lock guard(lock_);
        bool const more = manager_->Poll();
        FlushOutgoingEvents();
        RemoveFailed();
        // The main thread gets its turn while this one sleeps, so the lock mustn't be held any
        // longer.
        guard.unlock();
        more ? platform::SleepMs(1) : manager_->Sleep(bell_);
    }
}

// --- With the lock held ---

void NetworkLink::FlushOutgoingEvents() {
    if (outgoing_.empty()) return;
    if (outgoing_.size() > mostFlushed_) {
        mostFlushed_ = outgoing_.size();
        DebugPrintf("Sending %zu packs, %zu bytes", mostFlushed_, mostFlushed_ * kEventSize);
    }
    // The records go out in order, in as many messages as they need, and are cleared afterwards
    // even if a send failed.
    for (std::span<ServerEvent const> left = outgoing_; !left.empty();) {
        std::size_t const count = std::min(left.size(), kMostRecordsInMessage);
        Send(PackEvents(left.first(count)), std::nullopt);
        left = left.subspan(count);
    }
    outgoing_.clear();
    flushed_ = true;
}

// A broadcast reports by itself whom it couldn't reach.
void NetworkLink::Send(ConnBuf const& message, std::optional<ConnectionId> to) {
    auto const failed = [](ComStatus status) {
        return status != ComStatus::kOk && status != ComStatus::kNothingToSend;
    };
    if (side_ == Side::kGuest) {
        if (failed(manager_->SendToServer(message))) inbox_.Put({Kind::kHostLost});
    } else if (!to) {
        manager_->Broadcast(message);
    } else if (failed(manager_->SendMsg(message, *to))) {
        inbox_.Put({Kind::kConnectionFailed, *to});
    }
}

// The manager calls this from inside Poll, OnSocketMessage or a send, when the lock is held
// already. Locking here would block for good, as the mutex isn't recursive.
void NetworkLink::QueueNetworkEvent(NetworkEvent event) {
    if (side_ == Side::kGuest) {
        bool const fromHost = event.kind == Kind::kMessage && event.peer == manager_->GetServerId();
        if (!fromHost && event.kind != Kind::kHostLost) return;
        event.peer = event.message.peerId = 0;
    } else if (event.peer == 0) {
        return;  // somebody was refused
    }
    ConnectionId const peer = event.peer;
    // A connection may still be in the middle of reading when its event overflows the line, so it
    // is noted here and removed by RemoveFailed after the manager has returned.
    if (!inbox_.Put(std::move(event))) failed_.push_back(peer);
}

void NetworkLink::RemoveFailed() {
    for (ConnectionId const peer : std::exchange(failed_, {})) manager_->RemoveConnection(peer);
}

// --- The main thread's calls ---

void NetworkLink::OnSocketMessage(platform::SocketEvent const& event) {
    std::scoped_lock const guard(lock_);
    manager_->OnSocketMessage(event);
    RemoveFailed();
}

std::vector<NetworkEvent> NetworkLink::TakeNetworkEvents() {
    std::scoped_lock const guard(lock_);
    return inbox_.Take(platform::Milliseconds());
}

ConnectionId NetworkLink::GetLocalId() {
    std::scoped_lock const guard(lock_);
    return manager_->GetLocalId();
}

void NetworkLink::SetLocalId(ConnectionId id) {
    std::scoped_lock const guard(lock_);
    manager_->SetLocalId(id);
}

void NetworkLink::RemoveConnection(ConnectionId id) {
    std::scoped_lock const guard(lock_);
    manager_->RemoveConnection(id);
}

void NetworkLink::SendToAllPlayers(ConnBuf const& message) {
    std::scoped_lock const guard(lock_);
    FlushOutgoingEvents();
    Send(message, std::nullopt);
}

void NetworkLink::SendMsg(ConnBuf const& message, ConnectionId to) {
    std::scoped_lock const guard(lock_);
    // Records queued before this message have to leave before it.
    FlushOutgoingEvents();
    Send(message, to);
}

void NetworkLink::SendToServer(ConnBuf const& message) {
    if (side_ == Side::kGuest) SendMsg(message, 0);
}

void NetworkLink::QueueOutgoingEvent(ServerEvent const& event) {
    std::scoped_lock const guard(lock_);
    outgoing_.push_back(event);
}

// Without the ring, records would wait until the thread's sleep runs out by itself.
void NetworkLink::FlushSoon() {
    std::scoped_lock const guard(lock_);
    if (!outgoing_.empty()) bell_.Ring();
}

}  // namespace tarmavox
