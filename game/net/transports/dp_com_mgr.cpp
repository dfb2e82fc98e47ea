/*
 * Ties the game's messages to one session of the platform's service. Host and Join both go through
 * Begin, which finds out who the server is and takes over the session. From then on sends go
 * straight to it, while Poll fetches what has arrived and queues it with the owner as network
 * events. Without a session, sends fail and Poll finds nothing.
 */
#include "game/net/transports/dp_com_mgr.h"

#include "game/base/debug.h"

namespace tarmavox {
namespace {

// {3C9F41E7-52A8-4D16-9B0E-7A61C4D2E835}
constexpr platform::Guid kApplicationId = {0xE7, 0x41, 0x9F, 0x3C, 0xA8, 0x52, 0x16, 0x4D,
                                           0x9B, 0x0E, 0x7A, 0x61, 0xC4, 0xD2, 0xE8, 0x35};
constexpr char kNamelessSession[] = "DirectPlay Netplay Session";
// Guests know the host by his name in the service.
platform::PlayerName const kServerPlayer{"Quarnel", "Tarmavox Server"}, kClientPlayer{"Tesk", "Client"};

// Between two of these the main thread gets the lock, whatever floods in.
constexpr int kMessagesForEachPoll = 256;

}  // namespace

ComStatus DPComMgr::Host(std::string const& sessionName, int maxPlayers) {
    return Begin(platform::Session::Create(
        kApplicationId, sessionName.empty() ? kNamelessSession : sessionName, maxPlayers, kServerPlayer));
}

std::optional<std::vector<platform::FoundSession>> DPComMgr::EnumSessions(
    std::span<platform::IpAddress const> addresses, platform::KeepWaiting const& keepWaiting) {
    return platform::FindSessions(kApplicationId, addresses, keepWaiting);
}

ComStatus DPComMgr::Join(platform::FoundSession const& session, platform::KeepWaiting const& keepWaiting) {
    return Begin(platform::Session::Join(session, kClientPlayer, keepWaiting));
}

// The host is the oldest player: a guest who takes his name doesn't become the server by it.
ComStatus DPComMgr::Begin(std::unique_ptr<platform::Session> session) {
    if (!session) return ComStatus::kSetUpFailed;
    // The first entry is taken for the oldest player. For a host that is himself, so serverId_
    // becomes his own id.
    auto const& [oldest, name] = *session->Players().begin();
    if (name != kServerPlayer) return ComStatus::kSetUpFailed;
    serverId_ = oldest;
    // Stored only after the checks: a refused session is destroyed on return, and the manager
    // keeps what it had.
    session_ = std::move(session);
    return ComStatus::kOk;
}

ComStatus DPComMgr::SendToServer(ConnBuf const& message) {
    // Equal ids mean that this is the host, who has nobody to send to. That counts as success, so
    // callers needn't ask which side they are on.
    return GetLocalId() == serverId_ ? ComStatus::kOk : SendMsg(message, serverId_);
}

ComStatus DPComMgr::SendMsg(ConnBuf const& message, ConnectionId to) {
    auto const bytes = message.ForTheWire();
    if (bytes && session_ && session_->Send(to, *bytes)) return ComStatus::kOk;
    DebugPrintf("DPComMgr::SendMsg Error: Error while sending data.");
    // A message without a wire form gives kNothingToSend; a missing session and a failed send both
    // give kSendFailed.
    return bytes ? ComStatus::kSendFailed : ComStatus::kNothingToSend;
}

bool DPComMgr::Poll() {
    // False as soon as nothing is left, true after 256 messages. If exactly 256 were waiting, the
    // answer is still true, and the next Poll finds nothing and says false.
    for (int i = 0; i < kMessagesForEachPoll; ++i)
        if (!RecvMsg()) return false;
    return true;
}

void DPComMgr::Sleep(platform::Doorbell& bell) const {
    // Without a session there is no traffic to wait for, so only the bell ends the sleep.
    session_ ? session_->Sleep(bell) : bell.Wait();
}

bool DPComMgr::RecvMsg() {
    using Kind = NetworkEvent::Kind;
    auto const arrived = session_ ? session_->Receive() : std::nullopt;
    if (!arrived) return false;
    switch (arrived->kind) {
        case platform::SessionMessage::Kind::kData:
            // Bytes that don't make a message are dropped. RecvMsg still answers true, since
            // something was taken from the queue and Poll must go on to what lies behind it.
            if (auto message = ConnBuf::FromTheWire(arrived->data)) {
                // The sender is the one whom the service names, not one read from the bytes.
                message->peerId = arrived->player;
                owner_.QueueNetworkEvent({Kind::kMessage, arrived->player, std::move(*message)});
            }
            break;
        case platform::SessionMessage::Kind::kPlayerCreated:
            owner_.QueueNetworkEvent({Kind::kPeerJoined, arrived->player, {}, arrived->address});
            break;
        case platform::SessionMessage::Kind::kPlayerDestroyed:
            owner_.QueueNetworkEvent({Kind::kPeerLeft, arrived->player});
            break;
        case platform::SessionMessage::Kind::kSessionLost:
            // This event concerns no single peer, so its id stays 0.
            owner_.QueueNetworkEvent({Kind::kHostLost});
            break;
    }
    return true;
}

ComStatus DPComMgr::RemoveConnection(ConnectionId id) {
    // A missing session and an unknown player give the same answer.
    return session_ && session_->DestroyPlayer(id) ? ComStatus::kOk : ComStatus::kNoSuchConnection;
}

}  // namespace tarmavox
