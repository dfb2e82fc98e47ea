/*
 * Turns a line's words into a Building in one pass. Take offers a word to the tables in a fixed
 * order, and the first that knows it writes into the building, so a name in two tables belongs to
 * the earlier one. ReadWords collects the numbers as they come and hands the newest to a word as
 * its count once there are more than two; the first two become tiles and storeys. The building's
 * wings are a view into the plan table here, not a copy.
 */
#include "content/models/words.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

namespace content {
namespace {

struct PlanRow {
    std::string_view name;
    std::vector<WingPlan> wings;
};
// Building::wings points into these vectors, so they must stay unchanged while a building is in
// use. In "arch" the third wing, {2, 2, 6, 7, 1, .5}, fills the space between the two legs, but
// only from half the height up.
std::vector<PlanRow> const kPlans{
    {"open", {}},
    {"block", {{0, 0, 8, 8, 1}}},
    {"inset", {{1, 1, 7, 7, 1}}},
    {"house", {{2, 3, 6, 7, 1}}},
    {"hut", {{3, 4, 6, 7, 1}}},
    {"ell", {{1, 4, 7, 7, 1}, {4, 1, 7, 4, 1}}},
    {"tee", {{0, 4, 8, 7, .7}, {3, 2, 5, 4, 1}}},
    {"pair", {{0, 2, 3, 7, 1}, {5, 2, 8, 7, 1}}},
    {"row", {{0, 2, 2, 7, 1}, {2, 2, 4, 7, 1}, {4, 2, 6, 7, 1}, {6, 2, 8, 7, 1}}},
    {"bar", {{0, 4, 8, 8, 1}}},
    {"strip", {{0, 6, 8, 8, 1}}},
    {"corner", {{3, 3, 8, 8, 1, .13}}},
    {"table", {{1, 1, 7, 7, .5, .1}, {2, 2, 6, 6, 1}}},
    {"slim", {{2, 2, 6, 6, 1}}},
    {"court", {{0, 5, 8, 8, 1}, {0, 0, 2, 5, 1}, {6, 0, 8, 5, 1}}},
    {"ring", {{0, 6, 8, 8, 1}, {0, 2, 2, 6, 1}, {6, 2, 8, 6, 1}, {0, 0, 8, 2, 1}}},
    {"steps", {{0, 0, 8, 8, .35}, {1, 1, 7, 7, .7}, {2, 2, 6, 6, 1}}},
    {"stairs", {{0, 0, 8, 8, .25}, {2, 2, 8, 8, .5}, {4, 4, 8, 8, .75}, {6, 6, 8, 8, 1}}},
    {"tower", {{0, 0, 8, 8, .2}, {2, 2, 6, 6, 1}}},
    {"twins", {{0, 0, 8, 8, .15}, {1, 4, 4, 7, 1}, {4, 1, 7, 4, .85}}},
    {"blades", {{0, 5, 8, 6.5, 1}, {0, 1, 6, 2.5, .6}}},
    {"cross", {{3, 0, 6, 8, 1}, {0, 3, 8, 6, .7}}},
    {"annex", {{0, 3, 3, 6, 1}, {0, 3, 8, 8, .5}}},
    {"turret", {{2, 3, 7, 7, .6}, {1, 2, 3, 4, 1}}},
    {"arch", {{0, 2, 2, 7, 1}, {6, 2, 8, 7, 1}, {2, 2, 6, 7, 1, .5}}},
    {"carport", {{0, 3, 8, 8, 1, .5}}},
    {"stumps", {{0, 4, 3, 8, 1}, {3, 5, 6, 8, .5}, {6, 4, 8, 8, .8}, {0, 1, 2, 4, .4}}},
};

struct SoilRow {
    std::string_view name;
    Soil soil;
};
constexpr SoilRow kSoilWords[]{{"paved", Soil::Paving}, {"lawn", Soil::Grass}, {"tarmac", Soil::Parking},
                               {"square", Soil::Plaza}, {"dirt", Soil::Dry},   {"sea", Soil::Water},
                               {"mud", Soil::Mud},      {"sand", Soil::Sand},  {"soot", Soil::Cinders},
                               {"turf", Soil::Turf}};

struct EdgeRow {
    std::string_view name;
    Edge edge;
};
constexpr EdgeRow kEdges[]{{"hedge", {3, 5, {Ramp::Grass, -3}}},
                           {"fence", {.8, 5, {Ramp::Earth, 1}}},
                           {"railing", {.8, 2.6, {Ramp::Concrete, 4}}},
                           {"hoards", {1, 8, {Ramp::Yellow, 1}}},
                           {"rampart", {5, 22, {Ramp::Concrete, -1}}}};

// Gives a pointer into the table, or null when no row has the name. The table must therefore
// outlive the result.
template <class Rows>
auto Find(Rows const& rows, std::string_view name) {
    auto const found = std::ranges::find(rows, name, [](auto const& row) { return row.name; });
    return found == std::end(rows) ? nullptr : &*found;
}

// Whether any table knows the word; if so, the building has it afterwards.
bool Take(Building& building, std::string_view word, int count) {
    // The comma does the assignment and then returns true. A second plan or ground replaces the
    // first, while facades, paints, roofs, covers and edges pile up in the order of the words.
    if (auto const* plan = Find(kPlans, word)) return building.wings = plan->wings, true;
    if (auto const* facade = FindFacade(word)) return building.facades.push_back(facade), true;
    if (auto const ramp = FindRamp(word)) return building.paints.push_back(*ramp), true;
    if (auto const* roof = FindRoof(word)) return building.roofs.push_back(roof), true;
    if (auto const cover = FindCover(word)) return building.covers.push_back(*cover), true;
    if (auto const* soil = Find(kSoilWords, word)) return building.ground = soil->soil, true;
    if (auto const* edge = Find(kEdges, word)) return building.edges.push_back(edge->edge), true;
    if (word == "gate") return building.hasGate = true;
    Found const found = FindThing(word);
    if (!found.thing) return false;
    // Only things use the count. With a count of 0 nothing is added, but the word still passes as
    // known.
    building.things.insert(building.things.end(), static_cast<std::size_t>(count), found);
    return true;
}

}  // namespace

Building ReadWords(std::span<std::string const> words) {
    Building building;
    std::vector<int> numbers;
    for (std::string_view const word : words) {
        // Needs a word with at least one character. The cast is there because isdigit must not get
        // a negative char.
        if (std::isdigit(static_cast<unsigned char>(word.front()))) {
            numbers.push_back(std::stoi(std::string(word)));
            continue;
        }
        int count = 1;
        // The first two numbers are never taken as counts. In "1 block 2 painted 3 dishes" there
        // are one and two numbers at "block" and "painted", which leave them alone; at "dishes"
        // there are three, so 3 is taken off.
        if (numbers.size() > 2) count = numbers.back(), numbers.pop_back();
        // "2 trees", "3 dishes"
        bool known = false;
        // Tries the whole word first, then without its last one or two letters: "dishes", "dishe",
        // "dish". So "steps" is found as it stands. At least one letter is always left.
        for (std::size_t ending = 0; ending <= 2 && !known && ending < word.size(); ++ending) {
            known = Take(building, word.substr(0, word.size() - ending), count);
        }
        if (!known) throw std::out_of_range("no table knows \"" + std::string(word) + '"');
    }
    // With fewer than two numbers in the line, at() throws std::out_of_range, the same type as for
    // an unknown word.
    building.tiles = numbers.at(0);
    building.storeys = numbers.at(1);
    return building;
}

}  // namespace content
