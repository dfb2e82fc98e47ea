// Small cities for the tests, laid out tile by tile.
#pragma once

#include <algorithm>
#include <cstdlib>
#include <memory>

#include "game/formats/city_file.h"
#include "game/formats/city_values.h"
#include "game/world/city_grids.h"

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

inline constexpr int kLowHill = 13;  // no street of the city meets a cliff

// Hills, a lake, a grid of streets, blocks of houses and a tunnel: something of everything.
inline std::unique_ptr<CityGrids> SampleCity(int hilltop = 14) {
    auto city = FlatCity(0);
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            int const hill = std::max(0, hilltop - (std::abs(x - 100) + std::abs(y - 30)) / 3);
            bool const lake = (x - 30) * (x - 30) + (y - 90) * (y - 90) < 300;
            city->AltMap[x][y] = static_cast<std::uint16_t>(lake ? 2 | 4 << 5 : 4 + hill);
            if (lake) {
                city->TerrainMap[x][y] = 16;
            } else if (hill == 0 && (x * 7 + y * 13) % 11 == 0) {
                city->BuildMap[x][y] = static_cast<std::uint8_t>(1 + (x + y) % 12);
            }
        }
    }
    for (int k = 10; k <= 60; k += 10) {
        LayRoad(*city, {10, k}, {60, k});
        LayRoad(*city, {k, 10}, {k, 60});
    }
    for (int x = 10; x <= 60; x += 10) {
        for (int y = 10; y <= 60; y += 10) city->BuildMap[x][y] = 43;  // crossings
    }
    for (int x = 11; x < 60; x += 10) {
        for (int y = 11; y < 60; y += 10) {
            PlaceBuilding(*city, {x, y}, 201, 4);
            PlaceBuilding(*city, {x + 4, y}, 174, 3);
            PlaceBuilding(*city, {x, y + 4}, 150, 2);
            city->BuildMap[x + 4][y + 4] = 112;
        }
    }
    return city;
}

}  // namespace tarmavox
