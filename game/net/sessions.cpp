// The game server's beginnings and ends of network games.
#include "game/base/debug.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "game/net/session/host_session.h"
#include "game/net/transports/dp_com_mgr.h"
#include "game/net/transports/np_client_mgr.h"
#include "game/net/transports/np_server_mgr.h"
#include "game/vehicles/drivers/player_driver.h"
#include "texts/game/menus.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

// The host isn't counted, which makes nine players, as many as PlayerTable has room for.
constexpr std::size_t kTcpGuests = 8;
constexpr int kSearches = 3;

}  // namespace

std::string SessionNameOf(std::string const& hostName) {
    // The name is cut first, so that the ending looked at below is the one that will be shown.
    std::string const name = hostName.substr(0, kLongestPlayerName);
    // "Lars" takes the text for names in s, "Ann" the other one.
    bool const endsInS = name.ends_with('s') || name.ends_with('S');
    return FormatText(LocalText(endsInS ? text::kGameOfNameInS : text::kGameOf), name);
}

void CGameServer::SetSessionCity(std::string const& fileName, FileSignature const& signature) {
    // BeginSession copies both into the host's SessionInfo, so they have to be set before hosting.
    // A later change doesn't reach a session that already runs.
    sessionCityName_ = fileName;
    sessionCitySignature_ = signature;
}

bool CGameServer::HostTcpGame() {
    // The running session goes before the new link is opened. If opening fails, the player is left
    // alone and not in his old game.
    EndNetworkSession();
    return BeginSession(NetworkRole::kHost,
                        OpenLink<NPServerMgr>(NetworkLink::Side::kHost,
                                              [](auto& manager) { return manager.Init(kTcpGuests); }));
}

bool CGameServer::JoinTcpGame(std::string const& address) {
    EndNetworkSession();
    // GiveUpJoining leaves this flag set, so a new attempt has to clear it before it waits for
    // anything.
    gaveUpJoining_ = false;
    return BeginSession(NetworkRole::kGuest,
                        OpenLink<NPClientMgr>(NetworkLink::Side::kGuest, [&](auto& manager) {
                            return manager.Connect(address, keepWaiting_);
                        }));
}

bool CGameServer::HostDirectPlayGame(int maxPlayers) {
    EndNetworkSession();
    return BeginSession(NetworkRole::kHost, OpenLink<DPComMgr>(NetworkLink::Side::kHost, [&](auto& manager) {
                            return manager.Host(SessionNameOf(LocalPlayerName()), maxPlayers);
                        }));
}

bool CGameServer::JoinDirectPlayGame(std::string const& hostAddress) {
    EndNetworkSession();
    gaveUpJoining_ = false;
    searched_.clear();
    // Without an address the whole local network is asked. With one, only that host is, and a name
    // that can't be resolved leaves the list empty.
    if (hostAddress.empty())
        searched_ = platform::BroadcastAddresses();
    else if (auto const host = platform::ResolveAddress(hostAddress, keepWaiting_))
        searched_ = {*host};
    // True means only that there is somebody to ask. ListSessions does the asking, and
    // JoinSelectedSession then takes an index into what it found.
    return !searched_.empty();
}

bool CGameServer::ListSessions() {
    foundSessions_.clear();
    // Stops at the first search that finds something. Three searches without a result still count
    // as success, with an empty list; false is kept for a search that couldn't be made or was
    // given up.
    for (int search = 0; search < kSearches && foundSessions_.empty(); ++search) {
        auto found = DPComMgr::EnumSessions(searched_, keepWaiting_);
        if (!found) return false;
        foundSessions_ = std::move(*found);
    }
    return true;
}

bool CGameServer::JoinSelectedSession(std::size_t index) {
    if (index >= foundSessions_.size()) return false;
    platform::FoundSession const chosen = foundSessions_[index];
    gaveUpJoining_ = false;
    // A failed join returns from BeginSession before anything of the current game is touched, and
    // the list of found sessions remains for another choice.
    return BeginSession(NetworkRole::kGuest,
                        OpenLink<DPComMgr>(NetworkLink::Side::kGuest, [&](auto& manager) {
                            return manager.Join(chosen, keepWaiting_);
                        }));
}

bool CGameServer::BeginSession(NetworkRole role, std::unique_ptr<NetworkLink> link) {
    // All that follows discards the current game, so the link has to stand first.
    if (!link) return false;
    EndNetworkSession();
    HandleMessages();  // what was posted alone, and under the old id, stays here
    // The density is a setting for the coming game. It is kept aside here and put back after the
    // two resets, before the multiplier is taken from it.
    int const density = packageDensity_;
    ResetGameState();
    StartPlayKind2();
    packageDensity_ = density;
    role_ = role;
    if (PlayerDriver()) PlayerDriver()->SetAuxValue(0);  // his kills
    // Only a host multiplies packs: with a density of 3 he gets 3, a guest gets 0.
    Above().weapons->SetPackMultiplier(role == NetworkRole::kHost ? packageDensity_ : 0);
    if (role == NetworkRole::kHost)
        session_ = std::make_unique<HostSession>(
            *this, std::move(link),
            SessionInfo{sessionCitySignature_, startingMoney_, bounty_, sessionCityName_});
    else
        session_ = std::make_unique<GuestSession>(*this, std::move(link));
    DebugPrintf(role == NetworkRole::kHost ? "Host Mode" : "Guest Mode");
    return true;
}

// Nobody else may touch the world while another thread makes it: the session ends once the city stands.
void CGameServer::GiveUpJoining() {
    // Set even when no session is ended here, as during a connection attempt that has no
    // GuestSession yet.
    gaveUpJoining_ = true;
    if (Guest() && Guest()->IsJoining() && CurrentMode() != GameMode::CityLoading) EndNetworkSession();
}

void CGameServer::EndNetworkSession() {
    // Leaving sets the role to kNone, so at most one of the two branches runs. Without a session
    // neither does, which lets callers end one without asking first.
    if (role_ == NetworkRole::kGuest) LeaveGuestMode();
    if (role_ == NetworkRole::kHost) LeaveHostMode();
}

void CGameServer::LeaveGuestMode() {
    CloseSession();
    // A guest plays under an id that the host gave him. He goes back to 0 after the session is
    // closed and before PlayOnAlone resets play. A host needs no such step.
    IdentifyPlayer(0);
    PlayOnAlone(text::kGuestModeShutdown);
}

void CGameServer::LeaveHostMode() {
    CloseSession();
    PlayOnAlone(text::kHostModeShutdown);
}

void CGameServer::CloseSession() {
    role_ = NetworkRole::kNone;
    // The exchange empties session_ before the players are cleared, so whatever looks at it while
    // their cars vanish finds no session. The old one lives until the end of this statement, long
    // enough for Clear.
    std::exchange(session_, nullptr)->Players().Clear();
}

// The weapons post that they fall silent: the player has his own id again by then.
void CGameServer::PlayOnAlone(int textId) {
    ResetPlay();
    DebugPrintf("Standalone Mode");
    Above().dashboard->ShowMessageById(kPlainMessage, textId);
}

GuestSession* CGameServer::Guest() const {
    // The cast is unchecked and rests on BeginSession, which makes a GuestSession for the role
    // kGuest. Role and session must change together.
    return role_ == NetworkRole::kGuest ? static_cast<GuestSession*>(session_.get()) : nullptr;
}

void CGameServer::RegisterSessionEvents() {
    RegisterHandler(EventKind::kStartPlay, [this](ServerEvent const&) { StartPlayKind2(); });
    RegisterHandler(EventKind::kIdentifyPlayer, [this](ServerEvent const& event) {
        // A record can be handled when no session is left, or carry a negative id; both are passed
        // over. The same holds for dropped players below.
        if (auto const notice = PlayerNotice::From(event); notice && session_)
            session_->IdentifyPlayer(notice->playerId);
    });
    RegisterHandler(EventKind::kPlayerDropped, [this](ServerEvent const& event) {
        if (auto const notice = PlayerNotice::From(event); notice && session_)
            session_->DropPlayer(notice->playerId);
    });
}

// --- The players as people ---

std::string CGameServer::LocalPlayerName() const {
    // The usual name is filled in at each call and not stored, so it follows the language.
    return localPlayerName_.empty() ? LocalText(text::kUsualName) : localPlayerName_;
}

std::string CGameServer::GetPlayerName(int id) {
    if (id == LocalPlayerId()) return LocalPlayerName();
    // Contains is asked first because at() throws for an unknown id. Strangers get the usual name.
    return session_ && session_->Players().Contains(id) ? session_->Players().Entries().at(id).name
                                                        : LocalText(text::kUsualName);
}

void CGameServer::SendChat(std::string const& line) {
    // The speaker's name is made part of the line here, in his own language, and counts towards
    // the 255 bytes that a chat message may have. Alone, nothing is sent.
    if (session_) session_->SendChat({FormatText(LocalText(text::kSays), LocalPlayerName(), line)});
}

void CGameServer::NoteUnidentifiedPlayer(int id) {
    if (Guest()) Guest()->NoteUnidentifiedPlayer(id);
}

}  // namespace tarmavox
