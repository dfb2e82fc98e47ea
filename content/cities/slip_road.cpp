// Slip Road: a highway around the town, and four more that meet in a ring around the Beehive, at the height
// of the roofs. Streets pass below; a canal makes the highways climb.
#include <algorithm>
#include <cmath>
#include <utility>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeSlipRoad() {
    CityPlan city("Slip Road", 4);

    city.Land([](double x, double y) {
        // Each max is one arm of the canal, below 0 inside it, and min joins them into an L: along
        // y for x from 39 to 47, and along x for y from 83 to 91. At {43, 50} the arms give -4 and
        // 33, so -4, water; at {30, 50} they give 9 and 33, so 9, land.
        double const canal =
            std::min(std::max(std::abs(x - 43) - 4, y - 91), std::max(std::abs(y - 87) - 4, 39 - x));
        // Lifts the street at x = 108 and one tile on each side by one level, at y = 27 and 28 and
        // at 70 and 71. Both places lie between crossings, 24 and 31 or 67 and 74, where
        // LevelLines lets a street slope along its axis.
        bool const isCrest = x > 106 && x < 110 && (std::abs(y - 27.5) < 1 || std::abs(y - 70.5) < 1);
        return Shore(canal, kSea + isCrest);
    });

    city.Highway({{14, 12}, {112, 12}, {112, 112}, {14, 112}, {14, 12}});
    city.Highway({{70, 46}, {80, 46}, {80, 56}, {70, 56}, {70, 46}});
    city.Highway({{74, 12}, {74, 46}});
    city.Highway({{74, 56}, {74, 112}});
    city.Highway({{14, 48}, {70, 48}});
    city.Highway({{80, 48}, {112, 48}});
    // The first wet block of each highway: with the canal's edge at x = 39, block 38 is still on
    // the shore and 40 is wet. In the same way y = 84 follows 82.
    city.HighBridge({40, 48});
    city.HighBridge({74, 84});

    // West of the canal.
    city.Blocks({24, 17, 37, 45}, 7, 7);
    city.Blocks({24, 60, 37, 109}, 7, 7);
    for (int const x : {24, 37}) city.Street({{x, 45}, {x, 60}});
    city.Street({{24, 17}, {10, 17}, {10, 109}, {24, 109}});
    // On this side the canal reaches only to y = 91, so the streets at 95 and 109 stay on land.
    for (int const y : {17, 31, 45, 60, 74, 95, 109}) city.Street({{37, y}, {50, y}});
    // Between the highways.
    city.Blocks({50, 17, 71, 38}, 7, 7);
    city.Blocks({50, 38, 66, 45}, 8, 7);
    city.Blocks({50, 53, 66, 60}, 8, 7);
    city.Blocks({50, 60, 71, 81}, 7, 7);
    city.Blocks({50, 95, 71, 109}, 7, 7);
    city.Blocks({78, 17, 108, 38}, 7, 7);
    city.Blocks({85, 38, 108, 45}, 7, 7);
    city.Blocks({85, 53, 108, 60}, 7, 7);
    city.Blocks({78, 60, 108, 81}, 7, 7);
    city.Blocks({78, 95, 108, 109}, 7, 7);
    // Below and over what lies between them.
    for (int const x : {50, 66, 85, 108}) city.Street({{x, 45}, {x, 53}});
    for (int const x : {50, 71, 78, 108}) city.Street({{x, 81}, {x, 95}});
    for (int const y : {17, 31, 38, 67, 81, 95, 109}) city.Street({{71, y}, {78, y}});
    // A highway is two tiles wide: the one at x = 74 covers 74 and 75, so the street tiles beside
    // it are 73 and 76.
    city.Ramps({{73, 67}, {76, 67}, {73, 95}, {76, 95}, {73, 31}, {76, 31}, {50, 47}, {50, 50}, {108, 47}});
    city.Ramps({{108, 50}, {24, 47}, {24, 50}, {13, 17}, {16, 109}});
    city.Railway({{20, 19}, {20, 110}});
    city.Wires({{18, 20}, {18, 106}});
    city.Wires({{68, 106}, {77, 106}});

    city.Landmark({73, 50}, 252, "The Beehive");
    int x = 72;
    for (int const code : {235, 244, 247, 235})
        city.Landmark({std::exchange(x, x + 2), 54}, code);  // a low garden
    city.Landmark({59, 64}, 210);                            // police
    city.Landmark({87, 64}, 210);
    city.Landmark({56, 71}, 211);  // fire engines
    city.Landmark({91, 71}, 211);
    city.Landmark({52, 64}, 209);  // hospitals
    city.Landmark({94, 64}, 209);
    city.Landmark({63, 71}, 250, "Drive-in");
    city.Landmark({98, 71}, 250, "Drive-in, the other one");
    city.Landmark({86, 18}, 201);
    city.Landmark({93, 18}, 202);
    city.Landmark({26, 62}, 216, "No exit");
    city.Landmark({43, 24}, 198);  // mills in the canal
    city.Landmark({43, 64}, 199);

    // The strips along the highways go first, or lower buildings would take their lots; the shops
    // over the whole map come last and get what is left.
    city.Fill({72, 14, 77, 110}, quarters::kTowers);
    for (int const left : {51, 82}) city.Fill({left, 46, left + 24, 52}, quarters::kTowers);
    city.Fill({50, 38, 110, 82}, quarters::kDowntown);
    city.Fill({49, 16, 73, 37}, quarters::kShops);
    city.Fill({76, 16, 110, 37}, quarters::kWorks);
    city.Fill({48, 92, 110, 110}, quarters::kWorks);
    city.Fill({22, 60, 39, 110}, quarters::kRuins);
    city.Fill({2, 2, 125, 125}, quarters::kShops);
    city.Woods({0, 0, 127, 127}, .15);
    return city.Build();
}

}  // namespace content
