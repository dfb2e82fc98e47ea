// Isla Replay: a beach road around a mountain, which one can jump over or drive through, a town on the south
// shore, and an islet in every direction of the compass: the base, the prison, the harbour and the casino.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeIslaReplay() {
    CityPlan city("Isla Replay", 7);

    constexpr Tile kIslets[] = {{66, 9}, {66, 118}, {8, 50}, {121, 50}};
    // What the beach road goes around, the town, and its airfield.
    constexpr Area kInland[] = {{48, 28, 84, 75}, {36, 34, 96, 75},  {29, 46, 103, 75},
                                {43, 75, 92, 96}, {44, 96, 92, 105}, {92, 75, 101, 94}};
    city.Land([&](double x, double y) {
        double shore = -20;
        auto const add = [&](double left, double top, double right, double bottom, double beach) {
            shore = std::max(shore, std::min({x - left, right - x, y - top, bottom - y}) + beach);
        };
        for (Area const& area : kInland) add(area.left, area.top, area.right, area.bottom, 1.6);
        for (Tile const islet : kIslets) add(islet.x, islet.y, islet.x, islet.y, 7.5);
        return Shore(shore, kSea + std::max(0., 12 - std::hypot(x - 66, y - 50) / 1.6));
    });

    // The beach road is the race course.
    city.Street({{43, 75},
                 {29, 75},
                 {29, 46},
                 {36, 46},
                 {36, 34},
                 {48, 34},
                 {48, 28},
                 {84, 28},
                 {84, 34},
                 {96, 34},
                 {96, 46},
                 {103, 46},
                 {103, 75},
                 {92, 75}});
    city.Street({{29, 71}, {36, 71}, {36, 75}});
    // Over the top, and through the mountain.
    city.Street({{66, 14}, {66, 75}});
    city.Street({{13, 50}, {52, 50}});
    city.Tunnel({53, 50}, {79, 50});
    city.Street({{80, 50}, {116, 50}});
    for (Tile const islet : kIslets) {
        int const x = islet.x, y = islet.y;
        city.Street({{x - 5, y - 5}, {x + 5, y - 5}, {x + 5, y + 5}, {x - 5, y + 5}, {x - 5, y - 5}});
    }
    // The town, and its promenade.
    city.Blocks({43, 75, 92, 96}, 7, 7);
    city.Street({{47, 96}, {47, 105}, {92, 105}, {92, 96}});
    for (int const x : {61, 75}) city.Street({{x, 96}, {x, 105}});
    city.Street({{66, 105}, {66, 113}});
    city.Row({97, 78}, {97, 85}, 221);
    city.Row({97, 87}, {97, 92}, 221);

    city.Front({47, 102}, {47, 97}, {154, 152, 151}, {184, 180});
    city.Landmark({46, 92}, 253, "Hourglass Hotel");
    city.Landmark({66, 79}, 208, "Casa Commercial");
    city.Landmark({59, 79}, 210);  // police
    city.Landmark({77, 86}, 210);
    city.Landmark({73, 79}, 211);  // fire engines
    city.Landmark({56, 86}, 209);  // hospital
    city.Landmark({63, 86}, 212);  // museum
    city.Landmark({93, 79}, 246);  // hangars
    city.Landmark({93, 84}, 246);
    city.Landmark({93, 77}, 225);  // duty-free
    city.Landmark({97, 86}, 222);
    city.Landmark({62, 114}, 216, "No exit");
    city.Landmark({63, 5}, 249);
    city.Landmark({67, 11}, 239);
    city.Landmark({67, 5}, 241);

    city.Fill({59, 2, 73, 16}, quarters::kBase);
    city.Fill({59, 111, 73, 125}, quarters::kRuins);
    city.Fill({1, 43, 15, 57}, quarters::kPort);
    city.Fill({114, 43, 126, 57}, quarters::kShops);
    city.Fill({93, 76, 100, 95}, quarters::kAirfield);
    city.Fill({43, 75, 92, 104}, quarters::kFlats);
    city.Fill({42, 90, 46, 105}, quarters::kFlats);
    // Nobody builds between the road and the sea.
    for (Area const& area : kInland)
        city.Fill({area.left + 1, area.top + 1, area.right - 1, area.bottom}, quarters::kHouses);
    city.Woods({37, 35, 95, 74}, .6);
    return city.Build();
}

}  // namespace content
