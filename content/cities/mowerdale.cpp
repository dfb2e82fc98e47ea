// Mowerdale, a suburb: curling streets of houses, each with a school, a park or a pond at its end, one long
// street with all the shops, and the power station that everybody has got used to.
#include "content/cities/designs.h"
#include "content/cities/plan.h"

namespace content {

tarmavox::Bytes MakeMowerdale() {
    CityPlan city("Mowerdale", 5);

    Level const hills = Hills(21, 40);
    city.Land([hills](double x, double y) { return kSea + 2 + 1.6 * hills(x, y); });

    city.Blocks({18, 18, 116, 60}, 14, 6);
    city.Blocks({10, 72, 116, 108}, 14, 6);
    // Main Street.
    city.Street({{10, 72}, {10, 66}, {116, 66}});
    city.Street({{18, 60}, {18, 66}});
    for (int const x : {46, 74, 102, 116}) city.Street({{x, 60}, {x, 72}});
    city.Railway({{6, 14}, {120, 14}, {120, 112}, {6, 112}, {6, 14}});
    city.Railway({{4, 40}, {8, 40}});
    city.Railway({{41, 14}, {41, 112}});  // through everybody's garden, and over Main Street
    city.Subway({{7, 63}, {119, 63}});
    city.Subway({{67, 15}, {67, 111}});
    city.Wires({{4, 50}, {8, 50}});
    city.Wires({{43, 12}, {43, 20}});

    city.Front({74, 59}, {74, 55}, {119, 117, 121, 118, 116}, {118, 122, 115, 119, 117});
    city.Landmark({73, 50}, 203, "Nuclear, probably");
    // At the ends of streets.
    city.Landmark({31, 27}, 214);  // schools
    city.Landmark({86, 75}, 214);
    city.Landmark({45, 26}, 218, "Zoo");
    city.Landmark({101, 26}, 217, "University");
    city.Landmark({59, 39}, 210);  // police
    city.Landmark({58, 75}, 210);
    city.Landmark({87, 39}, 211);  // fire engines
    city.Landmark({45, 39}, 209);  // hospital
    for (Tile const park : {Tile{31, 39}, {59, 27}, {87, 27}, {101, 39}, {30, 75}, {72, 75}, {100, 75}})
        city.Landmark(park, 213);
    // On Main Street.
    city.Landmark({59, 67}, 208, "Town Hall & Tea Room");
    city.Landmark({64, 67}, 245);  // library
    city.Landmark({50, 67}, 236);  // busses
    city.Landmark({12, 67}, 237);  // trains
    city.Landmark({90, 67}, 243, "The mayor's, modest");
    city.Landmark({36, 64}, 244, "Fair");
    city.Landmark({107, 62}, 204, "Sun farm");
    city.Landmark({54, 65}, 233);  // the underground
    city.Landmark({84, 65}, 233);
    city.Landmark({71, 65}, 220);

    city.Fill({8, 61, 118, 71}, quarters::kShops);
    city.Fill({2, 2, 125, 125}, quarters::kHouses);
    city.Woods({0, 0, 127, 127}, .35);
    return city.Build();
}

}  // namespace content
