/*
 * Decides what follows when the player answers a menu or a window. HandleWindowCommand picks the
 * handler by the sender's id, and the handler asks further questions, loads a career or city, or
 * switches the mode. Two answers wait for later: the credits hide the main menu until they are
 * closed, and the race menu keeps its choice in chosenRace until StartChosenRace picks it up when
 * the drive begins.
 */
#include "game/app/modes/menu_commands.h"

#include <optional>
#include <utility>

#include "game/app/city_files.h"
#include "game/app/main_loop.h"
#include "game/app/modes/episodes.h"
#include "game/app/modes/extra_screens.h"
#include "game/app/modes/mode_switch.h"
#include "game/app/modes/workshop_commands.h"
#include "game/base/debug.h"
#include "game/base/file_dialog.h"
#include "game/base/language.h"
#include "game/career/player.h"
#include "game/citylife/records/campaign.h"
#include "game/display/boxes.h"
#include "game/display/lumetra_palette.h"
#include "game/display/screen_buffer.h"
#include "game/display/widgets/click_sound.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/screens/background.h"
#include "game/screens/extras/checkup_window.h"
#include "game/screens/extras/import_window.h"
#include "game/screens/factory/create_car_window.h"
#include "game/screens/garage/garage_window.h"
#include "game/screens/menus/credits_window.h"
#include "game/screens/menus/menu_music.h"
#include "game/screens/menus/menus.h"
#include "game/screens/menus/station_menu.h"
#include "game/screens/menus/sunday_driver.h"
#include "game/screens/mode_screens.h"
#include "game/sound/radio.h"
#include "game/vehicles/drivers/player_start.h"
#include "platform/text.h"
#include "texts/game/general.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr int kFadeMs = 500;

enum RaceKind { kPlainRace, kRaceWithWeapons, kCourierRace };  // the race menu's items
std::optional<RaceKind> chosenRace;                            // until its drive begins

// Until a name has been given that makes a career. False when the player gives up.
bool CreateNamedCareer() {
    while (true) {
        // Made anew in each round, so after a refused name the box offers the usual one again.
        std::string name = LocalText(text::kUsualName);
        if (ShowMessageWindow(LocalText(text::kAskForName), name) != kOk) return false;
        if (name.empty())
            RunMessageBoxById(kNoticeBox, text::kNameNeeded, kOk);
        else if (Player().CreateCareer(name, GameKind::kCareer))
            return true;
    }
}

// False when the player gives up.
bool LoadCareerGame() {
    FileQuestion question;
    question.title = LocalText(text::kOpenCareer);
    question.filters = ParseFileFilters(LocalText(text::kCareerFilters));
    question.folder = "games\\careers\\";
    auto const chosen = ShowOpenFileDialog(question);
    if (!chosen) return false;
    // Also tunes the television to the career's channel, so the caller only has to switch to the
    // station menu.
    bool const loaded = ContinueCareer(*chosen);
    loaded ? PlacePlayerAtStart() : ShowFileError(FileError::kCorrupt);
    return loaded;
}

void ChooseCityForDrive() {
    // The career exists before the city is chosen, so every failure below has to reset the player
    // again.
    Player().CreateCareer(LocalText(text::kUsualName), GameKind::kSundayDrive);
    FileError const error = ChooseAndLoadCity();
    if (error != FileError::kNone) {
        Player().Reset();
        return ShowFileError(error);
    }
    std::string const city = platform::FromUtf8(CurrentCampaign().cityFile.filename().string());
    // The mode isn't switched here; the answer of this window reaches FreeDriveCommand, which does
    // that.
    WindowManager().ScreenRoot()->Add<SundayDriverWindow>(city).Initialize();
}

void ShowCredits(GraphicWindow& menu) {
    StopMenuMusic();
    GamePalette().FadeToBlack(kFadeMs);
    // Hidden and not closed, because CreditsClosed finds the menu by its id and shows it again.
    menu.Hide();
    TakeColorsOf("credit.bmp");
    GraphicWindow& root = *WindowManager().ScreenRoot();
    auto& credits = root.Add<ScrollingCreditWindow>();
    credits.Initialize();
    credits.CenterIn(root.GetRect());
    RequestFadeIn();
}

void CreditsClosed(ScrollingCreditWindow& credits) {
    PlayClick();
    credits.FadeMusic();
    credits.Close();
    // Wipes what the credits have drawn before the menu appears and its palette is put back.
    CurrentScreen()->Clear();
    if (GraphicWindow* const menu = WindowManager().ScreenRoot()->FindChild(kMainMenuId)) menu->Show();
    ActivateScreenPalette(GameMode::MainMenu);
    PlayMenuMusic();
    RequestFadeIn();
}

void MainMenuCommand(GraphicWindow& menu, int message, int item) {
    // The order has to match the items of the main menu, since the chosen item arrives as a plain
    // number: 2 is kPlayersChoice.
    enum Item { kNewGame, kLoadGame, kPlayersChoice, kNetwork, kCarFactory };
    // Cancelling the main menu ends the program, unlike the other menus that lead back to it.
    if (message == kMenuCancelled) return SwitchTo(GameMode::Quit);
    if (message == kCreditsWanted) return ShowCredits(menu);
    if (message != kItemChosen) return;
    switch (item) {
        case kNewGame:
            if (CreateNamedCareer()) SwitchTo(GameMode::StationMenu);
            return;
        case kLoadGame:
            if (LoadCareerGame()) SwitchTo(GameMode::StationMenu);
            return;
        case kPlayersChoice:
            return ChooseCityForDrive();
        case kNetwork:
            return SwitchTo(GameMode::NetworkMenu);
        case kCarFactory:
            return SwitchTo(GameMode::CarFactory);
        default:
            return;
    }
}

void RaceMenuCommand(int message, int item) {
    // Messages are still handed out while a city loads, so the menu could otherwise answer a
    // second time and start another load.
    if (CurrentMode() == GameMode::CityLoading) return;
    // Items 0 to 2 are the kinds of race; 3 and above mean the way back, just as cancelling does.
    if (message == kMenuCancelled || item > kCourierRace) return SwitchTo(GameMode::MainMenu);
    if (item == kPlainRace) {
        RunMessageBoxById(kNoticeBox, text::kNoPlainRace, kOk);
        return;
    }
    // Only kinds 1 and 2 get here. On an error the menu stays and chosenRace is left as it was.
    if (FileError const error = ChooseAndLoadCity(); error != FileError::kNone) return ShowFileError(error);
    // Stored before the garage is entered, as the race itself starts only with the drive.
    chosenRace = static_cast<RaceKind>(item);
    SwitchTo(GameMode::Garage);
}

void FreeDriveCommand(GraphicWindow& sender, int message, int level) {
    // Closed for either answer, before the mode is switched.
    sender.Close();
    if (message == kMenuCancelled) return SwitchTo(GameMode::MainMenu);
    // For this window the value is the chosen level and not a menu item.
    GameServer().RestartPlay(static_cast<PlayLevel>(level));
    GameRadio().SelectStationByName("KMIX");  // each channel has its own station, a free drive hears them all
    SwitchTo(GameMode::Garage);
}

}  // namespace

void StartChosenRace() {
    // Reading also clears the choice, so that the next drive doesn't become a race as well. A
    // second call finds nothing and returns.
    auto const race = std::exchange(chosenRace, std::nullopt);
    if (!race) return;
    DebugPrintf("Starting a race of kind %d", *race);
    *race == kRaceWithWeapons ? GameServer().StartPlayKind1() : GameServer().StartPlayKind2();
}

// The id alone tells which class the sender has: the casts below are unchecked, so an id must
// belong to one window class only. What value means depends on the sender, an item for the menus
// and a level for the free drive. False leaves the message to the caller.
bool HandleWindowCommand(GraphicWindow& sender, int senderId, int message, int value) {
    switch (senderId) {
        case kMainMenuId:
            MainMenuCommand(sender, message, value);
            return true;
        case kRaceMenuId:
            RaceMenuCommand(message, value);
            return true;
        case kNameAndCarMenuId:
            SwitchTo(message == kMenuCancelled ? GameMode::Quit : GameMode::StationMenu);
            return true;
        case ScrollingCreditWindow::kId:
            CreditsClosed(static_cast<ScrollingCreditWindow&>(sender));
            return true;
        case TarmavoxStationMenu::kId:
            StationMenuCommand(message);
            return true;
        case kEpisodeEndBox:
            LeaveDecidedEpisode();
            return true;
        case CreateCarWindow::kId:
            CreateCarCommand(static_cast<CreateCarWindow&>(sender), message);
            return true;
        case GarageWindow::kId:
            // Takes no message, so whatever the garage window sends leads to the same step.
            GarageCommand();
            return true;
        case ImportWindow::kId:
            ImportCommand();
            return true;
        case CheckupWindow::kId:
            // Any message other than the confirmation counts as a refusal.
            CheckupClosed(static_cast<CheckupWindow&>(sender), message == kOptionsConfirmed);
            return true;
        case SundayDriverWindow::kId:
            FreeDriveCommand(sender, message, value);
            return true;
        default:
            return false;
    }
}

}  // namespace tarmavox
