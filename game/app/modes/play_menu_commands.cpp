/*
 * Runs the menu that lies over a drive. Opening it pauses the game, and GameMenuResult then goes
 * on with the drive, leaves the city or opens an option screen. For an option screen the menu is
 * merely hidden, to be shown again when that screen closes.
 */
#include "game/app/modes/play_menu_commands.h"

#include "game/app/modes/episodes.h"
#include "game/app/modes/mode_switch.h"
#include "game/app/modes/option_screens.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "game/screens/drive/play_menu.h"
#include "game/screens/mode_screens.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

void LeaveCity(GraphicWindow& menu) {
    // This box returns its answer directly. Anything but yes leaves the menu open and the game
    // paused.
    if (RunMessageBoxById(0, text::kSureToLeave, kYes | kNo) != kYes) return;
    menu.Close();
    // Read before the episode is concluded and the player reset, because both the reset and the
    // next mode depend on it.
    bool const inCareer = Player().Kind() == GameKind::kCareer;
    ConcludeEpisode();
    if (!inCareer) Player().Reset();
    SwitchTo(inCareer ? GameMode::StationMenu : GameMode::MainMenu);
}

void OpenOptionScreen(int item) {
    switch (item) {
        case HovraniPlayMenu::kGraphics:
            return OpenRenderSettings();
        case HovraniPlayMenu::kSound:
            return OpenSoundSettings();
        default:
            return OpenControls();
    }
}

}  // namespace

void OpenPlayMenu() {
    Pause();
    GraphicWindow* const root = WindowManager().ScreenRoot();
    auto& menu = root->Add<HovraniPlayMenu>();
    menu.Initialize();
    menu.CenterIn(root->GetRect());
}

void GameMenuResult(GraphicWindow& menu, int message, int item) {
    if (message == kMenuCancelled || item == HovraniPlayMenu::kContinue) {
        menu.Close();
        Resume();
    } else if (item == HovraniPlayMenu::kLeaveCity) {
        LeaveCity(menu);
    } else {
        menu.Hide();
        OpenOptionScreen(item);
    }
}

}  // namespace tarmavox
