/*
 * Runs the host's side: makes callers into players, checks and spreads what they say, and tells
 * newcomers how the world stands. A connection stays in callers_ until its first message, when
 * LetIn decides whether it becomes a player; only players get through to OnMessage. Their records
 * are queued at the game server, while their file messages wait for ProcessFileTransfers. Leaving
 * takes two steps: ThrowOut silences a player and posts a record, and DropPlayer clears away what
 * was kept for him.
 */
#include "game/net/session/host_session.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/fire/ruins.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_records.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/course/course.h"
#include "game/world/course/package_events.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

std::vector<Tile> BurningTiles() {
    std::vector<Tile> tiles;
    // Several flames can burn on one tile; it is listed once.
    for (FlameRecord const& flame : Flames())
        if (flame.Burns() && std::ranges::count(tiles, flame.tile) == 0) tiles.push_back(flame.tile);
    return tiles;
}

}  // namespace

// Ruins that already stand count as told, so TellOfFires reports only later ones. A guest hears of
// the older ones from TellWhatIsThere.
HostSession::HostSession(CGameServer& server, std::unique_ptr<NetworkLink> link, SessionInfo info)
    : NetworkSession(server, std::move(link)), info_(std::move(info)), ruinsTold_(Ruins().size()) {
    server.IdentifyPlayer(static_cast<int>(Link().GetLocalId()));
    server.PostEvent({.kind = EventKind::kStartPlay});
}

// One in each picture; and where somebody was just welcomed, the next one can wait a moment.
void HostSession::HandleNetworkEvents() {
    NetworkSession::HandleNetworkEvents();
    for (auto& [id, caller] : callers_) {
        if (caller.isWelcome) continue;
        // Callers from one address share an account. If it is used up, the caller stays unwelcome
        // and is tried again at the next call, while the loop goes on to others.
        caller.isWelcome = welcomes_[caller.address].Use(PlayerLimits::kWelcomes, platform::Milliseconds());
        if (caller.isWelcome) return Welcome(id);
    }
}

void HostSession::OnNetworkEvent(NetworkEvent const& event) {
    if (event.kind == NetworkEvent::Kind::kPeerJoined) {
        callers_[event.peer] = {event.address};
        return;
    }
    int const id = static_cast<int>(event.peer);
    // Taken out of the map whether he speaks or leaves, so the question of letting him in comes up
    // once for each connection.
    auto const caller = callers_.extract(event.peer);
    bool const speaks = event.kind == NetworkEvent::Kind::kMessage;
    if (caller && speaks) {
        if (!LetIn(id, caller.mapped().address))
            Link().RemoveConnection(event.peer);
        else if (!caller.mapped().isWelcome)
            Welcome(event.peer);
    }
    // Stops those who weren't let in as well as those thrown out, whose later messages must not
    // come behind their farewell.
    if (!Players().Contains(id) || thrownOut_.contains(id)) return;
    speaks ? OnMessage(event.message) : ThrowOut(id);
}

bool HostSession::LetIn(int id, platform::IpAddress address) {
    // The visit is charged before the table is asked, so it counts even when there is no room for
    // the player.
    return visits_[address].Use(PlayerLimits::kVisits, platform::Milliseconds()) &&
           Players().InsertPlayer(id);
}

void HostSession::OnMessage(ConnBuf const& message) {
    ConnectionId const guest = message.peerId;
    bool const isTalk = message.code == MessageCode::kChat || message.code == MessageCode::kPlayerName ||
                        message.code == MessageCode::kPlayerInfoRequest;
    // Talk above the limit is dropped without an answer. Event records and file messages don't
    // draw on this account.
    if (isTalk && !talk_[guest].Use(PlayerLimits::kTalk, platform::Milliseconds())) return;
    switch (message.code) {
        case MessageCode::kChat:
            if (auto const chat = ChatMessage::From(message)) {
                ShowChat(*chat);
                SendChat(*chat);
            }
            return;
        case MessageCode::kEvents:
            // A copy, because the sender is overwritten with the connection's id: what the guest
            // wrote there has no effect. The origin stays, and MayGuestSay checks it.
            for (ServerEvent event : UnpackEvents(message)) {
                event.sender = guest;
                if (MayGuestSay(event, guest)) server_.QueueIncomingEvent(event);
            }
            return;
        case MessageCode::kPlayerName:
            // A guest can name only himself; a name for any other id is ignored.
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
    // A player may have been dropped since his message was put aside; then it is thrown away.
    for (ConnBuf const& message : std::exchange(fileMessages_, {}))
        if (Players().Contains(static_cast<int>(message.peerId))) Files().Dispatch(message);
    NetworkSession::ProcessFileTransfers();
}

// The order matters to the guest: he takes the first name he hears for the host's, so the host
// introduces himself before the others. The packages come after the session info, and the guest
// keeps their tiles until he has the city.
void HostSession::Welcome(ConnectionId caller) {
    Introduce(server_.LocalPlayerId(), caller);
    for (auto const& [id, other] : Players().Entries())
        if (other.identified) Introduce(id, caller);
    Link().SendMsg(info_.ToMessage(), caller);
    SendEventToPlayer(caller, PlayerNotice{EventKind::kIdentifyPlayer, static_cast<int>(caller)}.ToEvent());
    SendEventToPlayer(caller, {.kind = EventKind::kStartPlay});
    std::vector<ServerEvent> packages;
    for (CoursePickup const& package : Course().Pickups())
        packages.push_back(InOwnName(PackagePlaced{package.tile}.ToEvent()));
    if (!packages.empty()) Link().SendMsg(PackEvents(packages), caller);
}

void HostSession::Introduce(int playerId, ConnectionId to) {
    // Requests can name any id; only the host and present players are introduced.
    if (playerId != server_.LocalPlayerId() && !Players().Contains(playerId)) return;
    Link().SendMsg(PlayerNameMessage{playerId, server_.GetPlayerName(playerId), TextEnd::kZero}.ToMessage(),
                   to);
    for (ServerEvent const& record : ReportLook(playerId)) SendEventToPlayer(to, record);
}

void HostSession::TellWhatIsThere(ConnectionId newcomer) {
    // Each newcomer is told once, even if he asks for the start pack again. DropPlayer forgets
    // him, so the same id can be told anew.
    if (!informed_.insert(newcomer).second) return;
    std::vector<ServerEvent> records;
    WorldObjects().ForEach([&](ObjectCreatedEvent const& created, ObjectStateEvent const& state) {
        // Creation goes before state, so the object is there when its state arrives.
        for (ServerEvent record : {created.ToEvent(), state.ToEvent()}) {
            record = InOwnName(record);
            // InOwnName has made the host the origin, but an object belongs to the driver in whose
            // range of ids it lies. With 100 ids to a driver, object 512 would be driver 5's. The
            // sender remains the host.
            record.origin = static_cast<std::uint32_t>(created.id / kObjectIdsPerDriver);
            records.push_back(record);
        }
    });
    for (Tile const tile : Ruins()) records.push_back(InOwnName(DemolitionEvent{tile}.ToEvent()));
    for (Tile const tile : BurningTiles()) records.push_back(InOwnName(FireEvent{tile}.ToEvent()));
    if (!records.empty()) Link().SendMsg(PackEvents(records), newcomer);
}

void HostSession::TellOfFires() {
    std::vector<Tile> const& ruins = Ruins();
    // The count goes down with the list: with 5 told and 3 ruins left it becomes 3 and nothing is
    // sent; a fourth ruin is then sent alone.
    for (ruinsTold_ = std::min(ruinsTold_, ruins.size()); ruinsTold_ < ruins.size(); ++ruinsTold_)
        QueueOutgoingEvent(InOwnName(DemolitionEvent{ruins[ruinsTold_]}.ToEvent()));
    std::vector<Tile> burning = BurningTiles();
    for (Tile const tile : burning)
        if (std::ranges::count(firesTold_, tile) == 0)
            QueueOutgoingEvent(InOwnName(FireEvent{tile}.ToEvent()));
    // Replaced, not added to: a tile that has gone out is forgotten, and is told again if it burns
    // once more.
    firesTold_ = std::move(burning);
}

void HostSession::QueueOutgoingEvent(ServerEvent const& event) {
    // The host notes arrivals as records go out and a guest as they come in, so both follow the
    // order of the host's records.
    NoteWhoIsOnRoad(event);
    NetworkSession::QueueOutgoingEvent(event);
}

void HostSession::SendEventToPlayer(ConnectionId to, ServerEvent const& event) {
    ServerEvent const record = InOwnName(event);
    Link().SendMsg(PackEvents({&record, 1}), to);
}

// As a record, so that it comes behind the last that he has said.
void HostSession::ThrowOut(int id) {
    // Further calls for the same player post nothing until DropPlayer has taken the mark away.
    if (thrownOut_.insert(id).second)
        server_.PostEvent(PlayerNotice{EventKind::kPlayerDropped, id}.ToEvent());
}

void HostSession::DropPlayer(int id) {
    thrownOut_.erase(id);
    informed_.erase(static_cast<ConnectionId>(id));
    // The marks above are cleared in any case; the rest is done only for someone who was in the
    // table.
    if (!Players().DropPlayer(id)) return;
    Ammo().RemovePacksOf(id);
    talk_.erase(static_cast<ConnectionId>(id));
    Files().ClearConnection(static_cast<ConnectionId>(id));
    Link().RemoveConnection(static_cast<ConnectionId>(id));
}

}  // namespace tarmavox
