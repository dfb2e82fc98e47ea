#include "game/citylife/city_life.h"

#include "game/citylife/camera_parms.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/people/figure.h"
#include "game/citylife/records/vehicle_records.h"

namespace tarmavox {

void RegisterCityLifeTweaks() {
    RegisterVehicleTypeParms();
    RegisterCameraParms();
    RegisterFigureParms();
}

void StartCityLife() {
    SetUpVehicleRecords();
    InitEffectPools();
    InitProjectiles();
}

void EndCityLife() {
    InitDebris();
    FreeProjectiles();
    FreeEffectPools();
    FreeVehicleRecords();
    ShutdownPeople();
}

void ClearCityLife() {
    ClearVehicleRecordSlots();
    ResetEffectPools();
    ResetProjectilePools();
    PeopleRestartHook();
    InitDebris();
}

void PopulateCity() {
    SelectVehicleRecord(0);
}

void RestoreCityLife(KIFF const& saved) {
    LoadVehicleRecords(saved);
    LoadProjectiles(saved);
    LoadPeople(saved);
}

void StepCityLife() {
    UpdateProjectiles();
    UpdatePeople();
    UpdateEffects();
}

void LightCityLife() {}

}  // namespace tarmavox
