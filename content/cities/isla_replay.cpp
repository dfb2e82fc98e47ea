// Isla Replay: a beach road around a mountain, which one can cross or drive through, and an islet in every
// direction of the compass: the base, the prison, the harbour and the hotel.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeIslaReplay() {
    CityPlan city("Isla Replay", 7);

    constexpr Tile kIslets[] = {{66, 9}, {66, 118}, {8, 56}, {122, 56}};
    city.Land([&](double x, double y) {
        double shore = 46 - std::hypot(x - 66, (y - 62) * 1.1) + std::sin(x / 7) + std::cos(y / 5);
        for (Tile const islet : kIslets) {
            shore = std::max(shore, 7.5 - std::max(std::abs(x - islet.x), std::abs(y - islet.y)));
        }
        return Shore(shore, kSea + 1 + std::max(0., 16 - std::hypot(x - 66, y - 56) / 1.6));
    });

    // The beach road is the race course.
    city.Street({{48, 28}, {84, 28}, {84, 34}, {96, 34}, {96, 46}, {103, 46}, {103, 78},
                 {96, 78}, {96, 90}, {84, 90}, {84, 96}, {48, 96}, {48, 90},  {36, 90},
                 {36, 78}, {29, 78}, {29, 46}, {36, 46}, {36, 34}, {48, 34},  {48, 28}});
    // Over the top, and through the mountain.
    city.Street({{66, 14}, {66, 113}});
    city.Street({{13, 56}, {43, 56}});
    city.Tunnel({44, 56}, {88, 56});
    city.Street({{89, 56}, {117, 56}});
    for (Tile const islet : kIslets) {
        int const x = islet.x, y = islet.y;
        city.Street({{x - 5, y - 5}, {x + 5, y - 5}, {x + 5, y + 5}, {x - 5, y + 5}, {x - 5, y - 5}});
    }
    // The town lies on the south shore, between the mountain and the airfield.
    city.Street({{36, 78}, {96, 78}});
    city.Street({{48, 84}, {84, 84}});
    for (int const x : {42, 48, 54, 60, 72, 78, 84, 90})
        city.Street({{x, 78}, {x, x > 47 && x < 85 ? 84 : 90}});
    city.Row({52, 90}, {64, 90}, 221);
    city.Row({68, 90}, {80, 90}, 221);

    city.Landmark({67, 79}, 208, "Casa Commercial");
    city.Landmark({55, 79}, 210);
    city.Landmark({79, 79}, 211);
    city.Landmark({43, 79}, 209);
    city.Landmark({85, 79}, 212);
    city.Landmark({67, 114}, 216, "No exit");
    city.Landmark({119, 57}, 253, "Hourglass Hotel");
    city.Landmark({52, 92}, 246);
    city.Landmark({78, 92}, 246);
    city.Landmark({72, 87}, 222);

    city.Landmark({62, 6}, 249);
    city.Landmark({62, 11}, 239);
    city.Landmark({68, 6}, 241);

    city.Fill({59, 2, 73, 16}, quarters::kBase);
    city.Fill({59, 111, 73, 125}, quarters::kRuins);
    city.Fill({1, 49, 15, 63}, quarters::kPort);
    city.Fill({115, 49, 126, 63}, quarters::kShops);
    city.Fill({48, 85, 84, 95}, quarters::kAirfield);
    city.Fill({37, 73, 95, 89}, quarters::kFlats);
    city.Fill({2, 2, 125, 125}, quarters::kVillas);
    city.Woods({0, 0, 127, 127}, .7);
    return city.Build();
}

}  // namespace content
