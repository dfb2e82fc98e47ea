#include "game/citylife/city_life.h"

#include "game/citylife/records/vehicle_records.h"

// Only the helicopters are there yet.
namespace tarmavox {

void RegisterCityLifeTweaks() {
    RegisterVehicleTypeParms();
}

void StartCityLife() {
    SetUpVehicleRecords();
}

void EndCityLife() {
    FreeVehicleRecords();
}

void ClearCityLife() {
    ClearVehicleRecordSlots();
}

void PopulateCity() {
    SelectVehicleRecord(0);
}

void RestoreCityLife(KIFF const& saved) {
    LoadVehicleRecords(saved);
}

void StepCityLife() {}
void SetFireworksShow(bool) {}
void LightCityLife() {}

}  // namespace tarmavox
