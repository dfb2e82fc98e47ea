// How the city's models are drawn: in which layer, with which drawer, what stands for them far away, and the
// light of the hour.
#pragma once

namespace tarmavox {

// Once, when all models and textures have been loaded. Ends the program when a number has no model.
void InitObjectModels();

// After every change between day and night.
void SetCityLightLevels();

}  // namespace tarmavox
