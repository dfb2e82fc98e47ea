#include "content/cities/lots.h"

#include <algorithm>
#include <cmath>

#include "content/cities/land.h"
#include "game/base/buildings.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/networks.h"

namespace content {

using namespace winkivra;

namespace quarters {
Quarter const kDowntown{
    {"dense commercial", "dense commercial", "dense residential", "light commercial"}, 3, .05};
Quarter const kShops{{"dense commercial", "light commercial"}, 2, .1};
Quarter const kFlats{{"dense residential", "light commercial"}, 3, .12};
Quarter const kTerraces{
    {"dense residential", "light residential", "light residential", "light commercial"}, 2, .15};
Quarter const kHouses{
    {"light residential", "light residential", "light residential", "light commercial"}, 1, .2};
Quarter const kVillas{{"light residential"}, 1, .6};
Quarter const kWorks{{"dense industrial", "dense industrial", "light industrial"}, 3, .1};
Quarter const kPort{{"seaport", "dense industrial"}, 2, .05};
Quarter const kAirfield{{"airport"}, 2, .3};
Quarter const kBase{{"military"}, 3, .3};
Quarter const kRuins{{"ruin", "building site"}, 3, .2, true};
}  // namespace quarters

namespace {

Quarter const kParks{{"open"}};

// Runways, quays and cranes are laid in rows, not strewn about.
bool IsLaidByHand(int code) {
    return IsBetween(code, 221, 224) || code == 246;
}

// What fits a quarter's lots of one size.
std::vector<int> CodesFor(Quarter const& quarter, int size) {
    std::vector<int> codes;
    for (std::string_view const use : quarter.uses) {
        for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
            if (row.use == use && row.tiles == size && !IsLaidByHand(row.code)) codes.push_back(row.code);
        }
    }
    return codes;
}

}  // namespace

// Free, with a street on some side.
bool LotBuilder::IsLot(Tile corner, int size) const {
    if (city_.Code(corner) != 0) return false;
    for (int i = 0; i < size; ++i) {
        for (Tile const beside : {Tile{i, -1}, {i, size}, {-1, i}, {size, i}}) {
            Tile const tile = corner + beside;
            if (IsOnMap(tile) && CarriesRoad(city_.Code(tile))) return true;
        }
    }
    return false;
}

void LotBuilder::FillLots(Area const& area, Quarter const& quarter, int size) {
    std::vector<int> const codes = CodesFor(quarter, size), parks = CodesFor(kParks, size);
    if (codes.empty()) return;
    // Not every large lot is taken, or there would be no small ones.
    double const left = size > 1 ? .35 : 0;
    for (int y = area.top; y + size - 1 <= area.bottom; ++y) {
        for (int x = area.left; x + size - 1 <= area.right; ++x) {
            if (!IsLot({x, y}, size) || random_.Chance(left)) continue;
            auto const& choices = random_.Chance(quarter.green) ? parks : codes;
            if (choices.empty()) continue;
            int const choice = random_.Whole(0, static_cast<int>(choices.size()));
            int const middle = size > 1 ? 1 : 0;
            MakeBuilding(city_, {x + middle, y + middle}, choices[static_cast<std::size_t>(choice)]);
        }
    }
}

void LotBuilder::FillBackyards(Area const& area, Quarter const& quarter) {
    for (int x = area.left; x <= area.right; ++x) {
        for (int y = area.top; y <= area.bottom; ++y) {
            if (!quarter.rubble) {
                PlantSome({x, y}, .4 * random_.Unit() - .1);
            } else if (CanBeZoned(city_, {x, y}) && city_.Code({x, y}) == 0) {
                PlaceTile(city_, {x, y}, random_.Whole(0, 6));
            }
        }
    }
}

void LotBuilder::Fill(Area const& area, Quarter const& quarter) {
    for (int size = quarter.largestLot; size >= 1; --size) FillLots(area, quarter, size);
    FillBackyards(area, quarter);
}

void LotBuilder::PlantSome(Tile tile, double density) {
    if (city_.Code(tile) != 0 || city_.Has(tile, tarmavox::kTileWater)) return;
    int const trees = static_cast<int>(std::floor(density * 7 + random_.Unit()));
    if (trees > 0) PlaceTile(city_, tile, std::min(5 + trees, 12));
}

void LotBuilder::Plant(Area const& area, double density, double blotch) {
    Level const blotches = Hills(static_cast<std::uint32_t>(random_.Whole(0, 1 << 20)), blotch);
    for (int x = area.left; x <= area.right; ++x) {
        for (int y = area.top; y <= area.bottom; ++y) PlantSome({x, y}, density + .6 * blotches(x, y) - .3);
    }
}

}  // namespace content
