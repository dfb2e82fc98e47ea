/*
 * Takes the game down in a fixed order, each step run through Try, which logs a std::exception and
 * goes on to the next. What reads live state comes first, such as saving the settings and
 * concluding the episode; then the world is emptied, and the dashboard, the engine and the sound
 * device go last.
 */
#include "game/app/shutdown.h"

#include <exception>

#include "game/app/modes/episodes.h"
#include "game/app/settings.h"
#include "game/app/world.h"
#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/dashboard/dashboard.h"
#include "game/engine/camera.h"
#include "game/net/game_server.h"
#include "game/screens/drive/play_mode.h"
#include "game/screens/mode_screens.h"
#include "game/sound/radio.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/course/course.h"
#include "platform/sound/sound.h"

namespace tarmavox {

namespace {

// One that fails doesn't keep the others from being done.
void Try(void (*step)()) {
    try {
        step();
    } catch (std::exception const& error) {
        DebugPrintf("Ending the game: %s", error.what());
    }
}

void DestroyAllVehicles() {
    for (IDriver* const driver : VehicleRegistry()) DestroyVehicle(driver->GetVehicle());
}

void ShutdownGameWorld() {
    Try([] { RunningScenario().Reset(); });
    Try(DestroyAllVehicles);
    Try([] { GameServer().HandleMessages(); });
    Try(UnloadWeaponPlugins);
    Try([] { Ammo().RemoveAllAmmoPacks(); });
    Try([] { Course().RemoveAllPickups(); });
}

}  // namespace

void Shutdown() {
    Try([] { GameServer().EndNetworkSession(); });
    Try([] { GameRadio().Shutdown(); });
    // Reads the view, camera and joysticks before the world is taken down. The result is dropped,
    // so a failed save shows no box.
    Try([] { SavePreferences(); });
    Try([] { ConcludeEpisode(); });
    Try([] { Player().RetrySave(); });
    Try(DestroyScreen);
    ShutdownGameWorld();
    Try([] { PlayMode().DestroyScreen(); });
    // Unhooks the link that WireGame installed, which asks the land, the explosions and the
    // dashboard, before the dashboard and the engine's resources go.
    Try([] { GameCamera().SetSurroundings(nullptr); });
    Try(DestroyDashDecorator);
    Try(ShutdownSimulation);
    Try(platform::CloseSoundDevice);
}

}  // namespace tarmavox
