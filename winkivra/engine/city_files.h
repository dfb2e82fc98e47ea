// City files: read into the city on the table, and written from it.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/files.h"
#include "winkivra/engine/city.h"

namespace winkivra {

struct LoadFailure {
    enum Kind { kCannotOpen, kNotIff, kNotACity, kOldVersion, kDamaged } kind;
    std::uint32_t version = 0;  // the file's own, for kOldVersion
};
// Reads a city file. When it can't be read the city stays as it was, and the result says why. The mayor's
// name is the user's, or the file's own when the user has none.
std::optional<LoadFailure> DoLoad(City& city, platform::Path const& file, std::string_view mayorName);

// Replaces the file only when the whole new one has been written. `zoomLevel` is kept for the city game.
bool SaveCityToFile(City& city, platform::Path const& file, std::string_view mayorName, int zoomLevel);

// Starts the clock and the counts of the city game anew; the maps stay, with their sea and their rotation.
void StartCleanGame(City& city);

struct NewCityDetails {
    std::string name;
    int baseYear = 1900;  // 1900, 1950, 2000 or 2050
    int level = 1;        // 1 to 3: a city on the third begins with a debt
};
void SetNewCityDetails(City& city, NewCityDetails const& details);

}  // namespace winkivra
