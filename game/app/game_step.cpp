/*
 * Advances by one step what surrounds the drive: pickups, the game server, demolitions, camera,
 * dashboard, fog and sound. The order matters for the sound, which is placed from the view after
 * the camera has moved.
 */
#include "game/app/game_step.h"

#include "game/app/view_distance.h"
#include "game/base/step.h"
#include "game/citylife/follow_camera.h"
#include "game/dashboard/dashboard.h"
#include "game/engine/view.h"
#include "game/net/game_server.h"
#include "game/screens/play_mode.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/demolition.h"
#include "game/world/city_view.h"
#include "game/world/course.h"

namespace tarmavox {

namespace {

void PlaceSounds() {
    Vector3 const& eye = View().cameraPosition;
    // Without a vehicle the camera's own place stands in for the vehicle's position.
    SetListener({eye, View().cameraMatrix, PlayerVehicle() ? PlayerVehicle()->Position() : eye});
    ApplySoundPositions();
}

}  // namespace

void StepGame() {
    Course().UpdatePickups();
    GameServer().HandleMessages();
    GameServer().Update();
    UpdateDemolitions();
    UpdateFollowCamera();
    // There may be no dashboard decorator; the rest of the step goes on without it.
    if (DashDecorator()) DashDecorator()->Step();
    StepFogLevel(PlayMode().controls);
    PlaceSounds();
    StepCityView(kStepSeconds);
}

}  // namespace tarmavox
