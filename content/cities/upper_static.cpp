// Upper Static: hills, tunnels under them and a lake between them. Every street goes up or down.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeUpperStatic() {
    CityPlan city("Upper Static", 3);
    city.LevelRoadsides(2);

    Level const hills = Hills(33, 30);
    city.Land([hills](double x, double y) {
        double const lake = std::max(std::abs(x - 64) - 9, std::abs(y - 62) - 14);
        return Shore(lake, kSea + 4 + 7 * hills(x, y));
    });

    // The panorama road around everything, and one around the lake.
    city.Street({{6, 6}, {121, 6}, {121, 121}, {6, 121}, {6, 6}});
    city.Street({{46, 40}, {82, 40}, {82, 84}, {46, 84}, {46, 40}});
    // Switchbacks: long legs across the slopes.
    for (int const y : {20, 34, 48, 62, 76, 92, 106}) {
        city.Street({{6, y}, {46, y}});
        city.Street({{82, y}, {121, y}});
    }
    for (int const x : {20, 34, 96, 109}) city.Street({{x, 6}, {x, 121}});
    for (int const x : {46, 82}) {
        city.Street({{x, 6}, {x, 40}});
        city.Street({{x, 84}, {x, 121}});
    }
    city.Street({{46, 20}, {58, 20}, {58, 6}});
    city.Street({{82, 20}, {70, 20}, {70, 6}});
    city.Street({{46, 106}, {56, 106}, {56, 121}});
    city.Street({{82, 106}, {72, 106}, {72, 121}});
    city.Street({{46, 62}, {82, 62}});  // over the lake
    // Two tunnels.
    city.Street({{64, 40}, {64, 28}});
    city.Tunnel({64, 15}, {64, 27});
    city.Street({{64, 14}, {64, 6}});
    city.Street({{64, 84}, {64, 92}});
    city.Tunnel({64, 93}, {64, 108});
    city.Street({{64, 109}, {64, 121}});
    // The mountain railway.
    city.Railway({{13, 13}, {114, 13}, {114, 114}, {13, 114}, {13, 13}});

    city.Landmark({47, 41}, 208, "Town Hall, 96 steps");
    city.Landmark({78, 80}, 210);
    city.Landmark({47, 80}, 211);
    city.Landmark({78, 41}, 209);
    city.Landmark({21, 63}, 210);
    city.Landmark({97, 49}, 214);
    city.Landmark({110, 93}, 205, "Aerial");
    for (Tile const hilltop : {Tile{11, 27}, {16, 56}, {88, 13 + 3}, {115, 70}}) city.Landmark(hilltop, 200);
    city.Wires({{10, 10}, {10, 118}, {117, 118}, {117, 10}, {10, 10}});
    city.Wires({{25, 10}, {25, 118}});
    city.Wires({{10, 70}, {40, 70}});
    city.Wires({{102, 10}, {102, 118}});
    city.Wires({{90, 98}, {117, 98}});

    city.Fill({47, 41, 81, 83}, quarters::kFlats);
    city.Fill({7, 49, 45, 91}, quarters::kTerraces);
    city.Fill({83, 35, 120, 91}, quarters::kHouses);
    city.Fill({2, 2, 125, 125}, quarters::kVillas);
    city.Woods({0, 0, 127, 127}, .55, 14);
    return city.Build();
}

}  // namespace content
