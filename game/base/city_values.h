// The numbers that a city file carries for the simulation of the city-building game. The game reads a
// few of them and keeps the rest, so that a city can be written back.
#pragma once

#include "game/base/city_maps.h"

namespace tarmavox {

inline constexpr std::uint32_t kCityFormat = 290;

// Places in MiscInfo.
enum CityValue : int {
    kMiscFormat = 0,        // always kCityFormat
    kMiscRotation = 2,      // quarter turns of the map; an odd one mirrors some buildings
    kMiscTileCounts = 124,  // how often each of the 256 tile codes occurs
};

// Cuts every label to the length that fits.
void TidyLabels(CityGrids& city);

// The scale of each graph, from its values.
void ComputeGraphMax(CityGrids& city);

// Brings every value to its own width, as it goes into a file.
void RefreshMiscInfo(CityGrids& city);

}  // namespace tarmavox
