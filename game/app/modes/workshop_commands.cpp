#include "game/app/modes/workshop_commands.h"

#include <utility>

#include "game/app/city_files.h"
#include "game/app/main_loop.h"
#include "game/career/player.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/factory/create_car_window.h"
#include "game/screens/mode_screens.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

bool garageRequested = false;

void StartTestDrive(CreateCarWindow& factory) {
    Player().CreateTestDrive(factory.Car());
    if (FileError const error = ChooseAndLoadCity(); error != FileError::kNone) {
        Player().Reset();
        return ShowFileError(error);
    }
    factory.Suspend();
    EnterMode(GameMode::TestDrive);
}

}  // namespace

void RequestGarage() {
    garageRequested = true;
    PlayMode().active = false;
}

bool OpenRequestedGarage() {
    if (!std::exchange(garageRequested, false)) return false;
    EnterMode(GameMode::Garage);
    return true;
}

void GarageCommand() {
    LeaveMode(GameMode::Garage);
    EnterMode(GameMode::Driving);
}

void CreateCarCommand(CreateCarWindow& factory, int message) {
    if (message == CreateCarWindow::kTestDriveWanted) return StartTestDrive(factory);
    LeaveMode(GameMode::CarFactory);
    EnterMode(GameMode::MainMenu);
}

void FitOutTestCar() {
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    if (!car->IsAlive()) car->Respawn();
    Player().Channel().FitOutPlayerCar();
}

void ReturnToFactory() {
    Player().Reset();
    GraphicWindow* const factory = WindowManager().ScreenRoot()->FindChild(CreateCarWindow::kId);
    if (factory) static_cast<CreateCarWindow*>(factory)->Resume();
    ActivateScreenPalette(GameMode::CarFactory);
    RequestFadeIn();
}

}  // namespace tarmavox
