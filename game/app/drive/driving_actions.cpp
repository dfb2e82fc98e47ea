/*
 * Sends each action of the driving screen to the car, the view, a menu or a box. The dispatcher is
 * one switch, and the small functions above it hold what doesn't fit on a line. Nothing is
 * remembered here between two calls: a toggle reads the present state from its owner and writes
 * the opposite back. What the switch doesn't know goes on to the dashboard.
 */
#include "game/app/drive/driving_actions.h"

#include "game/app/drive/cheat_codes.h"
#include "game/app/modes/extra_screens.h"
#include "game/app/modes/network_commands.h"
#include "game/app/modes/option_screens.h"
#include "game/app/modes/play_menu_commands.h"
#include "game/app/settings.h"
#include "game/app/world.h"
#include "game/base/debug.h"
#include "game/citylife/records/message_log.h"
#include "game/dashboard/dash_actions.h"
#include "game/engine/camera.h"
#include "game/engine/view.h"
#include "game/events/game_modes.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/drive/view_settings.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/vehicle.h"
#include "game/world/world_settings.h"
#include "texts/game/drive.h"

namespace tarmavox {

namespace {

void Toggle(ICarMod& mod) {
    mod.IsActive() ? mod.Deactivate() : mod.Activate();
}

// The text after `textWhenOn` says "off".
void Toggle(Textures& textures, int textWhenOn) {
    // `on` is the new state, not the present one: it is true when the textures were off. Any value
    // other than Off counts as on here and becomes Off.
    bool const on = textures == Textures::Off;
    textures = on ? Textures::On : Textures::Off;
    GameLog().AddEntry({LogKind::kNotice, -1, {on ? textWhenOn : textWhenOn + 1}}, MessageLog::Keep::kNo);
}

void DestroyOwnCar(IVehicle& car) {
    if (!GameServer().IsScenarioTimeUp()) return;
    car.Respawn();
    PostKillEvent(KillKind::kSelfDestruction, car.GetDriver()->driverId, 0);
}

void ChangeCamera() {
    GameCamera().NextView();
    DebugPrintf("Camera View Selected: %s", std::string(GameCamera().CurrentView().name).c_str());
}

// A test drive has no play menu on this key; the key ends the drive instead.
void OpenGameMenu() {
    if (CurrentMode() == GameMode::TestDrive)
        LeaveMode(GameMode::TestDrive);
    else
        OpenPlayMenu();
}

}  // namespace

// One line for each action.
// clang-format off
void HandleDrivingAction(Action action) {
    // The reference is bound before the switch, so the player must have a vehicle for every
    // action, even for one that only changes the view or opens a box.
    IVehicle& car = *PlayerVehicle();
    switch (action) {
        // The calls return nothing, which lets `return` stand in for a break. The cases that
        // assign something need a `return` of their own, or they would run on into the next case.
        case Action::NextWeapon: return car.SelectNextWeapon();
        case Action::LinkWeapons: return car.ToggleWeaponsLinked();
        case Action::MachineGun: return car.SelectWeapon(0);
        case Action::Missiles: return car.SelectWeapon(1);
        case Action::SmokeScreen: return car.SelectWeapon(2);
        case Action::Mines: return car.SelectWeapon(3);
        case Action::OilSlick: return car.SelectWeapon(4);
        case Action::Hopper: return car.hopper.Activate();
        case Action::Shields: return Toggle(car.shields);
        case Action::Airfoil: return Toggle(car.airfoil);
        case Action::ToggleGear: return car.SelectGear();
        case Action::SelfDestroy: return DestroyOwnCar(car);

        case Action::ChangeCamera: return ChangeCamera();
        case Action::ToggleObjectTextures: return Toggle(ViewTextures().objects, text::kObjectTexturesOn);
        case Action::ToggleGroundTextures: return Toggle(ViewTextures().ground, text::kGroundTexturesOn);
        case Action::TogglePanels: return PlayMode().ToggleDashboard();
        case Action::ToggleEquipment: return PlayMode().ToggleEquipmentPanel();
        case Action::ToggleNight: return SetNightMode(!CitySettings().night);
        case Action::ToggleSky: DrivingView().sky = !DrivingView().sky; return;
        case Action::ToggleResolution:
            // Goes round through the values 0, 1 and 2: from 2, (2 + 1) % 3 leads back to 0. The 3
            // has to follow the number of values in ViewDetail.
            DrivingView().detail = static_cast<ViewDetail>((static_cast<int>(DrivingView().detail) + 1) % 3);
            return;
        // Any priority other than 0 counts as raised and drops to 0; only from 0 does it go up.
        case Action::TogglePriority: Settings().priority = Settings().priority ? 0 : kHighPriority; return;

        case Action::Chat: return OpenChatBox();
        case Action::ShowShortcuts: return OpenBindingOverview();
        case Action::CheatCode:
            // Stricter than the table of words: some of them would work in a network game too, but
            // this key doesn't open the box there.
            if (GameServer().IsSinglePlayerGame() && CurrentMode() != GameMode::TestDrive) OpenCheatBox();
            return;
        case Action::CheckUp:
            if (MayOpenCheckup()) OpenCheckup();
            return;
        case Action::GameMenu: return OpenGameMenu();
        // An action that has no case above ends up here without a warning from the compiler, so a
        // new one needs its line in one of the two places.
        default: return HandleDashboardAction(action);
    }
}
// clang-format on

}  // namespace tarmavox
