// Port Antenna lies around a bay that opens to the south. The corniche follows the water, crosses the bay's
// mouth on the longest bridge of all, and makes a race course; an island in the bay has the stadium.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakePortAntenna() {
    CityPlan city("Port Antenna", 2);

    Level const hills = Hills(12, 36);
    city.Land([hills](double x, double y) {
        double const bay = std::max(std::abs(x - 64) - 26, 62 - y);  // square, for straight quays
        double const sea = 114 - y;
        double const island = std::max(std::abs(x - 64) - 10, std::abs(y - 84) - 9);
        double const shore = std::max(std::min(bay, sea), -island);
        double const inland = std::clamp((34 - y) / 16, 0., 1.);
        return Shore(shore, kSea + 1 + 7 * inland * std::max(0., hills(x, y) + .4));
    });

    city.Highway({{2, 36}, {124, 36}, {124, 112}, {2, 112}, {2, 36}});  // over the bay as well
    city.Railway({{30, 45}, {30, 58}, {98, 58}, {98, 45}, {30, 45}});

    // The corniche.
    city.Street({{34, 110}, {34, 55}, {94, 55}, {94, 110}, {34, 110}});
    city.Street({{64, 55}, {64, 91}});  // over the island, as the next one does
    city.Street({{6, 82}, {121, 82}});
    city.Street({{56, 77}, {72, 77}, {72, 91}, {56, 91}, {56, 77}});
    // Both shores.
    for (int const x : {6, 13, 20, 27}) city.Street({{x, 42}, {x, 110}});
    for (int const x : {101, 107, 114, 121}) city.Street({{x, 42}, {x, 110}});
    for (int const y : {66, 74, 90, 98, 110}) {
        city.Street({{6, y}, {34, y}});
        city.Street({{94, y}, {121, y}});
    }
    // The town behind the quays, and the mountain road above it.
    for (int const y : {42, 48}) city.Street({{6, y}, {121, y}});
    for (int const x : {34, 41, 48, 56, 64, 72, 80, 87, 94}) city.Street({{x, 42}, {x, 55}});
    city.Street({{20, 42}, {20, 22}, {8, 22}, {8, 6}, {120, 6}, {120, 24}, {107, 24}, {107, 42}});
    city.Street({{64, 42}, {64, 6}});
    city.Street({{20, 22}, {64, 22}});
    for (int const y : {66, 98}) {
        city.Street({{4, y}, {6, y}});
        city.Street({{121, y}, {123, y}});
        city.Ramps({{4, y}, {123, y}});
    }
    city.Ramps({{20, 38}, {64, 38}, {107, 38}, {20, 35}, {107, 35}});

    city.Landmark({57, 78}, 215, "The Drowned Stadium");
    city.Landmark({66, 85}, 254);
    city.Landmark({42, 49}, 208, "Harbour Office");
    city.Landmark({14, 67}, 210);
    city.Landmark({102, 67}, 211);
    city.Landmark({14, 83}, 209);
    city.Landmark({108, 91}, 210);
    city.Landmark({108, 43}, 209);
    city.Landmark({65, 8}, 203, "Nuclear, probably");
    city.Landmark({88, 43}, 243);  // the mayor's house
    city.Landmark({73, 49}, 236);
    city.Landmark({82, 49}, 237);
    for (int const y : {62, 70, 78, 90, 98}) city.Landmark({37, y}, 224);  // cranes
    city.Landmark({52, 83}, 248);                                          // the marina
    for (int const x : {36, 92}) {
        city.Row({x, 59}, {x, 80}, 223);
        city.Row({x, 84}, {x, 106}, 223);
    }

    city.Fill({35, 56, 37, 109}, quarters::kPort);
    city.Fill({91, 56, 93, 109}, quarters::kPort);
    city.Fill({21, 56, 33, 109}, quarters::kWorks);
    city.Fill({35, 43, 93, 56}, quarters::kDowntown);
    city.Fill({54, 75, 74, 93}, quarters::kShops);
    city.Fill({95, 43, 122, 109}, quarters::kFlats);
    city.Fill({4, 43, 33, 109}, quarters::kTerraces);
    city.Fill({2, 2, 125, 41}, quarters::kVillas);
    city.Woods({0, 0, 127, 127}, .25);
    return city.Build();
}

}  // namespace content
