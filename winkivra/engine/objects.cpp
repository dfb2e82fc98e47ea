/*
 * Builds the list of editable objects once and finds the object that belongs to a picture number.
 * The list takes buildings group by group, matched through kUses, then the plants, then the
 * animations, so an object's index depends on the order of these tables. The ranges in G_zones are
 * fixed numbers over that same order and must be changed together with it.
 */
#include "winkivra/engine/objects.h"

#include <algorithm>
#include <string_view>

#include "game/formats/buildings.h"
#include "winkivra/engine/city.h"

namespace winkivra {
namespace {

// What the table of buildings says of their use: the zone and the group.
struct Use {
    // Compared letter for letter with the use in the buildings table. A row whose use isn't listed
    // here doesn't become an object.
    std::string_view name;
    int zone;
    ObjectGroupNumber group;
};
constexpr Use kUses[] = {
    {"light residential", kZoneLightResidential, kGroupResidential},
    {"dense residential", kZoneDenseResidential, kGroupResidential},
    {"light commercial", kZoneLightCommercial, kGroupCommercial},
    {"dense commercial", kZoneDenseCommercial, kGroupCommercial},
    {"light industrial", kZoneLightIndustrial, kGroupIndustrial},
    {"dense industrial", kZoneDenseIndustrial, kGroupIndustrial},
    {"city", kZoneNone, kGroupSpecial},
    {"power", kZoneNone, kGroupPower},
    {"building site", kZoneNone, kGroupConstruction},
    {"ruin", kZoneNone, kGroupConstruction},
    {"airport", kZoneAirport, kGroupTransportMilitary},
    {"seaport", kZoneSeaport, kGroupTransportMilitary},
    {"military", kZoneMilitary, kGroupTransportMilitary},
    {"open", kZoneNone, kGroupMisc},
};

// What can be placed and painted without being a building.
constexpr struct {
    int tile;
    char const* name;
} kPlants[] = {
    {6, "One tree"}, {7, "Two trees, talking"}, {8, "Some trees"}, {9, "More trees"},  {10, "Small wood"},
    {11, "Wood"},    {12, "Deep wood"},         {1, "Rubble"},     {2, "Older rubble"}};
// Traffic on roads, highways and bridges, then what hangs over a demolition.
constexpr int kAnimations[] = {400, 401, 402, 403, 404, 405, 406, 407, 408, 409, 410, 411, 412, 414, 415,
                               416, 417, 418, 419, 420, 421, 422, 423, 424, 425, 426, 392, 393, 394, 395};

std::array<EditableObject, kObjectCount> MakeObjects() {
    std::array<EditableObject, kObjectCount> objects;
    auto next = objects.begin();
    for (int group = kGroupResidential; group <= kGroupMisc; ++group) {
        auto const first = next;
        for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
            auto const use = std::ranges::find(kUses, std::string_view(row.use), &Use::name);
            // Nothing checks the end of the array. With 9 plants and 30 animations, the buildings
            // must come to 145 to fill all 184 places.
            if (use != std::end(kUses) && use->group == group) *next++ = {row.code, use->zone, row.name};
        }
        // The largest lots first.
        std::stable_sort(first, next, [](EditableObject const& a, EditableObject const& b) {
            // Only the current group is sorted, and lots of equal size keep the order of the
            // table.
            return tarmavox::GetTileFootprint(a.tile) > tarmavox::GetTileFootprint(b.tile);
        });
    }
    // The plants close the last group: 3 buildings and these 9 make up the 12 of kGroupMisc.
    for (auto const& plant : kPlants) *next++ = {plant.tile, kZoneNone, plant.name};
    for (int const tile : kAnimations) {
        // Tile 392 becomes "Dust 1" and 400 "Traffic 1". As 413 isn't listed, there is no "Traffic
        // 14".
        bool const isCloud = tile < 400;
        *next++ = {tile, kZoneNone,
                   (isCloud ? "Dust " : "Traffic ") + std::to_string(tile - (isCloud ? 391 : 399))};
    }
    return objects;
}

}  // namespace

std::array<EditableObject, kObjectCount> const& G_tiles() {
    // Built at the first call and kept until the program ends, so references into it stay valid.
    static auto const objects = MakeObjects();
    return objects;
}

int mShapeNumToEditableNum(int shapeNumber) {
    // The thousands are dropped before the search: 1112 looks for tile 112.
    auto const found = std::ranges::find_if(
        G_tiles(), [&](EditableObject const& object) { return object.tile == shapeNumber % 1000; });
    return found == G_tiles().end() ? -1 : static_cast<int>(found - G_tiles().begin());
}

}  // namespace winkivra
