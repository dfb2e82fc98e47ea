/*
 * Sorts the messages of boxes and windows by the sender's id and decides when the program ends.
 * Plain notices let the game go on, failures of the city or the drive quit, and ids unknown here
 * pass to the option, network and remaining handlers in turn.
 */
#include "game/app/notifications.h"

#include "game/app/modes/menu_commands.h"
#include "game/app/modes/network_commands.h"
#include "game/app/modes/option_screens.h"
#include "game/app/modes/play_menu_commands.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/screens/drive/play_menu.h"
#include "platform/messages.h"
#include "texts/game/general.h"

namespace tarmavox {

void QuitRequest() {
    GraphicWindow const* const root = WindowManager().ScreenRoot();
    // There may be no root window yet. A second request while the quit box is open ends the
    // program without asking again.
    bool const asked = root && root->FindChild(kQuitBox);
    GameMode const mode = CurrentMode();
    // Relies on the order of GameMode: modes before Driving count as having nothing to lose.
    bool const hasWork = mode >= GameMode::Driving && mode != GameMode::CityLoading && !IsFilmMode(mode);
    if (asked || !hasWork) return platform::PostQuit();
    ShowMessageBoxById(kQuitBox, text::kSureToQuit, kYes | kNo);
}

bool CGameApp::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    switch (senderId) {
        case kFileErrorBox:
        case kNoticeBox:
        case kMissingEpisodeCityBox:
            Resume();
            return true;
        case kCityFailureBox:
        case kDriveFailureBox:
            platform::PostQuit();
            return true;
        case kQuitBox:
            // Either answer takes the pause back, even when the program then quits.
            Resume();
            if (message == kYes) platform::PostQuit();
            return true;
        case HovraniPlayMenu::kId:
            GameMenuResult(sender, message, value);
            return true;
        default:
            // The first handler that returns true ends the search.
            return HandleOptionScreen(sender, senderId, message) ||
                   HandleNetworkCommand(sender, senderId, message, value) ||
                   HandleWindowCommand(sender, senderId, message, value);
    }
}

}  // namespace tarmavox
