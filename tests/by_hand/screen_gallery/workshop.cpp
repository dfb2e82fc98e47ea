// Garage, car lot and factory, and the check-up, the aliens and the city import.
#include "game/app/modes/extra_screens.h"
#include "game/career/player.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/garage/garage_window.h"
#include "game/screens/mode_screens.h"
#include "platform/keys.h"
#include "tests/by_hand/screen_gallery/screens.h"

namespace tarmavox::gallery {
namespace {

// The main menu is entered and left first because, as in menus.cpp, passing through it does the
// setting up that the later mode relies on.
void GoFromMainMenuTo(GameMode mode) {
    EnterMode(GameMode::MainMenu);
    LeaveMode(GameMode::MainMenu);
    EnterMode(mode);
}

}  // namespace

// The career comes first, since the cash goes to the channel of the player it creates, and the
// garage is entered last, with city and money in place.
void OpenGarage(CommandLine const& line) {
    Player().CreateCareer("Visitor", GameKind::kSundayDrive);
    EnterCity(line);
    Player().Channel().AddCash(100000);
    EnterMode(GameMode::Garage);
}

void OpenCarLot(CommandLine const& line) {
    constexpr int kCarLotButton = 8;
    // The garage has to be open before the next line, which looks its window up by id and
    // dereferences the result at once.
    OpenGarage(line);
    GraphicWindow& garage = *WindowManager().ScreenRoot()->FindChild(GarageWindow::kId);
    // Hands the garage the message that its button 8 was activated, so the garage's own handler
    // does the opening.
    garage.OnChildMessage(garage, kCarLotButton, kActivated, 0);
}

void OpenFactory(CommandLine const&) {
    GoFromMainMenuTo(GameMode::CarFactory);
}

// For a helicopter that needs more than the player can pay.
void OpenCheckupOfWreck(CommandLine const& line) {
    BindingList keys = PlayMode().controls.Bindings();
    // F1 plus 7 is F8. The binding is appended to a copy of the present ones, so the other keys
    // keep working once the list is set back.
    keys.push_back({0, static_cast<int>(Action::CheckUp), platform::kKeyF1 + 7, 0, true, 0});
    PlayMode().controls.SetBindings(keys);
    EnterCity(line);
    EnterMode(GameMode::Driving);
    SetViewMode(ViewMode::kCity);
    // Assigned after the city and the driving mode are entered, so that nothing they set up
    // overwrites it. The whole player record is replaced, not just the four fields named.
    CurrentCampaign().player = {.money = 1000, .equipment = 16, .flags = 1 << 3, .supplies = 2};
    CurrentVehicleRecord().fuel = 0;
    CurrentVehicleRecord().condition = 0_fx;
}

// Unlike GoFromMainMenuTo, this stays in the main menu mode, and activates that mode's palette
// again after the animation call returns.
void OpenAliens(CommandLine const&) {
    EnterMode(GameMode::MainMenu);
    ShowAlienAnimation();
    ActivateScreenPalette(GameMode::MainMenu);
}

void OpenImport(CommandLine const&) {
    GoFromMainMenuTo(GameMode::CityImport);
}

}  // namespace tarmavox::gallery
