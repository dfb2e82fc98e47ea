#include "game/citylife/city_life.h"

#include "game/citylife/camera_parms.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/emergencies/stations.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/people/figure.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/road_graph.h"
#include "game/citylife/traffic/traffic.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/world_settings.h"

namespace tarmavox {

void RegisterCityLifeTweaks() {
    RegisterVehicleTypeParms();
    RegisterCameraParms();
    RegisterFigureParms();
    RegisterMissionParms();
    RegisterFireParms();
}

void StartCityLife() {
    SetUpVehicleRecords();
    InitEffectPools();
    InitProjectiles();
    InitMapBuffer();
    InitFires();
    CreateRoadVehicles();
}

void EndCityLife() {
    InitDebris();
    FreeDispatchStations();
    FreeStationVoices();
    ShutdownTraffic();
    FreeFires();
    FreeProjectiles();
    FreeEffectPools();
    FreeVehicleRecords();
    ShutdownPeople();
}

void ClearCityLife() {
    ClearVehicleRecordSlots();
    ResetFires();
    ResetEffectPools();
    ResetProjectilePools();
    PeopleRestartHook();
    FreeDispatchStations();
    ResetAllTraffic();
    ClearMapMarkers();
    InitDebris();
}

void PopulateCity() {
    SelectVehicleRecord(0);
    ResetMissions();
    BuildRoadGraph();
    CreateDispatchStations();
    BuildTurnPaths();
}

void RestoreCityLife(KIFF const& saved) {
    LoadVehicleRecords(saved);
    LoadProjectiles(saved);
    LoadFires(saved);
    LoadMissions(saved);
    LoadAutomobiles(saved);
    LoadMapZoom(saved);
    LoadPeople(saved);
    LoadDispatchStations(saved);
}

void StepCityLife() {
    UpdateFires();
    if (Above().server->IsSinglePlayer()) UpdateTraffic();
    UpdateProjectiles();
    UpdatePeople();
    UpdateEffects();
}

void LightCityLife() {
    SetTrafficNightMode(CitySettings().night);
}

}  // namespace tarmavox
