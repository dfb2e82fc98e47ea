/*
 * Takes a guest from the first contact with a host into play, and then passes the host's records
 * to the game server. stage_ moves forward only: the session info leads to the city,
 * RequestCityInfo to the start pack, and the received pack to play. The stage also decides whether
 * a record is dropped, held back or queued. Between the stages the program is told by thread codes
 * and calls back when it needs the city or has entered it. Once over_ is set, nothing more from
 * the host is handled.
 */
#include "game/net/session/guest_session.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/events/game_modes.h"
#include "game/events/thread_codes.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_records.h"
#include "game/net/session/session_city.h"
#include "game/world/course/course.h"
#include "game/world/course/package_events.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

using enum EventKind;

// No host gives it out, and it is none of the ids that stand for "nobody" and "the car's own driver".
constexpr int kJoiningId = -3;
constexpr std::uint32_t kWelcomeWithinMs = 42'000;  // as long as a file transfer bears a silence
constexpr std::size_t kMostHeldRecords = 10'000;

}  // namespace

GuestSession::GuestSession(CGameServer& server, std::unique_ptr<NetworkLink> link)
    : NetworkSession(server, std::move(link)), beganMs_(platform::Milliseconds()) {
    // This must come first: HasId() compares with kJoiningId, and with any other id in place the
    // call below would return at once. If the link has no positive id yet, the guest goes on
    // without one until he is told.
    server.IdentifyPlayer(kJoiningId);
    IdentifyPlayer(static_cast<int>(Link().GetLocalId()));
}

// --- Players ---

bool GuestSession::HasId() const {
    return server_.LocalPlayerId() != kJoiningId;
}

void GuestSession::IdentifyPlayer(int newId) {
    // The first positive id stays for the whole session; later ones are ignored. An id that
    // another player already has can't be taken, and the session ends.
    if (HasId() || newId <= 0) return;
    if (Players().Contains(newId)) return LoseHost();
    server_.IdentifyPlayer(newId);
    Link().SetLocalId(static_cast<ConnectionId>(newId));
    Link().SendToServer(
        PlayerNameMessage{newId, server_.LocalPlayerName(), TextEnd::kEndOfMessage}.ToMessage());
    for (ServerEvent const& record : ReportLook(newId)) QueueOutgoingEvent(record);
    // The id and the session info can come in either order. Whichever is second asks for the city:
    // here when the info was first, in OnSessionInfo when the id was.
    if (stage_ == Stage::kGettingCity) PostThreadCode({ThreadCode::CityRequested});
}

void GuestSession::DropPlayer(int id) {
    if (id == server_.LocalPlayerId()) return LoseHost();
    Players().DropPlayer(id);
}

void GuestSession::NoteUnidentifiedPlayer(int id) {
    // Known and unidentified players together stay within kMostOthers, so a stream of unknown ids
    // can't let the set grow. An id already noted isn't logged again.
    bool const hasPlace = Players().Entries().size() + unidentified_.size() < PlayerTable::kMostOthers;
    if (CurrentMode() != GameMode::Driving || !hasPlace || !unidentified_.insert(id).second) return;
    DebugPrintf("Received Unidentified Player %d", id);
}

void GuestSession::RequestPlayerInfo() {
    // The set is emptied by the exchange, so each id is asked for once; if no answer comes, it can
    // be noted and asked for anew.
    for (int const id : std::exchange(unidentified_, {})) {
        DebugPrintf("Requesting Information for player %d", id);
        Link().SendToServer(PlayerInfoRequest{server_.LocalPlayerId(), id}.ToMessage());
    }
}

// What a guest does before he is in the host's city is nobody's business.
void GuestSession::QueueOutgoingEvent(ServerEvent const& event) {
    // His look goes out as soon as he has an id, even while he is joining, so that others can be
    // shown his car. Other records are dropped until he plays, not kept for later.
    bool const isLook = event.kind == kVehicleModel || event.kind == kVehicleSkin;
    if (HasId() && (isLook || !IsJoining())) NetworkSession::QueueOutgoingEvent(event);
}

// --- What the host says ---

void GuestSession::OnNetworkEvent(NetworkEvent const& event) {
    if (over_) return;
    // The only other end of a guest's link is the host, so whatever isn't a message is taken as
    // his loss.
    if (event.kind != NetworkEvent::Kind::kMessage) return LoseHost();
    ConnBuf const& message = event.message;
    switch (message.code) {
        case MessageCode::kChat:
            if (auto const chat = ChatMessage::From(message)) ShowChat(*chat);
            return;
        case MessageCode::kEvents:
            for (ServerEvent const& record : UnpackEvents(message)) OnRecord(record);
            return;
        case MessageCode::kPlayerName:
            if (auto const named = PlayerNameMessage::From(message);
                named && named->playerId != server_.LocalPlayerId()) {
                if (hostName_.empty()) hostName_ = named->name;  // he introduces himself first
                Players().InsertPlayer(named->playerId);
                Players().NamePlayer(named->playerId, named->name);
            }
            return;
        case MessageCode::kFile:
            return Files().Dispatch(message);
        case MessageCode::kSessionInfo:
            if (auto const info = SessionInfo::From(message)) OnSessionInfo(*info);
            return;
        default:
            return;
    }
}

void GuestSession::OnRecord(ServerEvent const& record) {
    // Comes before the filter below, because the guest's own positions also have to take their
    // place in the order of arrival that MakeWayOnArrival goes by.
    NoteWhoIsOnRoad(record);
    auto const self = static_cast<std::uint32_t>(server_.LocalPlayerId());
    // The host sends everything to everybody; the own records have been handled already.
    if (record.sender == self || (record.origin == self && IsGuestsKind(record.kind))) return;
    // Relies on the order of the stages in the enum: both stages before kGettingStartPack are
    // without the host's city.
    if (stage_ < Stage::kGettingStartPack) return OnRecordWithoutCity(record);
    bool const isAboutPack = record.kind == kAmmoPackPlaced || record.kind == kAmmoPackRemoved;
    if (stage_ == Stage::kPlaying || !isAboutPack) return server_.QueueIncomingEvent(record);
    // Records from before the host made the pack are already in it and are dropped here. Later
    // ones wait until the pack has been read, at most 10,000 of them.
    if (IsStartPackUnderWay() && packsSinceStartPack_.size() < kMostHeldRecords)
        packsSinceStartPack_.push_back(record);
}

// Only what lasts is of use; the rest would happen in the wrong city.
void GuestSession::OnRecordWithoutCity(ServerEvent const& record) {
    switch (record.kind) {
        case kPackagePlaced:
        case kPickupGranted:
            if (auto const package = PackagePlaced::From(record)) {
                // Keeps the set as the host's course stands: a package placed at 3, 4 goes in, and
                // one granted there takes it out again. Placing the same tile twice changes
                // nothing.
                std::pair const tile{package->tile.x, package->tile.y};
                if (record.kind == kPackagePlaced)
                    hostsPackages_.insert(tile);
                else
                    hostsPackages_.erase(tile);
            }
            return;
        case kDriverState:
        case kIdentifyPlayer:
        case kStartPlay:
        case kPlayerDropped:
        case kApplyVehicleSpec:
        case kVehicleModel:
        case kVehicleSkin:
            return server_.QueueIncomingEvent(record);
        default:
            return;
    }
}

// --- Joining ---

void GuestSession::OnSessionInfo(SessionInfo const& info) {
    // Only the first welcome counts; another would set cash and city back in the middle of
    // joining. The city's name is checked before anything is stored, since files are looked up by
    // it.
    if (stage_ != Stage::kAwaitingWelcome) return;
    if (!IsCityName(info.cityName)) return FailJoin();
    stage_ = Stage::kGettingCity;
    info_ = info;
    server_.SetStartingMoney(info.startingMoney);
    server_.SetBounty(info.bounty);
    Player().SetCash(info.startingMoney);
    // Loading the city takes its time, and a host bears no long silence from a caller.
    if (HasId()) PostThreadCode({ThreadCode::CityRequested});
}

std::optional<std::filesystem::path> GuestSession::FindSessionCity() const {
    return receivedCity_ ? receivedCity_ : FindCityFile(info_.cityName, info_.citySignature);
}

bool GuestSession::HasOtherCityOfThatName() const {
    // With an error code exists() doesn't throw; a path that can't be examined counts as no city.
    std::error_code ignored;
    std::string const file = NamesOfHostsCity(info_.cityName, info_.citySignature)[0];
    return std::filesystem::exists(GetPath(DirCities, file), ignored);
}

void GuestSession::RequestSessionCity() {
    if (stage_ != Stage::kGettingCity) return;
    Files().StartReceive({info_.citySignature[0], info_.cityName, TransferDescriptor::kCityFile}, 0,
                         CommFileTransfer::Content::kKeep);
}

void GuestSession::RequestCityInfo() {
    if (stage_ != Stage::kGettingCity) return;
    stage_ = Stage::kGettingStartPack;
    // The roads are there now, so the collected tiles go onto the course and the set is left
    // empty. From this stage on, package records go straight to the server.
    for (auto const& [x, y] : std::exchange(hostsPackages_, {})) Course().AddPickupAt({x, y});
    Files().StartReceive({0, "", TransferDescriptor::kCityStartPack}, 0, CommFileTransfer::Content::kKeep);
}

// The host has made it: what he says from now on isn't in it.
bool GuestSession::IsStartPackUnderWay() {
    return std::ranges::any_of(Files().Transfers(), [](CommFileTransfer const& transfer) {
        return transfer.IsWanted() && (transfer.IsEngaged() || transfer.HasEnded());
    });
}

void GuestSession::ProcessFileTransfers() {
    // The time runs from the start of the session and covers only the welcome and the id, not the
    // transfers after them. Exactly 42,000 ms still pass, 42,001 don't. FailJoin may be called in
    // each round, as it posts its code once.
    if ((stage_ == Stage::kAwaitingWelcome || !HasId()) &&
        platform::Milliseconds() - beganMs_ > kWelcomeWithinMs)
        FailJoin();
    for (CommFileTransfer const& transfer : Files().Transfers())
        if (transfer.IsWanted()) SetNoticeProgress(100 * transfer.GetProgress());
    NetworkSession::ProcessFileTransfers();
}

void GuestSession::OnTransferEnded(CommFileTransfer const& transfer) {
    // Transfers that this side didn't want have no part in joining. A wanted one that fails ends
    // it, whether it was the city or the start pack.
    if (over_ || !transfer.IsWanted()) return;
    if (transfer.GetStatus() != CommFileState::kFinishedOK) return FailJoin();
    if (transfer.Descriptor().fileKind == TransferDescriptor::kCityFile)
        return OnCityFileReceived(transfer.Received());
    OnStartPackReceived(transfer.Received());
}

void GuestSession::OnCityFileReceived(Bytes const& packed) {
    receivedCity_ = StoreReceivedCity(packed, info_, hostName_);
    // The same thread code as before the transfer: when the program asks again, FindSessionCity
    // gives the city just stored. If it couldn't be stored, joining fails.
    receivedCity_ ? PostThreadCode({ThreadCode::CityRequested}) : FailJoin();
}

void GuestSession::OnStartPackReceived(Bytes const& pack) {
    if (!HasId()) return FailJoin();
    ByteReader in(pack);
    // The pack is the older state, so it is read first, and the records held back since then
    // follow in the order they came. The other way round, the pack could undo what they tell.
    Course().GetCityInitPack(in);
    stage_ = Stage::kPlaying;
    for (ServerEvent const& record : std::exchange(packsSinceStartPack_, {}))
        server_.QueueIncomingEvent(record);
    PostThreadCode({ThreadCode::CityReceived});
}

void GuestSession::FailJoin() {
    // The exchange lets only the first ending speak: after a failed join no lost connection is
    // reported, nor the other way round.
    if (!std::exchange(over_, true)) PostThreadCode({ThreadCode::JoinFailed});
}

void GuestSession::LoseHost() {
    if (!std::exchange(over_, true)) PostThreadCode({ThreadCode::ConnectionLost, IsJoining()});
}

}  // namespace tarmavox
