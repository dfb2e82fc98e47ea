// Mowerdale, a suburb: loops of houses around ponds and schools, and one long street with all the shops.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

namespace {

struct Loop {
    int left, top, right, bottom;
};

}  // namespace

tarmavox::Bytes MakeMowerdale() {
    CityPlan city("Mowerdale", 5);
    city.LevelRoadsides(2);

    Level const hills = Hills(21, 44);
    city.Land([hills](double x, double y) {
        double const ponds = std::min(std::hypot(x - 32, y - 30) - 5, std::hypot(x - 96, y - 98) - 6);
        return Shore(ponds, kSea + 2 + 2.4 * hills(x, y));
    });

    // Main Street, and the parkways that the loops hang on.
    city.Street({{3, 64}, {124, 64}});
    city.Street({{64, 3}, {64, 124}});
    city.Street({{14, 14}, {113, 14}, {113, 113}, {14, 113}, {14, 14}});
    for (int const x : {39, 89}) city.Street({{x, 14}, {x, 113}});
    for (int const y : {39, 89}) city.Street({{14, y}, {113, y}});
    city.Street({{3, 64}, {3, 3}, {64, 3}});
    city.Street({{64, 124}, {124, 124}, {124, 64}});

    // Loops within the fields, each with two ways out.
    constexpr Loop kLoops[] = {{45, 20, 58, 33},  {70, 20, 83, 33}, {95, 20, 107, 33}, {20, 45, 33, 58},
                               {45, 45, 58, 58},  {70, 45, 83, 58}, {95, 45, 107, 58}, {20, 70, 33, 83},
                               {45, 70, 58, 83},  {70, 70, 83, 83}, {95, 70, 107, 83}, {20, 95, 33, 107},
                               {45, 95, 58, 107}, {70, 95, 83, 107}};
    for (Loop const& loop : kLoops) {
        int const x = (loop.left + loop.right) / 2, y = (loop.top + loop.bottom) / 2;
        city.Street({{loop.left, loop.top},
                     {loop.right, loop.top},
                     {loop.right, loop.bottom},
                     {loop.left, loop.bottom},
                     {loop.left, loop.top}});
        city.Street({{x, loop.top}, {x, loop.top - 6}});
        city.Street({{loop.left, y}, {loop.left - 6, y}});
        city.Fill({loop.left + 1, loop.top + 1, loop.right - 1, loop.bottom - 1}, quarters::kHouses);
    }
    city.Railway({{8, 8}, {119, 8}, {119, 119}, {8, 119}, {8, 8}});
    city.Subway({{9, 68}, {118, 68}});
    city.Subway({{68, 9}, {68, 118}});

    city.Landmark({65, 60}, 208, "Town Hall & Tea Room");
    city.Landmark({60, 65}, 214);
    city.Landmark({65, 65}, 245);
    city.Landmark({48, 48}, 214);
    city.Landmark({98, 48}, 210);
    city.Landmark({23, 73}, 210);
    city.Landmark({73, 73}, 211);
    city.Landmark({48, 73}, 209);
    city.Landmark({73, 48}, 218, "Zoo");
    city.Landmark({98, 73}, 213);
    city.Landmark({23, 48}, 217);
    city.Landmark({115, 60}, 204, "Sun farm");
    city.Landmark({50, 65}, 233);  // the underground
    city.Landmark({84, 65}, 233);
    city.Landmark({34, 65}, 220);
    city.Landmark({33, 62}, 244, "Fair");
    city.Wires({{112, 61}, {92, 61}});

    city.Fill({4, 61, 124, 67}, quarters::kShops);
    city.Fill({2, 2, 125, 125}, quarters::kHouses);
    city.Woods({0, 0, 127, 127}, .35);
    return city.Build();
}

}  // namespace content
