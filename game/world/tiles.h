// The city's tiles: 128 x 128 squares of 64 units, and where they lie in the world.
#pragma once

#include "game/base/vector.h"

namespace tarmavox {

inline constexpr int kCitySide = 128;
inline constexpr Fixed kTileSize = Fixed::FromInt(64);

// x grows with the world's x, y grows as the world's z falls.
struct Tile {
    int x = 0;
    int y = 0;

    constexpr bool operator==(Tile const&) const = default;
    friend constexpr Tile operator+(Tile a, Tile b) { return {a.x + b.x, a.y + b.y}; }
};

// A point of the ground, seen from above.
struct GroundPoint {
    Fixed x;
    Fixed z;

    constexpr bool operator==(GroundPoint const&) const = default;
};

// The steps to a tile's neighbours, by direction: 0 toward lower y, 1 higher x, 2 higher y, 3 lower x.
inline constexpr Tile kDirectionSteps[4] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

constexpr bool IsOnMap(Tile tile) {
    return tile.x >= 0 && tile.x < kCitySide && tile.y >= 0 && tile.y < kCitySide;
}

// The world reaches beyond the city, so the tile may lie off the map.
constexpr Tile WorldToTile(Fixed x, Fixed z) {
    constexpr Fixed kCityEdge = Fixed::FromInt(8192);
    return {(x + kCityEdge).Raw() >> 22, (kCityEdge - z).Raw() >> 22};
}
constexpr Tile WorldToTile(Vector3 const& position) {
    return WorldToTile(position.x, position.z);
}

constexpr GroundPoint TileCentre(Tile tile) {
    return {Fixed::FromInt(64 * tile.x - 8160), Fixed::FromInt(8160 - 64 * tile.y)};
}

}  // namespace tarmavox
