// A small town for the editor's tests.
#pragma once

#include <memory>

#include "game/formats/city_values.h"
#include "trovane/course/roads.h"

namespace trovane {

inline constexpr std::uint8_t kStreet = 29, kTunnelEntrance = 63, kCityHall = 208;

inline void Pave(CityGrids& city, Tile first, Tile last) {
    for (int x = first.x; x <= last.x; ++x)
        for (int y = first.y; y <= last.y; ++y) city.BuildMap[x][y] = kStreet;
}

// A ring road from (10, 10) to (30, 20), with the city hall at (15, 15).
inline std::unique_ptr<CityGrids> RingTown() {
    auto city = std::make_unique<CityGrids>();
    city->MiscInfo[tarmavox::kMiscFormat] = tarmavox::kCityFormat;
    Pave(*city, {10, 10}, {30, 10});
    Pave(*city, {10, 20}, {30, 20});
    Pave(*city, {10, 10}, {10, 20});
    Pave(*city, {30, 10}, {30, 20});
    city->BuildMap[15][15] = kCityHall;
    return city;
}

}  // namespace trovane
