// Five Bars, nothing but downtown: a grid of tall blocks, cut by two wide parks, a canal with many bridges
// and a highway above the roofs of the shops. An arcology stands at every end.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeFiveBars() {
    CityPlan city("Five Bars", 6);
    city.Land([](double, double y) { return Shore(std::abs(y - 63) - 3, kSea + 1); });

    city.Highway({{4, 32}, {122, 32}, {122, 94}, {4, 94}, {4, 32}});
    city.Highway({{64, 32}, {64, 94}});

    std::initializer_list<int> const avenues = {10, 16, 22, 28, 34, 40,  46,  52,  58,
                                                70, 76, 82, 88, 94, 100, 106, 112, 117};
    int number = 0;
    for (int const x : avenues) {
        // Every third avenue crosses the canal.
        if (number++ % 3 == 0) {
            city.Street({{x, 4}, {x, 123}});
        } else {
            city.Street({{x, 4}, {x, 56}});
            city.Street({{x, 70}, {x, 123}});
        }
    }
    for (int const y : {4, 10, 16, 22, 28, 38, 44, 50, 56, 70, 76, 82, 88, 100, 106, 112, 118, 123}) {
        city.Street({{10, y}, {117, y}});
    }
    city.Ramps({{28, 31},
                {28, 34},
                {46, 96},
                {46, 93},
                {82, 31},
                {82, 34},
                {100, 96},
                {100, 93},
                {63, 44},
                {66, 82}});

    city.Landmark({11, 5}, 251);
    city.Landmark({113, 5}, 252);
    city.Landmark({11, 119}, 253);
    city.Landmark({112 - 5, 113}, 254);
    city.Landmark({53, 39}, 255, "The Five Bars");
    city.Landmark({71, 45}, 208, "City Hall");
    city.Landmark({35, 17}, 210);
    city.Landmark({89, 77}, 210);
    city.Landmark({77, 17}, 211);
    city.Landmark({41, 107}, 211);
    city.Landmark({95, 51}, 209);
    city.Landmark({29, 83}, 209);
    city.Landmark({71, 71}, 215);
    city.Landmark({53, 107}, 212);
    city.Landmark({59, 17}, 219, "To all who parked here");
    city.Landmark({59, 51}, 206);
    // The parks.
    for (int const x : {41, 47, 77, 83}) {
        city.Landmark({x, 51}, 213);
        city.Landmark({x, 71}, 213);
    }

    city.Fill({2, 2, 125, 125}, quarters::kDowntown);
    city.Woods({0, 0, 127, 127}, .2);
    return city.Build();
}

}  // namespace content
