#include "game/citylife/city_life.h"

// Nothing lives in the city yet.
namespace tarmavox {

void RegisterCityLifeTweaks() {}
void StartCityLife() {}
void EndCityLife() {}
void ClearCityLife() {}
void PopulateCity() {}
void RestoreCityLife(KiffFile const&) {}
void StepCityLife() {}
void SetFireworksShow(bool) {}
void LightCityLife() {}

}  // namespace tarmavox
