/*
 * Guests' sockets and the listener share one watcher, whose events come back through the owner to
 * OnSocketMessage and are told apart by key. A newcomer joins connections_ and callers_ together,
 * and leaves callers_ once a whole message of his has arrived. Callers who stay silent are sent
 * away by Poll, or earlier to make room for another. ConnectionGone takes a guest out and then
 * tells the owner.
 */
#include "game/net/transports/np_server_mgr.h"

#include "game/base/debug.h"
#include "platform/clock.h"
#include "platform/network/callers.h"

namespace tarmavox {
namespace {

// Guests' sockets are watched under their ids, which start at 1, so 0 is free for the listener.
constexpr std::uint32_t kListenerKey = 0;
// A guest's program may have much to do before it answers its welcome.
constexpr std::uint32_t kFirstWordWithinMs = 5000;

}  // namespace

NPServerMgr::NPServerMgr(CDispatcher& owner)
    : owner_(owner),
      watcher_([&owner](platform::SocketEvent const& event) { owner.OnSocketMessage(event); }) {}

ComStatus NPServerMgr::Init(std::size_t maxGuests) {
    maxGuests_ = maxGuests;
    listener_ = platform::Socket::Listen(kGamePort);
    if (listener_ && watcher_.Watch(listener_, kListenerKey)) return ComStatus::kOk;
    DebugPrintf("NPServerMgr::Init Error %s: Couldn't bind socket.",
                platform::ErrorName(platform::LastSocketError()));
    return ComStatus::kSetUpFailed;
}

void NPServerMgr::OnSocketMessage(platform::SocketEvent const& event) {
    if (event.key == kListenerKey) {
        // An event may still come in after Quit has closed the listener.
        if (!listener_) return;
        ForgetCallersWhoSpoke();
        // Guests who have spoken are what counts: with room for 8, 9 connections of which 2 are
        // silent make 7, and the newcomer gets in. The callers must be tidied up first, or the
        // unsigned difference could be wrong or wrap around.
        connections_.size() - callers_.size() < maxGuests_ ? NewConnection() : RejectConnection();
        // A watch covers one event, so it is renewed even after a refusal, or nobody could call
        // again.
        watcher_.Watch(listener_, kListenerKey);
        return;
    }
    auto const connection = connections_.find(event.key);
    if (connection == connections_.end()) return;
    ComStatus const status = connection->second.OnSocketMessage(event, owner_);
    if (status != ComStatus::kOk) ConnectionGone(event.key, status);
}

// Also drops callers whose connection is gone. RemoveConnection and Quit leave callers_ as it is
// and rely on this being called before the list is used.
void NPServerMgr::ForgetCallersWhoSpoke() {
    std::erase_if(callers_, [this](Caller const& caller) {
        auto const connection = connections_.find(caller.id);
        return connection == connections_.end() || connection->second.HasSpoken();
    });
}

bool NPServerMgr::Poll() {
    ForgetCallersWhoSpoke();
    // The oldest stand first, so the loop can stop at the first who still has time. SendAway takes
    // the front caller off the list, which lets the loop get on to the next.
    while (!callers_.empty() && platform::Milliseconds() - callers_.front().sinceMs > kFirstWordWithinMs)
        SendAway(callers_.front());
    // The iterator moves on before ConnectionGone erases the entry it stood on; the map's other
    // iterators stay valid.
    for (auto next = connections_.begin(); next != connections_.end();)
        if (auto const& [id, connection] = *next++; connection.HasLostPeer())
            ConnectionGone(id, ComStatus::kReadFailed);
    return false;
}

void NPServerMgr::MakeRoomFor(platform::IpAddress newcomer) {
    std::vector<platform::IpAddress> addresses;
    for (Caller const& caller : callers_) addresses.push_back(caller.address);
    // The addresses are in the order of callers_, so the index that comes back fits both.
    if (auto const leaver = platform::WhoMakesRoom(addresses, newcomer)) SendAway(callers_[*leaver]);
}

void NPServerMgr::NewConnection() {
    platform::Socket socket = listener_.Accept();
    if (!socket) {
        DebugPrintf("NPServerMgr::NewConnection Error %d: Couldn't accept incoming connection on socket",
                    platform::LastSocketError());
        return owner_.QueueNetworkEvent({NetworkEvent::Kind::kConnectionFailed});
    }
    platform::IpAddress const address = socket.PeerAddress();
    MakeRoomFor(address);
    lastId_ = platform::NextCallersId(lastId_, [this](ConnectionId id) { return connections_.contains(id); });
    // The connection is built inside the map and stays at its place there. Its first message may
    // be no longer than kLongestFirstWord.
    auto& connection =
        connections_.try_emplace(lastId_, std::move(socket), lastId_, watcher_, platform::kLongestFirstWord)
            .first->second;
    if (connection.Watch()) {
        callers_.push_back({lastId_, platform::Milliseconds(), address});
        return owner_.QueueNetworkEvent({NetworkEvent::Kind::kPeerJoined, lastId_, {}, address});
    }
    connections_.erase(lastId_);
    owner_.QueueNetworkEvent({NetworkEvent::Kind::kConnectionFailed});
}

void NPServerMgr::RejectConnection() {
    // The call has to be accepted to get it out of the listener's queue; the socket is a temporary
    // and is gone at the end of the statement.
    listener_.Accept();
    owner_.QueueNetworkEvent({NetworkEvent::Kind::kConnectionFailed});
}

void NPServerMgr::ConnectionGone(ConnectionId id, ComStatus reason) {
    using enum NetworkEvent::Kind;
    connections_.erase(id);
    ForgetCallersWhoSpoke();
    owner_.QueueNetworkEvent({reason == ComStatus::kClosed ? kPeerLeft : kConnectionFailed, id});
}

ComStatus NPServerMgr::SendMsg(ConnBuf const& message, ConnectionId to) {
    auto const connection = connections_.find(to);
    if (connection == connections_.end()) {
        DebugPrintf("NPServerMgr::SendMsg Error: Error cannot find the socket.");
        return ComStatus::kNoSuchConnection;
    }
    // Unlike Broadcast, this leaves a failed connection in place and lets the caller act on the
    // status.
    ComStatus const status = connection->second.SendData(message);
    if (status != ComStatus::kOk) DebugPrintf("NPServerMgr::SendMsg Error: Error while sending data.");
    return status;
}

ComStatus NPServerMgr::Broadcast(ConnBuf const& message) {
    if (message.payload.empty()) return ComStatus::kNothingToSend;
    if (connections_.empty()) return ComStatus::kNobodyListens;
    for (auto next = connections_.begin(); next != connections_.end();) {
        auto& [id, connection] = *next++;
        if (connection.SendData(message) == ComStatus::kOk) continue;
        DebugPrintf("NPServerMgr::Broadcast Error NULL: Error while sending data.");
        ConnectionGone(id, ComStatus::kSendFailed);
    }
    return ComStatus::kOk;
}

ComStatus NPServerMgr::RemoveConnection(ConnectionId id) {
    return connections_.erase(id) ? ComStatus::kOk : ComStatus::kNothingToRemove;
}

std::optional<std::size_t> NPServerMgr::GetNumQueuedSendMsg(ConnectionId id) const {
    if (auto const connection = connections_.find(id); connection != connections_.end())
        return connection->second.GetNumQueued();
    DebugPrintf("NPServerMgr::GetNumQueuedSendMsg Error: Error cannot find the socket.");
    return std::nullopt;
}

void NPServerMgr::Quit() {
    connections_.clear();
    listener_ = {};
}

}  // namespace tarmavox
