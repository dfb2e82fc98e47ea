// The city's own life, as the program runs it: traffic, trains, planes, boats, people, fires and emergencies.
#pragma once

namespace tarmavox {

class KIFF;

// Before the tweak file is read.
void RegisterCityLifeTweaks();
// Once, when the models have been loaded.
void StartCityLife();
void EndCityLife();

// Before another city takes the place of the running one.
void ClearCityLife();
// A city has been loaded.
void PopulateCity();
// Puts everything where it was when the game was saved.
void RestoreCityLife(KIFF const& saved);

// One step of the world.
void StepCityLife();
// The lights of traffic and buildings follow the hour.
void LightCityLife();

}  // namespace tarmavox
