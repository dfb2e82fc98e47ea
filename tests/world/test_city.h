// Small cities for the tests, laid out tile by tile.
#pragma once

#include <memory>

#include "game/world/city_file.h"
#include "game/world/city_values.h"

namespace tarmavox {

// Flat land at level 4 without anything on it.
inline std::unique_ptr<CityGrids> FlatCity(int level = 4) {
    auto city = std::make_unique<CityGrids>();
    city->MiscInfo[kMiscFormat] = kCityFormat;
    for (auto& row : city->AltMap) row.fill(static_cast<std::uint16_t>(level));
    return city;
}

// Straight pieces only: 29 runs along y, 30 along x.
inline void LayRoad(CityGrids& city, Tile from, Tile to) {
    for (int x = from.x; x <= to.x; ++x) {
        for (int y = from.y; y <= to.y; ++y) city.BuildMap[x][y] = from.x == to.x ? 29 : 30;
    }
}

inline void PlaceBuilding(CityGrids& city, Tile at, std::uint8_t code, int side) {
    for (int x = 0; x < side; ++x) {
        for (int y = 0; y < side; ++y) city.BuildMap[at.x + x][at.y + y] = code;
    }
}

}  // namespace tarmavox
