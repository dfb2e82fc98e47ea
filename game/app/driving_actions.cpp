/*
 * Turns one driving action into one call on the player's vehicle, the camera or the play menu.
 * Without a vehicle every action is dropped, the camera's and the menu's too.
 */
#include "game/app/driving_actions.h"

#include "game/engine/camera.h"
#include "game/vehicles/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/app/play_menu_commands.h"

namespace tarmavox {

namespace {

void Toggle(ICarMod& mod) { mod.IsActive() ? mod.Deactivate() : mod.Activate(); }

}  // namespace

void HandleDrivingAction(Action action) {
    IVehicle* const car = PlayerVehicle();
    if (!car) return;
    switch (action) {
        case Action::NextWeapon: return car->SelectNextWeapon();
        case Action::LinkWeapons: return car->ToggleWeaponsLinked();
        case Action::ChangeCamera: return GameCamera().NextView();
        // Only ever activated; shields and airfoil are switched on and off in turn by Toggle.
        case Action::Hopper: return car->hopper.Activate();
        case Action::Shields: return Toggle(car->shields);
        case Action::Airfoil: return Toggle(car->airfoil);
        case Action::ToggleGear: return car->SelectGear();
        // From here to Mines the argument is a fixed weapon index, 0 to 4, so these cases depend
        // on the order in which the vehicle numbers its weapons.
        case Action::MachineGun: return car->SelectWeapon(0);
        case Action::Missiles: return car->SelectWeapon(1);
        case Action::SmokeScreen: return car->SelectWeapon(2);
        case Action::OilSlick: return car->SelectWeapon(3);
        case Action::Mines: return car->SelectWeapon(4);
        case Action::GameMenu: return OpenPlayMenu();
        default: return;
    }
}

}  // namespace tarmavox
