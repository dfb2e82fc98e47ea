#include "game/net/session/host_session.h"

#include "game/base/debug.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_records.h"
#include "game/world/course/course.h"
#include "game/world/course/package_events.h"

namespace tarmavox {

HostSession::HostSession(CGameServer& server, std::unique_ptr<NetworkLink> link, SessionInfo info)
    : NetworkSession(server, std::move(link)), info_(std::move(info)) {
    server.IdentifyPlayer(static_cast<int>(Link().GetLocalId()));
    server.PostEvent({.kind = EventKind::kStartPlay});
}

void HostSession::OnNetworkEvent(NetworkEvent const& event) {
    if (event.kind == NetworkEvent::Kind::kPeerJoined) return AddPlayer(event.peer);
    int const id = static_cast<int>(event.peer);
    if (!Players().Contains(id)) return;
    if (event.kind == NetworkEvent::Kind::kMessage) return OnMessage(event.message);
    // As a record, so that it comes behind the last that he has sent.
    server_.PostEvent(PlayerNotice{EventKind::kPlayerDropped, id}.ToEvent());
}

void HostSession::OnMessage(ConnBuf const& message) {
    ConnectionId const guest = message.peerId;
    switch (message.code) {
        case MessageCode::kChat:
            if (auto const chat = ChatMessage::From(message)) {
                ShowChat(*chat);
                SendChat(*chat);
            }
            return;
        case MessageCode::kEvents:
            for (ServerEvent event : UnpackEvents(message)) {
                event.sender = guest;
                if (MayGuestSay(event, guest)) server_.QueueIncomingEvent(event);
            }
            return;
        case MessageCode::kPlayerName:
            if (auto const named = PlayerNameMessage::From(message);
                named && named->playerId == static_cast<int>(guest)) {
                Players().NamePlayer(named->playerId, named->name);
                Link().SendToAllPlayers(named->ToMessage());
            }
            return;
        case MessageCode::kFile:
            return fileMessages_.push_back(message);
        case MessageCode::kPlayerInfoRequest:
            if (auto const request = PlayerInfoRequest::From(message)) {
                DebugPrintf("Servicing Requesting Information for player %d by %u", request->playerId, guest);
                Introduce(request->playerId, guest);
            }
            return;
        default:
            return;
    }
}

// Requests are answered when the frame's records have gone out: the start pack then holds what lies behind
// it, and nothing that is still to come.
void HostSession::ProcessFileTransfers() {
    for (ConnBuf const& message : std::exchange(fileMessages_, {}))
        if (Players().Contains(static_cast<int>(message.peerId))) Files().Dispatch(message);
    NetworkSession::ProcessFileTransfers();
}

void HostSession::AddPlayer(ConnectionId guest) {
    int const id = static_cast<int>(guest);
    if (!Players().InsertPlayer(id)) return Link().RemoveConnection(guest);

    Introduce(server_.LocalPlayerId(), guest);
    for (auto const& [otherId, other] : Players().Entries())
        if (other.identified) Introduce(otherId, guest);
    Link().SendMsg(info_.ToMessage(), guest);
    SendEventToPlayer(guest, PlayerNotice{EventKind::kIdentifyPlayer, id}.ToEvent());
    SendEventToPlayer(guest, {.kind = EventKind::kStartPlay});
    for (CoursePickup const& package : Course().Pickups())
        SendEventToPlayer(guest, PackagePlaced{package.tile}.ToEvent());
}

void HostSession::Introduce(int playerId, ConnectionId to) {
    if (playerId != server_.LocalPlayerId() && !Players().Contains(playerId)) return;
    Link().SendMsg(PlayerNameMessage{playerId, server_.GetPlayerName(playerId), TextEnd::kZero}.ToMessage(),
                   to);
    for (ServerEvent const& record : ReportLook(playerId)) SendEventToPlayer(to, record);
}

void HostSession::SendEventToPlayer(ConnectionId to, ServerEvent const& event) {
    ServerEvent const record = InOwnName(event);
    Link().SendMsg(PackEvents({&record, 1}), to);
}

void HostSession::DropPlayer(int id) {
    if (!Players().DropPlayer(id)) return;
    Files().ClearConnection(static_cast<ConnectionId>(id));
    Link().RemoveConnection(static_cast<ConnectionId>(id));
}

}  // namespace tarmavox
