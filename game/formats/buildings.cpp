/*
 * Parses the table's text into rows, one a line with fields parted by tabs. BuildingsTable does
 * this on its first call and returns the same rows from then on.
 */
#include "game/formats/buildings.h"

#include <sstream>

#include "game/formats/buildings_text.h"

namespace tarmavox {
namespace {

std::vector<BuildingRow> ReadTable() {
    std::vector<BuildingRow> rows;
    std::istringstream lines(kBuildingsText);
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.front() == '#') continue;
        std::istringstream fields(line);
        std::string code, tiles, words;
        BuildingRow row;
        for (std::string* field : {&code, &tiles, &row.use, &row.rule, &row.name, &words}) {
            std::getline(fields, *field, '\t');
        }
        // The first two fields must start with a number, since stoi throws otherwise. Text fields
        // missing at a line's end stay empty.
        row.code = std::stoi(code);
        row.tiles = std::stoi(tiles);
        std::istringstream split(words);
        for (std::string word; split >> word;) row.words.push_back(word);
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace

std::vector<BuildingRow> const& BuildingsTable() {
    static std::vector<BuildingRow> const table = ReadTable();
    return table;
}

}  // namespace tarmavox
