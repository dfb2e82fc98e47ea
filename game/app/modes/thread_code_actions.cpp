/*
 * Takes a joining guest onward, or back out, as messages from the network arrive. A requested city
 * is loaded or, if it is missing, asked about; once the city has been received, the garage opens.
 * The session can end between these steps, so they look the guest up again instead of relying on
 * an earlier check.
 */
#include "game/app/modes/thread_code_actions.h"

#include "game/app/city_files.h"
#include "game/app/modes/network_commands.h"
#include "game/base/debug.h"
#include "game/display/boxes.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

// The list of games is still there. Whoever came from a drive has lost the city that he drove in.
void LeaveSessionCity() {
    if (IsDriveMode(CurrentMode())) return ReturnToMainMenu();
    CloseNotice();
    GameServer().EndNetworkSession();
}

// The session may have ended since the code was posted.
void EnterSessionCity() {
    if (!GameServer().Guest()) return;
    auto const city = GameServer().Guest()->FindSessionCity();
    if (!city) {
        DebugPrintf("Asking for the host's city");
        CloseNotice();
        int const question =
            GameServer().Guest()->HasOtherCityOfThatName() ? text::kFetchOtherCity : text::kFetchCityFromHost;
        // The answer comes back through HandleNetworkCommand to AnswerMissingCity, so nothing more
        // is done here.
        ShowMessageBoxById(kMissingCityBox, question, kYes | kNo);
        return;
    }
    bool const entered = LoadCityFile(*city) == FileError::kNone;
    // The player can give up while the city loads, which goes before success or failure of the
    // loading.
    if (GameServer().GaveUpJoining()) return LeaveSessionCity();
    // Looked up anew, since the session may have ended during the loading. A city that failed to
    // load ends the join.
    if (GuestSession* const guest = GameServer().Guest())
        entered ? guest->RequestCityInfo() : guest->FailJoin();
}

void EnterGarageAsGuest() {
    if (!GameServer().Guest()) return;
    CloseNotice();
    // A drive stays below the garage and goes on afterwards. Any other mode is left first, so that
    // leaving the garage begins a new drive.
    if (CurrentMode() != GameMode::Driving) LeaveMode(CurrentMode());
    EnterMode(GameMode::Garage);
}

}  // namespace

void ActOnThreadCode(ThreadMessage const& message) {
    switch (message.code) {
        case ThreadCode::CityRequested:
            return EnterSessionCity();
        case ThreadCode::CityReceived:
            return EnterGarageAsGuest();
        case ThreadCode::JoinFailed:
            DebugPrintf("Shutting down in THREADCODE_NETJOIN_FAILED");
            // Comes before the box, because leaving the modes takes down the screens that hold
            // such windows.
            ReturnToMainMenu();
            ShowMessageBoxById(kNoticeBox, text::kJoinTimedOut, kOk);
            return;
        case ThreadCode::ConnectionLost:
            // In a game that is already under way the player is told and stays where he is.
            if (message.whileJoining) ReturnToMainMenu();
            ShowMessageBoxById(kNoticeBox, text::kConnectionLost, kOk);
            return;
    }
}

}  // namespace tarmavox
