// The one table of the city's buildings: what stands on a tile code, and the words that build it.
#pragma once

#include <string>
#include <vector>

namespace content {

struct BuildingRow {
    int code = 0;
    int tiles = 0;  // side of its square lot
    std::string use;
    std::string rule;
    std::string name;
    std::vector<std::string> words;
};
std::vector<BuildingRow> const& BuildingsTable();

}  // namespace content
