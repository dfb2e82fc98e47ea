/*
 * Fills areas of a city with buildings, parks, rubble and trees. FillLots lists the fitting
 * building codes for each lot size, walks the area tile by tile and builds where a free lot
 * touches a street or highway; FillBackyards then plants or litters what is still empty. The tile
 * codes of the shared city say what is taken, so streets and landmarks must stand before. Chance
 * comes from one shared Random, so another order of calls gives another city.
 */
#include "content/cities/lots.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "content/cities/land.h"
#include "content/models/words.h"
#include "game/formats/buildings.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace content {

using namespace winkivra;

namespace quarters {
Quarter const kDowntown{
    {"dense commercial", "dense commercial", "dense residential", "light commercial"}, 3, .05};
// With at least 7 storeys asked for, a lot size may have no building at all; such lots stay empty
// for FillBackyards.
Quarter const kTowers{
    {"dense commercial", "dense residential"}, 3, 0, false, 7};  // seen from the decks of highways
Quarter const kShops{{"dense commercial", "light commercial"}, 2, .1};
Quarter const kFlats{{"dense residential", "light commercial"}, 3, .12};
Quarter const kTerraces{
    {"dense residential", "light residential", "light residential", "light commercial"}, 2, .15};
Quarter const kHouses{
    {"light residential", "light residential", "light residential", "light commercial"}, 1, .06};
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
            if (row.use != use || row.tiles != size || IsLaidByHand(row.code)) continue;
            if (ReadWords(row.words).storeys < quarter.storeys) continue;
            constexpr int kShopsToAGarage = 3;
            // Garages go in once and other buildings three times, so a use with one of each gives
            // four entries, and the garage is one of them.
            codes.insert(codes.end(), tarmavox::IsGarage(row.code) ? 1 : kShopsToAGarage, row.code);
        }
    }
    return codes;
}

bool IsInside(Area const& area, Tile corner, int size) {
    return corner.x + size - 1 <= area.right && corner.y + size - 1 <= area.bottom;
}

}  // namespace

Tile LotOf(Tile corner, int size) {
    // Larger buildings are placed by the tile one step in from the corner: corner {10, 20} gives
    // {11, 21}.
    return size > 1 ? corner + Tile{1, 1} : corner;
}

// Free and level, with a street or a highway on some side.
bool LotBuilder::IsLot(Tile corner, int size) const {
    for (int x = 0; x < size; ++x) {
        for (int y = 0; y < size; ++y) {
            Tile const tile = corner + Tile{x, y};
            if (!IsOnMap(tile) || city_.Code(tile) != 0 || !CanBeZoned(city_, tile)) return false;
        }
    }
    for (int i = 0; i < size; ++i) {
        for (Tile const beside : {Tile{i, -1}, {i, size}, {-1, i}, {size, i}}) {
            Tile const tile = corner + beside;
            if (IsOnMap(tile) && (CarriesRoad(city_.Code(tile)) || IsHighway(city_.Code(tile)))) return true;
        }
    }
    return false;
}

// Everything has its turn before anything comes again.
int LotBuilder::Choice::Next(Random& random) {
    // next_ starts at the end, so the first call shuffles too. Turns go to entries, not codes: a
    // code entered three times comes three times a round. An empty list has nothing to return, so
    // callers ask IsEmpty first.
    if (next_ == codes_.size()) {
        next_ = 0;
        for (std::size_t i = codes_.size(); i > 1; --i)
            std::swap(codes_[i - 1], codes_[static_cast<std::size_t>(random.Whole(0, static_cast<int>(i)))]);
    }
    return codes_[next_++];
}

void LotBuilder::FillLots(Area const& area, Quarter const& quarter) {
    constexpr int kLargest = 3;
    std::vector<Choice> houses, parks;
    for (int size = 0; size <= kLargest; ++size) {
        houses.emplace_back(CodesFor(quarter, size));
        parks.emplace_back(CodesFor(kParks, size));
    }
    for (int y = area.top; y <= area.bottom; ++y) {
        for (int x = area.left; x <= area.right; ++x) {
            // From 3, about 65% of the tiles try 3 first, 23% try 2 and 12% try 1; then the size
            // shrinks until the lot fits, or to 0. The lists end at kLargest, so largestLot must
            // not exceed it.
            int size = quarter.largestLot;
            while (size > 1 && random_.Chance(.35)) --size;
            while (size > 0 && !(IsLot({x, y}, size) && IsInside(area, {x, y}, size))) --size;
            if (size == 0) continue;
            auto const lot = static_cast<std::size_t>(size);
            // Without a park of this size a house is taken. If there is no house either, the lot
            // stays free and no smaller one is tried from this tile.
            Choice& choice =
                random_.Chance(quarter.green) && !parks[lot].IsEmpty() ? parks[lot] : houses[lot];
            if (!choice.IsEmpty()) MakeBuilding(city_, LotOf({x, y}, size), choice.Next(random_));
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
    // Lots come first: trees and rubble give a tile a code, and IsLot takes only tiles whose code
    // is 0.
    FillLots(area, quarter);
    FillBackyards(area, quarter);
}

void LotBuilder::PlantSome(Tile tile, double density) {
    if (city_.Code(tile) != 0 || city_.Has(tile, tarmavox::kTileWater)) return;
    // The draw rounds up or down by chance, so thin densities still bring a tree here and there:
    // .1 * 7 + .5 = 1.2 gives one tree, code 6, while a draw of .2 gives .9 and none.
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
