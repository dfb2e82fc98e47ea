// Port Antenna lies around a bay that opens to the south. Warehouses stand on the west shore, hotels on the
// east shore, and the town between them looks over the water. An island in the bay has the stadium; bridges
// lead to it from three sides, and the highway crosses the bay's mouth.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakePortAntenna() {
    CityPlan city("Port Antenna", 2);

    Level const hills = Hills(12, 22);
    city.Land([hills](double x, double y) {
        double const bay = std::max({38 - x, x - 91.5, 61.5 - y});  // square, for straight quays
        double const sea = 115 - y;
        double const island = std::max(std::abs(x - 64) - 10, std::abs(y - 84) - 9);
        double const shore = std::max(std::min(bay, sea), -island);
        double const inland = std::clamp((34 - y) / 9, 0., 1.);
        return Shore(shore, kSea + 4 * inland * std::max(0., hills(x, y) + .5));
    });

    city.Highway({{16, 36}, {110, 36}, {110, 112}, {16, 112}, {16, 36}});  // over the bay as well

    // The town climbs from the quay.
    city.Blocks({39, 40, 88, 54}, 7, 7);
    city.Street({{24, 60}, {93, 60}});
    for (int const x : {39, 46, 53, 60, 67, 74, 81, 88}) city.Street({{x, 54}, {x, 60}});
    city.Blocks({24, 12, 107, 33}, 14, 7);
    for (int const x : {39, 60, 88}) city.Street({{x, 33}, {x, 40}});
    // Both shores.
    city.Blocks({24, 60, 35, 109}, 20, 7);
    city.Blocks({93, 60, 107, 109}, 7, 7);
    city.Street({{24, 60}, {24, 33}});
    city.Street({{107, 60}, {107, 33}});
    city.Blocks({24, 40, 39, 60}, 7, 7);
    city.Blocks({88, 40, 107, 60}, 7, 7);
    city.Street({{24, 60}, {10, 60}, {10, 109}, {24, 109}});
    city.Street({{107, 60}, {116, 60}, {116, 109}, {107, 109}});
    for (int const y : {74, 88}) {
        city.Street({{10, y}, {24, y}});
        city.Street({{107, y}, {116, y}});
    }
    // Over the water.
    city.Street({{35, 81}, {93, 81}});
    city.Street({{67, 60}, {67, 90}});
    city.Street({{57, 78}, {71, 78}, {71, 90}, {57, 90}, {57, 78}});
    city.Ramps({{15, 74}, {18, 74}, {15, 88}, {109, 74}, {112, 74}, {112, 88}, {39, 38}, {88, 38}, {60, 35}});

    city.Front({74, 59}, {74, 54}, {184, 242}, {163, 180});
    city.Landmark({73, 50}, 254, "The Treetop");
    city.Landmark({58, 82}, 215, "The Drowned Stadium");
    city.Landmark({66, 50}, 208, "Harbour Office");
    city.Landmark({45, 50}, 209);  // hospitals
    city.Landmark({95, 78}, 209);
    city.Landmark({59, 50}, 210);  // police
    city.Landmark({99, 85}, 210);
    city.Landmark({52, 50}, 211);  // fire engines
    city.Landmark({99, 71}, 211);
    city.Landmark({80, 50}, 212);  // museum
    city.Landmark({50, 61}, 248);  // marina
    city.Landmark({100, 56}, 244, "Fair");
    city.Landmark({33, 42}, 205, "The Antenna");
    for (int const y : {64, 70, 77, 85, 92, 99, 105}) city.Landmark({37, y}, 224);  // cranes
    city.Row({37, 65}, {37, 69}, 223);

    city.Fill({108, 40, 113, 111}, quarters::kTowers);
    city.Fill({18, 38, 107, 39}, quarters::kTowers);
    city.Fill({25, 61, 37, 111}, quarters::kPort);
    city.Fill({8, 56, 23, 111}, quarters::kWorks);
    city.Fill({25, 38, 92, 59}, quarters::kDowntown);
    city.Fill({54, 75, 74, 93}, quarters::kShops);
    city.Fill({94, 38, 118, 111}, quarters::kFlats);
    city.Fill({2, 2, 125, 59}, quarters::kHouses);
    city.Woods({0, 0, 127, 59}, .25);
    for (int const left : {0, 108}) city.Woods({left, 60, left + 19, 127}, .25);
    return city.Build();
}

}  // namespace content
