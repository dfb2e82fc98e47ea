// Slip Road: four highways that meet, a ring of them, and under the decks warehouses, malls and car parks.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeSlipRoad() {
    CityPlan city("Slip Road", 4);

    Level const hills = Hills(8, 40);
    city.Land([hills](double x, double y) {
        double const canal =
            std::min(std::max(std::abs(x - 21) - 4, y - 96), std::max(std::abs(y - 100) - 4, 17 - x));
        double const outskirts = std::clamp((std::max(std::abs(x - 64), std::abs(y - 64)) - 50) / 6, 0., 1.);
        return Shore(canal, kSea + 1 + 5 * outskirts * std::max(0., hills(x, y) + .3));
    });

    // The ring, and the cross within it.
    city.Highway({{10, 10}, {116, 10}, {116, 116}, {10, 116}, {10, 10}});
    city.Highway({{10, 46}, {116, 46}});
    city.Highway({{10, 82}, {116, 82}});
    city.Highway({{46, 10}, {46, 116}});
    city.Highway({{82, 10}, {82, 116}});

    city.HighBridge({18, 46});
    city.HighBridge({82, 96});

    // Each field between the highways has streets of its own, joined under the decks.
    for (int const x : {32, 38, 56, 64, 73, 92, 99, 106}) city.Street({{x, 16}, {x, 92}});
    for (int const y : {16, 24, 31, 38, 56, 64, 73, 92}) city.Street({{32, y}, {106, y}});
    city.Street({{64, 92}, {64, 123}, {4, 123}, {4, 4}, {123, 4}, {123, 123}, {64, 123}});
    city.Street({{4, 64}, {32, 64}});
    city.Street({{106, 64}, {123, 64}});
    city.Street({{64, 4}, {64, 16}});
    city.Ramps({{64, 45}, {64, 48}, {64, 81}, {64, 84}, {45, 64}, {48, 64}, {81, 64}, {84, 64}});
    city.Ramps({{64, 9}, {64, 118}, {9, 64}, {118, 64}, {38, 45}, {99, 84}, {45, 31}, {84, 24}});
    city.Railway({{28, 14}, {111, 14}, {111, 88}, {28, 88}, {28, 14}});
    city.Railway({{28, 52}, {111, 52}});
    city.Railway({{70, 14}, {70, 88}});

    city.Landmark({57, 57}, 252, "Beehive");
    city.Landmark({65, 66}, 252);
    city.Landmark({33, 25}, 210);
    city.Landmark({93, 57}, 210);
    city.Landmark({57, 25}, 211);
    city.Landmark({93, 17}, 209);
    city.Landmark({33, 57}, 209);
    city.Landmark({100, 32}, 250, "Drive-in");
    city.Landmark({33, 74}, 216);
    city.Landmark({57, 32}, 250);
    city.Landmark({93, 65}, 201);
    city.Landmark({57, 65}, 202);
    city.Landmark({18, 30}, 198);  // mills in the canal
    city.Landmark({18, 34}, 199);
    city.Wires({{34, 20}, {112, 20}, {112, 90}});

    city.Fill({50, 50, 80, 80}, quarters::kShops);
    city.Fill({84, 12, 110, 44}, quarters::kDowntown);
    city.Fill({84, 50, 110, 91}, quarters::kWorks);
    city.Fill({30, 50, 44, 91}, quarters::kRuins);
    city.Fill({30, 12, 80, 44}, quarters::kWorks);
    city.Fill({2, 2, 125, 125}, quarters::kShops);
    city.Woods({0, 0, 127, 127}, .15);
    return city.Build();
}

}  // namespace content
