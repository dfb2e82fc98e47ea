/*
 * Calls the parts of the city's life in a fixed order at each stage of the program. StartCityLife
 * and EndCityLife frame the whole run; between them, ClearCityLife and PopulateCity change the
 * city, and RestoreCityLife puts a saved state over it. StepCityLife then advances everything by
 * one step. No state is kept here; it all lives in the parts that are called.
 */
#include "game/citylife/city_life.h"

#include "game/base/debug.h"
#include "game/citylife/camera_parms.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/emergencies/stations.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/people/figure.h"
#include "game/citylife/people/population.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/road_graph.h"
#include "game/citylife/traffic/traffic.h"
#include "game/citylife/transit/boats.h"
#include "game/citylife/transit/planes.h"
#include "game/citylife/transit/train.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/world_settings.h"

namespace tarmavox {

void RegisterCityLifeTweaks() {
    RegisterVehicleTypeParms();
    RegisterFireParms();
    RegisterCameraParms();
    RegisterFigureParms();
    RegisterMissionParms();
}

void StartCityLife() {
    InitMapBuffer();
    DebugPrintf("Doing Heli Stuff");
    SetUpVehicleRecords();
    DebugPrintf("Doing vehicles instances");
    CreateRoadVehicles();
    CreateTrains();
    // Planes and boats are made one number at a time, from 0 to kPlanes - 1 and kBoats - 1.
    for (int plane = 0; plane < kPlanes; ++plane) CreatePlanes(plane);
    for (int boat = 0; boat < kBoats; ++boat) CreateBoats(boat);
    InitFires();
    InitEffectPools();
    InitProjectiles();
    DebugPrintf("Doing people");
    PeopleInitHook();
    FigureInitHook();
}

void EndCityLife() {
    InitDebris();
    DeletePlanes();
    DeleteTrains();
    DeleteBoats();
    FreeDispatchStations();
    FreeStationVoices();
    ShutdownTraffic();
    FreeFires();
    FreeProjectiles();
    FreeEffectPools();
    FreeVehicleRecords();
    ShutdownPeople();
}

// Mostly resets what StartCityLife set up and doesn't tear it down, so the game can go on with
// another city without a new start. The dispatch stations are freed, and PopulateCity creates them
// again.
void ClearCityLife() {
    ClearVehicleRecordSlots();
    ResetFires();
    ResetEffectPools();
    ResetProjectilePools();
    PeopleRestartHook();
    FreeDispatchStations();
    ResetAllTraffic();
    ResetTrains();
    ResetPlanes();
    ResetBoats();
    InitDebris();
    ClearMapMarkers();
}

void PopulateCity() {
    SelectVehicleRecord(0);
    ResetMissions();
    BuildRoadGraph();
    CreateDispatchStations();
    BuildTurnPaths();
}

// Each part picks its own data out of the same saved file. There is no load call for debris or the
// effect pools here.
void RestoreCityLife(KIFF const& saved) {
    LoadVehicleRecords(saved);
    LoadProjectiles(saved);
    LoadFires(saved);
    LoadMissions(saved);
    LoadBoats(saved);
    LoadPlanes(saved);
    LoadTrains(saved);
    LoadAutomobiles(saved);
    LoadMapZoom(saved);
    LoadPeople(saved);
    LoadDispatchStations(saved);
}

void StepCityLife() {
    UpdateFires();
    // With several players the road traffic isn't stepped, and the trains are withdrawn at each
    // step instead of moved.
    if (Above().server->IsSinglePlayerGame()) {
        UpdateTraffic();
        UpdateTrains();
    } else {
        WithdrawTrains();
    }
    UpdatePlanes();
    UpdateBoats();
    UpdateProjectiles();
    UpdatePeople();
    UpdateEffects();
}

void LightCityLife() {
    SetTrafficNightMode(CitySettings().night);
}

}  // namespace tarmavox
