// The one table of the city's buildings: what stands on a tile code, its name, and the words that build it.
#pragma once

#include <string>
#include <vector>

namespace tarmavox {

struct BuildingRow {
    int code = 0;
    int tiles = 0;     // side of its square lot
    std::string use;   // the zone that it brings along, or what it is for
    std::string rule;  // what the game relies on
    std::string name;
    std::vector<std::string> words;
};
// Sorted by code: 13, then 112 to 255.
std::vector<BuildingRow> const& BuildingsTable();

}  // namespace tarmavox
