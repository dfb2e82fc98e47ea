/*
 * Starts the engine once, replaces its city as often as needed, steps the world and shuts it down.
 * VRAppInit loads what outlasts a city and then calls RestartCity, which later cities use
 * directly; LoadSimulationState then applies a saved game or the player's settings. The started
 * flag keeps SetNightMode and ShutdownSimulation from touching an engine that isn't up.
 */
#include "game/app/world.h"

#include "game/app/drive/game_step.h"
#include "game/app/drive/view_distance.h"
#include "game/app/tweak_reload.h"
#include "game/base/debug.h"
#include "game/citylife/city_life.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/records/campaign.h"
#include "game/dashboard/dashboard.h"
#include "game/display/movie_playlist.h"
#include "game/engine/light_points.h"
#include "game/engine/view.h"
#include "game/formats/tweaks.h"
#include "game/screens/drive/play_mode.h"
#include "game/world/city_services.h"
#include "game/world/city_world.h"
#include "game/world/engine_resources.h"
#include "game/world/view/city_models.h"
#include "game/world/view/city_view.h"
#include "game/world/world_settings.h"

namespace tarmavox {

namespace {

bool started = false;
std::uint32_t stepCount = 0;

}  // namespace

void VRAppInit() {
    DebugPrintf("Starting VRAppInit");
    InitTweaks();
    RegisterCityLifeTweaks();
    RegisterCityTableTweaks();
    // The tweaks must be registered before the file is read, so that its values find something to
    // set.
    LoadTweakFile(kTweakFile);
    DebugPrintf("Done Tweaking");
    InitRenderView();
    DebugPrintf("Done GridRunning");
    SetPixelAspect(1_fx);
    LoadEngineResources();
    DebugPrintf("Setting up subsystems");
    StartCityLife();
    StartMoviePlaylist();
    // Set before the first city: RestartCity ends in SetNightMode, which does no more than store
    // the flag while started is false.
    started = true;
    DebugPrintf("City Init");
    RestartCity(Restart::kFirstCity);
}

bool IsWorldStarted() {
    return started;
}

void ShutdownSimulation() {
    if (!started) return;
    EndCityLife();
    StopMoviePlaylist();
    FreeEngineResources();
    started = false;
}

bool RestartCity(Restart restart) {
    SetViewMode(ViewMode::kCity);
    // The first city has no life before it to clear.
    if (restart == Restart::kNextCity) ClearCityLife();
    if (!LoadCityWorld()) return false;
    PopulateCity();
    SetNightMode(CitySettings().night);
    return true;
}

void LoadSimulationState(KIFF const* saved) {
    saved ? RestoreCityLife(*saved) : RestoreMapZoom();
    RestoreFogLevel();
    // After RestoreFogLevel, so that a saved fog has the last word.
    if (saved) LoadFogChunk(*saved);
    if (!saved && CurrentCampaign().kind == CampaignKind::kSingleCity) DeriveCityLevels();
    SetNightMode(CitySettings().night);
}

void StepWorld() {
    SetLightTime({++stepCount, CitySettings().night});
    StepGame();
    StepCityLife();
}

void SetNightMode(bool night) {
    // Stored even when the engine isn't up; RestartCity applies it to the next city.
    CitySettings().night = night;
    if (!started) return;
    night ? SetNightLightsOn() : SetNightLightsOff();
    SetViewDistance(ViewDistanceOfGround());
    PlayMode().ShowHour();
    SetCityLightLevels();
    LightCityLife();
    if (DashDecorator()) DashDecorator()->ReloadDashBitmaps();
}

}  // namespace tarmavox
