// Zezediza, where most drives begin: a bit of everything. Towers stand east of the river and the old town
// west of it, a beach in the south, gardens in the north-west and hills with a tunnel in the north-east. A
// highway passes through all of it at the height of the roofs.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeZezediza() {
    CityPlan city("Zezediza", 1);

    Level const hills = Hills(5, 30);
    city.Land([hills](double x, double y) {
        double const river = std::abs(x - 59.5) - 6, beach = 117.5 - y;
        double const gardens = std::clamp(std::min(44 - y, 47 - x) / 8, 0., 1.) * 1.5 * (hills(x, y) + .6);
        double const heights = 5 * std::clamp(std::min(x - 90, 34 - y) / 7, 0., 1.);
        bool const isCrest = x > 106 && y > 40 && std::abs(std::remainder(y - 63.5, 14)) < 1;
        return Shore(std::min(river, beach), kSea + std::max(0., gardens) + heights + isCrest);
    });

    city.Highway({{20, 14}, {84, 14}, {84, 112}, {20, 112}, {20, 14}});
    city.Railway({{6, 7}, {115, 7}, {115, 106}, {6, 106}, {6, 7}});
    // The town line crosses the old town, the river and Broadcast Avenue.
    city.Railway({{6, 71}, {70, 71}, {70, 64}, {90, 64}, {90, 71}, {115, 71}});

    // Broadcast Avenue leads to the dome, and goes on behind it.
    city.Street({{74, 102}, {74, 54}});
    city.Street({{74, 47}, {74, 11}});
    // Streets along and over the river.
    for (int const x : {52, 67}) city.Street({{x, 11}, {x, 116}});
    for (int const y : {25, 39, 60, 74, 88, 102}) city.Street({{52, y}, {67, y}});
    // The old town, and gardens north of it.
    city.Blocks({24, 46, 52, 116}, 7, 7);
    city.Blocks({24, 18, 52, 46}, 14, 7);
    for (int const y : {25, 46, 60, 74, 88, 102}) city.Street({{10, y}, {24, y}});
    // Downtown on both sides of the highway.
    city.Blocks({67, 60, 81, 102}, 14, 7);
    for (int const y : {47, 54}) city.Street({{67, y}, {88, y}});
    city.Blocks({88, 39, 109, 81}, 7, 7);
    city.Street({{81, 11}, {81, 60}});
    for (int const y : {39, 60, 74, 88, 102}) city.Street({{67, y}, {88, y}});
    city.Street({{67, 32}, {81, 32}});
    // The works.
    city.Blocks({88, 81, 109, 116}, 10, 7);
    // All around it: the beach road, one with crests to jump, and a tunnel on the way back.
    city.Street({{10, 116}, {109, 116}, {109, 11}, {10, 11}, {10, 116}});
    city.Street({{67, 25}, {91, 25}});
    city.Tunnel({92, 25}, {104, 25});
    city.Street({{105, 25}, {109, 25}});
    city.Ramps({{83, 60},
                {86, 60},
                {83, 88},
                {86, 88},
                {19, 60},
                {22, 60},
                {19, 88},
                {22, 88},
                {52, 16},
                {67, 111}});

    city.Front({74, 59}, {74, 54}, {185, 152}, {184, 153});
    city.Landmark({73, 50}, 255, "The Big Top");
    // What one finds at the ends of streets.
    city.Landmark({33, 50}, 208, "City Hall");
    city.Landmark({37, 57}, 212);  // museum
    city.Landmark({44, 57}, 209);  // hospitals
    city.Landmark({101, 50}, 209);
    city.Landmark({26, 64}, 211);  // fire engines
    city.Landmark({94, 50}, 211);
    city.Landmark({40, 64}, 210);  // police
    city.Landmark({97, 43}, 210);
    city.Landmark({93, 61}, 251, "The Wedding Cake");
    city.Landmark({37, 28}, 214);  // school
    city.Landmark({12, 76}, 215, "Stadium");
    city.Landmark({12, 62}, 218, "Zoo");
    city.Landmark({12, 90}, 250, "Drive-in");
    city.Landmark({12, 48}, 244, "Fair");
    city.Landmark({96, 117}, 248);  // marina
    city.Landmark({100, 82}, 207, "Coal & Sons");
    city.Wires({{53, 98}, {66, 98}});

    for (int const left : {18, 82}) city.Fill({left, 39, left + 5, 111}, quarters::kTowers);
    // Nobody builds between the streets and the water.
    city.Fill({68, 26, 108, 80}, quarters::kDowntown);
    city.Fill({68, 82, 83, 115}, quarters::kFlats);
    city.Fill({86, 82, 112, 115}, quarters::kWorks);
    city.Fill({8, 47, 51, 115}, quarters::kTerraces);
    city.Fill({2, 2, 51, 46}, quarters::kHouses);
    city.Fill({68, 2, 125, 115}, quarters::kHouses);
    city.Woods({0, 0, 51, 115}, .25);
    city.Woods({68, 0, 127, 115}, .25);
    return city.Build();
}

}  // namespace content
