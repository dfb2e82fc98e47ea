#include "game/app/notifications.h"

#include <algorithm>

#include "game/app/main_loop.h"
#include "game/app/modes/menu_commands.h"
#include "game/app/modes/network_commands.h"
#include "game/app/modes/option_screens.h"
#include "game/app/modes/play_menu_commands.h"
#include "game/base/debug.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/screens/drive/play_menu.h"
#include "game/screens/menus/menus.h"
#include "game/screens/menus/station_menu.h"
#include "game/screens/menus/sunday_driver.h"
#include "game/screens/network/server_options_window.h"
#include "platform/messages.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// A key too many for the screen before must not choose anything unseen.
bool ComesTooSoon(int senderId) {
    constexpr int kMenus[] = {kMainMenuId,
                              kRaceMenuId,
                              kNameAndCarMenuId,
                              kNetworkMenuId,
                              kJoinMenuId,
                              kHostMenuId,
                              kSessionMenuId,
                              TarmavoxStationMenu::kId,
                              SundayDriverWindow::kId,
                              ServerOptionsWindow::kId};
    return IsScreenSettling() && std::ranges::count(kMenus, senderId);
}

}  // namespace

void QuitRequest() {
    GraphicWindow const* const root = WindowManager().ScreenRoot();
    bool const asked = root && root->FindChild(kQuitBox);
    GameMode const mode = CurrentMode();
    bool const hasWork = mode >= GameMode::Driving && mode != GameMode::CityLoading && !IsFilmMode(mode);
    if (asked || !hasWork) return platform::PostQuit();
    ShowMessageBoxById(kQuitBox, text::kSureToQuit, kYes | kNo);
}

bool CGameApp::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    if (ComesTooSoon(senderId)) {
        DebugPrintf("Caught keypress");
        return true;
    }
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
            Resume();
            if (message == kYes) platform::PostQuit();
            return true;
        case HovraniPlayMenu::kId:
            GameMenuResult(sender, message, value);
            return true;
        default:
            return HandleOptionScreen(sender, senderId, message) ||
                   HandleNetworkCommand(sender, senderId, message, value) ||
                   HandleWindowCommand(sender, senderId, message, value);
    }
}

}  // namespace tarmavox
