// Zezediza, where most drives begin: a bit of everything. A river runs from north to south between the old
// town in the west and the towers in the east. A highway goes around both, and a country road around the
// highway.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeZezediza() {
    CityPlan city("Zezediza", 1);

    Level const hills = Hills(5, 30);
    city.Land([hills](double x, double y) {
        double const bank = std::abs(x - 62) - 4;
        double const outskirts = std::clamp((std::max(std::abs(x - 64), std::abs(y - 64)) - 44) / 10, 0., 1.);
        return Shore(bank, kSea + 1 + 6 * outskirts * std::max(0., hills(x, y) + .2));
    });

    city.Highway({{22, 22}, {102, 22}, {102, 104}, {22, 104}, {22, 22}});
    city.Railway({{12, 12}, {115, 12}, {115, 115}, {12, 115}, {12, 12}});

    // The country road, with hills to jump on every side.
    city.Street({{5, 5}, {122, 5}, {122, 122}, {5, 122}, {5, 5}});
    // Five avenues cross the whole map, two of them along the river.
    city.Street({{5, 54}, {122, 54}});
    city.Street({{54, 5}, {54, 122}});
    city.Street({{70, 5}, {70, 122}});
    city.Street({{40, 5}, {40, 122}});
    city.Street({{86, 5}, {86, 122}});
    // Old town.
    for (int const x : {26, 33, 47}) city.Street({{x, 26}, {x, 100}});
    for (int const y : {40, 47, 61, 68, 82, 89}) city.Street({{26, y}, {54, y}});
    // The towers stand closer.
    for (int const x : {75, 80, 92, 98}) city.Street({{x, 26}, {x, 100}});
    for (int const y : {39, 44, 49, 60, 65, 70, 82, 89}) city.Street({{70, y}, {98, y}});
    // Four more bridges.
    for (int const y : {26, 33, 75, 100}) city.Street({{26, y}, {98, y}});
    // Villages along the country road.
    city.Street({{5, 30}, {16, 30}, {16, 78}, {5, 78}});
    city.Street({{122, 40}, {109, 40}, {109, 90}, {122, 90}});
    city.Street({{20, 5}, {20, 17}, {54, 17}});
    city.Street({{70, 110}, {100, 110}, {100, 122}});
    city.Ramps({{40, 24}, {86, 24}, {40, 103}, {86, 103}, {24, 54}, {101, 54}});

    city.Landmark({48, 55}, 208, "City Hall");
    city.Landmark({34, 55}, 210);  // police
    city.Landmark({87, 55}, 210);
    city.Landmark({27, 83}, 211);  // fire engines
    city.Landmark({93, 34}, 211);
    city.Landmark({41, 34}, 209);  // hospital
    city.Landmark({87, 90}, 209);
    city.Landmark({48, 90}, 215, "Stadium");
    city.Landmark({93, 76}, 212);                      // museum
    city.Landmark({87, 27}, 214);                      // school
    city.Landmark({48, 69}, 213);                      // park
    city.Landmark({76, 55}, 251, "The Wedding Cake");  // seen from everywhere
    city.Landmark({7, 60}, 207, "Power");
    city.Wires({{11, 61}, {14, 61}, {14, 107}, {106, 107}});  // over the river

    city.Fill({27, 27, 53, 99}, quarters::kTerraces);
    city.Fill({71, 34, 91, 74}, quarters::kDowntown);
    city.Fill({71, 27, 97, 99}, quarters::kFlats);
    city.Fill({6, 31, 17, 77}, quarters::kHouses);
    city.Fill({106, 41, 121, 89}, quarters::kTerraces);
    city.Fill({72, 111, 100, 121}, quarters::kWorks);
    city.Fill({2, 2, 125, 125}, quarters::kVillas);
    city.Woods({0, 0, 127, 127}, .25);
    return city.Build();
}

}  // namespace content
