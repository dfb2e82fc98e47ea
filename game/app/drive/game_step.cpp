/*
 * Does one step's work in a fixed order: first what all players share, then what belongs to this
 * player alone, such as his camera, instruments and sounds. GarageFrame calls the shared part by
 * itself, so nothing in there may count on the driving screen being stepped as well.
 */
#include "game/app/drive/game_step.h"

#include "game/app/drive/view_distance.h"
#include "game/app/drive/watcher.h"
#include "game/base/step.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/follow_camera.h"
#include "game/dashboard/dashboard.h"
#include "game/engine/view.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/demolition.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/course/course.h"
#include "game/world/view/city_view.h"

namespace tarmavox {

namespace {

void StepDashboard() {
    PlayMode().StepCockpit();
    // The cockpit has had its step by now, also when there is no dashboard.
    if (!DashDecorator()) return;
    DashDecorator()->Step();
    DashDecorator()->ShowScenarioPanel(PlayMode().controls.IsHeldInStep(Action::ShowRequirements));
}

void PlaceSounds() {
    Vector3 const& eye = View().cameraPosition;
    // Without a car, the eye takes the place of the car's position.
    SetListener({eye, View().cameraMatrix, PlayerVehicle() ? PlayerVehicle()->Position() : eye});
    ApplySoundPositions();
}

}  // namespace

void StepSharedWorld() {
    Course().UpdatePickups();
    UpdateWeaponSystems();
    GameServer().HandleMessages();
    GameServer().Update();
    UpdateDebris();
    UpdateDemolitions();
}

void StepGame() {
    StepSharedWorld();
    UpdateFollowCamera();
    BroadcastWatchedCell();
    StepDashboard();
    StepFogLevel(PlayMode().controls);
    // The listener is read from the view, so this has to stay behind whatever moves the camera in
    // the step.
    PlaceSounds();
    UpdateViewWindow(kStepSeconds);
}

}  // namespace tarmavox
