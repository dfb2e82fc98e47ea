/*
 * Moves the player between drive, garage and car factory. The garage is entered on top of a drive
 * that stands still, and GarageCommand uncovers that drive again. The factory waits in the same
 * way under its test drive, suspended but not destroyed, until ReturnToFactory wakes it.
 */
#include "game/app/modes/workshop_commands.h"

#include <utility>

#include "game/app/city_files.h"
#include "game/app/main_loop.h"
#include "game/app/modes/mode_switch.h"
#include "game/app/world.h"
#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/engine/camera.h"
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
    // The test player must exist before the city is chosen, so a failed or cancelled choice has to
    // reset him. The factory is suspended after that point and stays usable if no city was loaded.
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
    // The exchange clears the request whether or not the garage opens, so that an old one cannot
    // open it in a later drive.
    if (!std::exchange(garageRequested, false) || CurrentMode() != GameMode::Driving) return false;
    // An episode that has ended in the same step comes first: its box would lie under the garage.
    if (WindowManager().ScreenRoot()->FindChild(kEpisodeEndBox)) {
        // Takes back what RequestGarage did, since the drive has to go on without the garage.
        PlayMode().active = true;
        return false;
    }
    Tile const tile = PlayerVehicle()->GetTile();
    DebugPrintf("Into the garage at %d, %d, heading %d", tile.x, tile.y, PlayerVehicle()->heading);
    EnterMode(GameMode::Garage);
    return true;
}

void GarageCommand() {
    SwitchTo(GameMode::Driving);
}

// The car's next step turns it round, which the camera must know before it comes to rest.
void DriveOutOfGarage() {
    IVehicle& car = *PlayerVehicle();
    PlayMode().ShowHour();
    car.SetEngineRunning(true);
    StepWorld();
    // Setting the same vehicle again is not idle: it must follow StepWorld, so that the camera
    // takes over the turned car.
    GameCamera().SetVehicle(GameCamera().Vehicle());
    Tile const tile = car.GetTile();
    GroundPoint const middle = TileCentre(tile);
    // The middle is given the car's own height, so the distance is measured on the level alone.
    DebugPrintf("Out of the garage at %d, %d, heading %d, %d feet from its middle", tile.x, tile.y,
                car.heading, FixedDistance(car.Position(), {middle.x, car.Position().y, middle.z}).Floor());
}

void CreateCarCommand(CreateCarWindow& factory, int message) {
    if (message == CreateCarWindow::kTestDriveWanted) return StartTestDrive(factory);
    SwitchTo(GameMode::MainMenu);
}

void FitOutTestCar() {
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    // A wrecked car is brought back first, so that the fitting out reaches a living one.
    if (!car->IsAlive()) car->Respawn();
    Player().Channel().FitOutPlayerCar();
}

void ReturnToFactory() {
    Player().Reset();
    GraphicWindow* const factory = WindowManager().ScreenRoot()->FindChild(CreateCarWindow::kId);
    // The window is still there because LeaveDrive spares the screen after a test drive.
    if (factory) static_cast<CreateCarWindow*>(factory)->Resume();
    // The drive had its own palette active, and the picture is black since its fade.
    ActivateScreenPalette(GameMode::CarFactory);
    RequestFadeIn();
}

}  // namespace tarmavox
