/*
 * Moves a city between its file and the grids in memory, and fills in the starting values of a
 * game. DoLoad replaces the grids only after ReadCity has succeeded, then brings their values into
 * range. SaveCityToFile first writes the mayor's name and the prepared values into the city
 * itself, then stores its image. StartCleanGame sets neutral values, over which SetNewCityDetails
 * lays the year, money and inventions of a new city.
 */
#include "winkivra/engine/city_files.h"

#include <algorithm>
#include <memory>

#include "game/formats/city_file.h"

namespace winkivra {
namespace {

using namespace tarmavox;

LoadFailure Explain(CityReading const& reading) {
    switch (reading.fault) {
        case CityFault::kNoForm:
            return {LoadFailure::kNotIff};
        case CityFault::kOtherForm:
            return {LoadFailure::kNotACity};
        case CityFault::kOtherFormat:
            return {LoadFailure::kOldVersion, reading.format};
        default:
            return {LoadFailure::kDamaged};
    }
}

// Codes that index tables. Files come from strangers.
void BringIntoRange(CityGrids& city) {
    constexpr std::uint8_t kLastTerrain = 69, kLastUnder = 35;
    // A code past the last one becomes 0 and isn't cut down to the last: terrain 70 turns into 0.
    auto const forget = [](TileMap& map, std::uint8_t last) {
        for (auto& row : map)
            std::ranges::replace_if(
                row, [=](std::uint8_t code) { return code > last; }, std::uint8_t{0});
    };
    forget(city.TerrainMap, kLastTerrain);
    forget(city.UnderMap, kLastUnder);
    // Compass picks one of the four rows of FaceTab, so a stored 5 must become 1.
    city.MiscInfo[kMiscRotation] &= 3;
    city.MiscInfo[kMiscSeaLevel] &= 31;
}

// Values that the tile kit gives the city game on its way.
void PrepareMiscInfo(City& city, int zoomLevel) {
    // Counts from the maps, so the file's ordinary tile counts agree with them whatever was
    // loaded.
    ResetTileCounts(city);
    city.SetValue(kMiscFormat, kCityFormat);
    city.SetValue(kMiscNationalTrend, 0);
    city.SetValue(kMiscResidents, city.GraphData[1][1]);
    city.SetValue(kMiscGameSpeed, 1);
    city.SetValue(kMiscViewCentre, 128);
    city.SetValue(kMiscViewZoom, zoomLevel);
    // Places without a meaning.
    city.SetValue(30, 0);
    std::fill(city.MiscInfo.begin() + 1044, city.MiscInfo.end(), 0);
}

}  // namespace

std::optional<LoadFailure> DoLoad(City& city, platform::Path const& file, std::string_view mayorName) {
    auto const bytes = platform::ReadFile(file);
    if (!bytes) return LoadFailure{LoadFailure::kCannotOpen};
    std::string const fileName = file.filename().string();
    // The name goes in up to its first dot: "my.town.pvx" gives "my".
    CityReading const reading = ReadCity(*bytes, fileName.substr(0, fileName.find('.')));
    if (!reading.city) return Explain(reading);
    // Assigns only the grids, so the watcher and the random numbers of the city on the table stay.
    static_cast<CityGrids&>(city) = *reading.city;
    bool const holdsOnlyMaps = city.Value(kMiscFormat) == 0;
    // A format of 0 marks a file without game values; it gets fresh ones and a sea level of 7.
    if (holdsOnlyMaps) {
        StartCleanGame(city);
        city.SetValue(kMiscSeaLevel, 7);
    }
    BringIntoRange(city);
    if (!mayorName.empty()) SetLabelText(city, 0, mayorName);
    return std::nullopt;
}

bool SaveCityToFile(City& city, platform::Path const& file, std::string_view mayorName, int zoomLevel) {
    if (!mayorName.empty()) SetLabelText(city, 0, mayorName);
    // Must come before WriteCityImage, or the file would lack these values. They stay in the city
    // even if the writing fails.
    PrepareMiscInfo(city, zoomLevel);
    return platform::WriteFile(file, WriteCityImage(city));
}

void StartCleanGame(City& city) {
    for (int const place : {kMiscNoDisasters, kMiscNewDisaster, kMiscAutoBudget, kMiscStatus, kMiscClock,
                            kMiscMilitary, kMiscYearEnd, kMiscResidents, kMiscPaperChoice}) {
        city.SetValue(place, 0);
    }
    city.SetValue(kMiscAutoGo, 1);
    city.SetValue(kMiscBaseYear, 1900);
    city.SetValue(kMiscCentreX, 64);
    city.SetValue(kMiscCentreY, 64);
}

void SetNewCityDetails(City& city, NewCityDetails const& details) {
    city.CityStr = details.name.empty() ? "NewCity" : details.name;
    city.SetValue(kMiscBaseYear, details.baseYear);
    city.SetValue(kMiscLevel, details.level);
    city.SetValue(kMiscGameMode, 1);

    constexpr int kPeople[] = {10000, 25000, 60000, 150000}, kTax = 3;
    // 1950 gives place 1 and so 25000 people, with a national value of 7500 below. Years outside
    // 1900 to 2050 are held to the first or last place.
    int const people = kPeople[std::clamp((details.baseYear - 1900) / 50, 0, 3)];
    city.SetValue(kMiscNationalPopulation, people);
    city.SetValue(kMiscNationalValue, people * 3 / 10);
    city.SetValue(kMiscNationalTax, kTax);
    city.SetValue(kMiscNationalTrend, details.level - 1);

    bool const hasDebt = details.level == 3;
    city.SetValue(kMiscFunds, details.level == 1 ? 20000 : 10000);
    city.SetValue(kMiscBonds, hasDebt);
    std::fill_n(city.MiscInfo.begin() + kMiscBondRates, 50, 0);
    // The fifth entry of the budget: how many bonds, their mean rate, then both values of the first month.
    constexpr int kBondEntry = kMiscBudget + 27 * 4;
    // Cleared even without a debt, so that choosing another level for the same city leaves no bond
    // behind.
    std::fill_n(city.MiscInfo.begin() + kBondEntry, 27, 0);
    if (hasDebt) {
        city.SetValue(kMiscBondRates, kTax);
        // The mean rate is stored times 10000, so 3 becomes 30000. Places 3 and 4 repeat the
        // number and the rate for the first month, and place 2 stays 0.
        for (auto const& [place, value] : {std::pair{0, 1}, {1, kTax * 10000}, {3, 1}, {4, kTax * 10000}}) {
            city.SetValue(kBondEntry + place, value);
        }
    }

    constexpr int kInvYear[17] = {1940, 1950, 1980, 1970, 2020, 2050, 1920, 1920, 1910,
                                  1900, 1925, 1980, 1990, 2040, 2090, 2140, 2190};
    for (int i = 0; i < 17; ++i) {
        // Adds less than 20 years to each base year: 1950 with 7 drawn gives 1957. That is kept
        // for a city of 1950 and becomes 0 for one of 2000.
        int const year = kInvYear[i] + city.random.Next() % 20;
        city.SetValue(kMiscInventions + i, year < details.baseYear ? 0 : year);
    }
}

}  // namespace winkivra
