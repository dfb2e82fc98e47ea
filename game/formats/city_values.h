// The numbers that a city file carries for the simulation of the city-building game. The game reads a
// few of them and keeps the rest, so that a city can be written back.
#pragma once

#include "game/formats/city_maps.h"

namespace tarmavox {

inline constexpr std::uint32_t kCityFormat = 290;

// Places in MiscInfo.
enum CityValue : int {
    kMiscFormat = 0,  // always kCityFormat
    kMiscGameMode = 1,
    kMiscRotation = 2,  // quarter turns of the map; an odd one mirrors some buildings
    kMiscBaseYear = 3,
    kMiscClock = 4,
    kMiscFunds = 5,
    kMiscBonds = 6,  // how many
    kMiscLevel = 7,
    kMiscStatus = 8,
    kMiscNationalPopulation = 20,
    kMiscNationalValue = 21,
    kMiscNationalTax = 22,
    kMiscNationalTrend = 23,
    kMiscNewDisaster = 28,
    kMiscResidents = 29,    // of the month before
    kMiscTileCounts = 124,  // how often each of the 256 tile codes occurs
    kMiscBondRates = 388,   // 50 of them
    kMiscInventions = 462,  // the years in which 17 inventions come
    kMiscBudget = 479,      // 16 entries of 27
    kMiscYearEnd = 911,
    kMiscSeaLevel = 912,
    kMiscMilitary = 915,
    kMiscBaseCounts = 1002,  // the same as the tile counts for the 16 kinds of tile on military bases
    kMiscSubwayCount = 1018,
    kMiscGameSpeed = 1019,
    kMiscAutoBudget = 1020,
    kMiscAutoGo = 1021,
    kMiscNoDisasters = 1024,
    kMiscPaperChoice = 1027,
    kMiscViewCentre = 1028,
    kMiscViewZoom = 1029,
    kMiscCentreX = 1030,
    kMiscCentreY = 1031,
    kMiscTeamsActive = 1034,
};

// Cuts every label to the length that fits.
void TidyLabels(CityGrids& city);

// The scale of each graph, from its values.
void ComputeGraphMax(CityGrids& city);

// Brings every value to its own width, as it goes into a file.
void RefreshMiscInfo(CityGrids& city);

}  // namespace tarmavox
