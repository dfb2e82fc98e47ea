// Upper Static: one hill with streets that climb it in steps from all sides, so that each slope is a jump and
// each crossing a landing. The aerial stands on top, a lake lies at the foot, and a tunnel passes through the
// east ridge.
#include <algorithm>
#include <cmath>

#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeUpperStatic() {
    CityPlan city("Upper Static", 3);

    constexpr int kColumns[] = {14, 24, 34, 44, 54, 64, 74, 84, 94, 104, 113};
    constexpr int kClimb = 74;  // the column whose street ends there
    constexpr int kRows[] = {15, 24, 33, 45, 54, 60, 69, 79, 90, 102, 109};
    city.Land([&](double x, double y) {
        // A step in the middle of each block, up to the summit and down again.
        auto const steps = [](auto const& streets, double place, int summit) {
            int height = 0;
            for (std::size_t i = 1; i < std::size(streets); ++i) {
                if (place >= (streets[i - 1] + streets[i]) / 2) height += streets[i] <= summit ? 1 : -1;
            }
            return height;
        };
        return Shore(112 - y, kSea + 1 + steps(kColumns, x, 64) + steps(kRows, y, 54));
    });

    for (int const x : kColumns) {
        if (x != kClimb) city.Street({{x, 15}, {x, 109}});
    }
    city.Street({{kClimb, 15}, {kClimb, 45}});
    city.Street({{kClimb, 54}, {kClimb, 109}});
    for (int const y : kRows) city.Street({{14, y}, {113, y}});

    // Between these the street climbs.
    city.Landmark({72, 58}, 155, "", 0);
    city.Landmark({75, 58}, 154, "", 0);
    city.Landmark({72, 55}, 156, "", 0);
    city.Landmark({75, 55}, 152, "", 0);
    city.Street({{113, 33}, {121, 33}, {121, 44}});
    city.Tunnel({121, 45}, {121, 61});
    city.Street({{121, 62}, {121, 79}, {113, 79}});

    // Wires run over the hills behind the town.
    city.Wires({{11, 4}, {118, 4}, {118, 11}, {11, 11}, {11, 4}});
    city.Wires({{60, 4}, {60, 11}});
    city.Wires({{11, 11}, {11, 105}});
    city.Wires({{11, 30}, {4, 30}, {4, 90}, {11, 90}});
    city.Wires({{4, 75}, {12, 75}});

    city.Landmark({kClimb - 1, 51}, 185, "Everything is on");
    // Where streets are level there is room for larger houses.
    city.Landmark({65, 55}, 208, "City Hall, 96 steps");
    city.Landmark({45, 61}, 210);  // police
    city.Landmark({85, 80}, 210);
    city.Landmark({55, 70}, 211);  // fire engines
    city.Landmark({65, 80}, 209);  // hospital
    city.Landmark({85, 61}, 212);  // museum
    city.Landmark({55, 34}, 205, "The Aerial");
    for (int const x : {28, 48, 78, 98}) city.Landmark({x, 19}, 200);

    city.Fill({39, 33, 101, 80}, quarters::kDowntown);
    city.Fill({10, 74, 116, 111}, quarters::kTerraces);
    city.Fill({2, 2, 125, 125}, quarters::kHouses);
    city.Woods({0, 0, 127, 127}, .3, 14);
    return city.Build();
}

}  // namespace content
