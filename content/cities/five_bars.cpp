// Five Bars, nothing but downtown: canyons between towers, each with something at its end, a canal with many
// bridges, and a highway that passes through the middle and comes back around the east. An arcology stands at
// every corner.
#include <cmath>
#include <utility>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeFiveBars() {
    CityPlan city("Five Bars", 6);
    city.Land([](double, double y) { return Shore(std::abs(y - 88) - 5.5, kSea); });

    city.Highway({{48, 6}, {114, 6}, {114, 120}, {48, 120}, {48, 6}});

    for (auto const& [left, right] : {std::pair{18, 46}, {53, 109}}) {
        city.Blocks({left, 12, right, 54}, 7, 7);
        city.Blocks({left, 54, right, 60}, 7, 6);
        city.Blocks({left, 60, right, 81}, 7, 7);
    }
    // South of the canal.
    city.Blocks({17, 95, 46, 116}, 7, 7);
    city.Blocks({53, 95, 109, 116}, 7, 7);
    for (int const x : {28, 42, 53, 67, 81, 95, 109}) city.Street({{x, 81}, {x, 95}});
    // Below the highway.
    for (int const y : {12, 26, 40, 54, 60, 74, 95, 109}) {
        city.Street({{46, y}, {53, y}});
        city.Ramps({{47, y}});
    }
    city.Ramps({{50, 26}, {50, 60}, {50, 95}, {50, 74}});

    city.Front({74, 59}, {74, 54}, {187, 157}, {186, 156});
    city.Landmark({73, 50}, 251, "The Wedding Cake");
    // What one finds at the ends of streets.
    city.Landmark({59, 51}, 208, "City Hall");
    city.Landmark({80, 51}, 210);  // police
    city.Landmark({31, 37}, 210);
    city.Landmark({66, 51}, 211);  // fire engines
    city.Landmark({38, 23}, 211);
    city.Landmark({87, 51}, 209);  // hospitals
    city.Landmark({24, 37}, 209);
    city.Landmark({94, 51}, 212);                                       // museum
    for (int const x : {59, 73, 87, 101}) city.Landmark({x, 37}, 213);  // parks
    for (int const x : {66, 80, 94}) city.Landmark({x, 37}, 185);       // all the channels
    city.Landmark({54, 14}, 254);
    city.Landmark({104, 14}, 255, "The Five Bars");
    city.Landmark({54, 97}, 253);
    city.Landmark({104, 97}, 252);
    city.Landmark({69, 97}, 206);
    city.Landmark({83, 97}, 215, "Stadium");
    city.Landmark({50, 57}, 219, "To all who parked here");

    city.Fill({47, 8, 52, 118}, quarters::kTowers);
    city.Fill({2, 2, 125, 80}, quarters::kDowntown);
    city.Fill({2, 96, 125, 125}, quarters::kFlats);
    city.Woods({0, 0, 127, 80}, .2);
    city.Woods({0, 96, 127, 127}, .2);
    return city.Build();
}

}  // namespace content
