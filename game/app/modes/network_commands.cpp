/*
 * Leads the player into a network game as host or guest, and out again. HandleNetworkCommand picks
 * a handler by the window's id; the handler reads the message and the chosen item, then switches
 * the mode or opens the next box. A host chooses a city and sets his options before he reaches the
 * garage. A guest gives a name and an address and picks a session, and the rest of his way waits
 * for answers from the network.
 */
#include "game/app/modes/network_commands.h"

#include "game/app/city_files.h"
#include "game/app/modes/mode_switch.h"
#include "game/base/language.h"
#include "game/career/player.h"
#include "game/citylife/records/campaign.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "game/screens/menus/menus.h"
#include "game/screens/mode_screens.h"
#include "game/screens/network/server_options_window.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "platform/text.h"
#include "texts/game/menus.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

constexpr int kLongestAddress = 63;

void ShowFailure() {
    ShowMessageBoxById(kNoticeBox, text::kNetworkFailed, kOk);
}

// The server and the new career get the same name. What belongs to the career, such as the host's
// cash, has to be set after this.
void BecomeNetworkPlayer(std::string const& name) {
    GameServer().SetLocalPlayerName(name);
    Player().CreateCareer(name, GameKind::kNetworkGame);
}

void NetworkMenuCommand(int message, int item) {
    enum Item { kJoinGame, kNewGame };
    if (message == kMenuCancelled) return SwitchTo(GameMode::MainMenu);
    if (item == kNewGame) return SwitchTo(GameMode::HostMenu);
    std::string name;
    if (ShowMessageWindow(LocalText(text::kAskGuestForName), name) != kOk) return;
    // A confirmed but empty name becomes the usual one; a cancelled box has already returned.
    BecomeNetworkPlayer(name.empty() ? LocalText(text::kUsualName) : name);
    SwitchTo(GameMode::ConnectionMenu);
}

// --- The host ---

void HostMenuCommand(int message) {
    if (message == kMenuCancelled) return SwitchTo(GameMode::NetworkMenu);
    // A career under the usual name serves while the city is chosen. HostOptionsCommand creates it
    // again with the name from the options.
    Player().CreateCareer(LocalText(text::kUsualHostName), GameKind::kNetworkGame);
    FileError const error = ChooseAndLoadCity();
    // Cancelling is no failure: the player stays in the host menu without a message.
    if (error == FileError::kCancelled) return;
    if (error != FileError::kNone) return ShowFailure();
    std::string const city = platform::FromUtf8(CurrentCampaign().cityFile.filename().string());
    WindowManager().ScreenRoot()->Add<ServerOptionsWindow>(city).Initialize();
}

void HostOptionsCommand(ServerOptionsWindow& window, int message) {
    // Copied before Close, after which the window is not touched again.
    NetworkOptions const options = window.Options();
    window.Close();
    if (message == kMenuCancelled) return;
    CGameServer& server = GameServer();
    PlacePlayerAtStart();
    BecomeNetworkPlayer(options.name);
    server.SetStartingMoney(options.startingMoney);
    server.SetPackageDensity(options.packageDensity);
    server.SetBounty(options.bounty);
    Player().SetCash(options.startingMoney);
    // Hosting comes last, when money, density and bounty are already with the server. If it fails,
    // the host menu is still the current mode.
    server.HostDirectPlayGame(options.players) ? SwitchTo(GameMode::Garage) : ShowFailure();
}

// --- A guest. Once he has joined, thread codes lead him on. ---

void ConnectionMenuCommand(int message) {
    if (message == kMenuCancelled) return SwitchTo(GameMode::NetworkMenu);
    static std::string address;  // he will want the same host again
    // The box edits a copy, so cancelling keeps the address of the last confirmed try.
    std::string typed = address;
    if (ShowMessageWindow(LocalText(text::kAskForAddress), typed, kLongestAddress) != kOk) return;
    std::erase(typed, ' ');
    address = typed;

    ShowNoticeById(text::kConnectingToServer);
    // Sessions are listed only if joining the host succeeded. The notice stands open meanwhile,
    // and its own message leads to GiveUpJoining.
    bool const searched = GameServer().JoinDirectPlayGame(address) && GameServer().ListSessions();
    CloseNotice();
    // Asked before the failure is reported: a player who gave up himself gets no error box.
    if (GameServer().GaveUpJoining()) return;
    if (!searched) return ShowFailure();
    SwitchTo(GameMode::SessionList);
    // Shown after the switch, so that it belongs to the session list; its answer leads back to the
    // connection menu.
    if (GameServer().FoundSessions().empty()) ShowMessageBoxById(kNoSessionsBox, text::kNoSessionsFound, kOk);
}

void SessionListCommand(int message, int item) {
    if (message == kMenuCancelled) return SwitchTo(GameMode::ConnectionMenu);
    ShowNoticeById(text::kConnectingToServer);
    PlacePlayerAtStart();
    // On success the notice stays open. It is closed later, when the session's city is missing or
    // the garage opens.
    if (GameServer().JoinSelectedSession(static_cast<std::size_t>(item))) return;
    CloseNotice();
    if (!GameServer().GaveUpJoining()) ShowFailure();
}

void AnswerMissingCity(int answer) {
    Resume();
    GuestSession* const guest = GameServer().Guest();
    // The session may have ended while the question stood open. That case and a refusal both end
    // in the main menu.
    if (!guest || answer != kYes) return ReturnToMainMenu();
    guest->RequestSessionCity();
    ShowNoticeById(text::kConnectingToServer);
}

}  // namespace

// One line for each window.
// clang-format off
bool HandleNetworkCommand(GraphicWindow& sender, int senderId, int message, int value) {
    switch (senderId) {
        case kNetworkMenuId: NetworkMenuCommand(message, value); return true;
        case kHostMenuId: HostMenuCommand(message); return true;
        // The cast rests on the id: a window that sends kId must be a ServerOptionsWindow.
        case ServerOptionsWindow::kId: HostOptionsCommand(static_cast<ServerOptionsWindow&>(sender), message); return true;
        case kJoinMenuId: ConnectionMenuCommand(message); return true;
        case kSessionMenuId: SessionListCommand(message, value); return true;
        case kNoSessionsBox: Resume(); SwitchTo(GameMode::ConnectionMenu); return true;
        case kOpenNotice: GameServer().GiveUpJoining(); return true;
        case kMissingCityBox: AnswerMissingCity(message); return true;
        default: return false;
    }
}
// clang-format on

void OpenChatBox() {
    std::string line;
    if (ShowMessageWindow(LocalText(text::kAskForChat), line) == kOk) GameServer().SendChat(line);
}

void ReturnToMainMenu() {
    // The session ends first, then the modes are left from the top down. Leaving pops one mode at
    // a time, which ends the loop. The player is reset after that, because leaving a drive or a
    // garage still uses his vehicle.
    GameServer().EndNetworkSession();
    while (!ModeStack().empty()) LeaveMode(CurrentMode());
    DestroyScreen();
    ClearPauses();
    Player().Reset();
    EnterMode(GameMode::MainMenu);
}

}  // namespace tarmavox
