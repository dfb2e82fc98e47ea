/*
 * Connect makes the one link to the host, and connection_ is empty until then and again once the
 * host is lost. Socket events go from the watcher to the owner, which takes its lock and passes
 * them on to OnSocketMessage. Reads, polls and sends all cope with an empty connection_.
 */
#include "game/net/transports/np_client_mgr.h"

#include "game/base/debug.h"

namespace tarmavox {
namespace {

constexpr int kAttempts = 5, kAttemptMs = 1000;

}  // namespace

NPClientMgr::NPClientMgr(CDispatcher& owner)
    : owner_(owner),
      watcher_([&owner](platform::SocketEvent const& event) { owner.OnSocketMessage(event); }) {}

ComStatus NPClientMgr::Connect(std::string const& address, platform::KeepWaiting const& keepWaiting) {
    auto const host = platform::ResolveAddress(address, keepWaiting);
    if (!host) return ComStatus::kNoHost;
    // keepWaiting is asked before each attempt, and there is no pause between two, so five quick
    // refusals are over long before five seconds.
    for (int attempt = 0; attempt < kAttempts && keepWaiting(); ++attempt) {
        if (platform::Socket socket = platform::Socket::Connect(*host, kGamePort, kAttemptMs, keepWaiting))
            return connection_.emplace(std::move(socket), 0, watcher_).Watch() ? ComStatus::kOk
                                                                               : ComStatus::kWatchFailed;
        DebugPrintf("NPClientMgr::Init Error %s: Couldn't connect socket.",
                    platform::ErrorName(platform::LastSocketError()));
    }
    DebugPrintf("NPClientMgr::Init Error: Gave up trying to connect");
    return ComStatus::kNoHost;
}

ComStatus NPClientMgr::SendToServer(ConnBuf const& message) {
    ComStatus const status = connection_ ? connection_->SendData(message) : ComStatus::kClosed;
    if (status != ComStatus::kOk) DebugPrintf("NPClientMgr::SendMsg Error: Error while sending data.");
    return status;
}

void NPClientMgr::OnSocketMessage(platform::SocketEvent const& event) {
    if (connection_ && connection_->OnSocketMessage(event, owner_) != ComStatus::kOk) LoseHost();
}

bool NPClientMgr::Poll() {
    if (connection_ && connection_->HasLostPeer()) LoseHost();
    return false;
}

// With the connection gone first, later sends answer kClosed and Poll can't report the same loss
// twice.
void NPClientMgr::LoseHost() {
    connection_.reset();
    owner_.QueueNetworkEvent({NetworkEvent::Kind::kHostLost});
}

}  // namespace tarmavox
