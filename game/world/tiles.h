// Where the city's tiles lie in the world: squares of 64 units. x grows with the world's x, y grows as the
// world's z falls.
#pragma once

#include "game/base/vector.h"
#include "game/formats/city_tile.h"

namespace tarmavox {

inline constexpr Fixed kTileSize = Fixed::FromInt(64);

// A point of the ground, seen from above.
struct GroundPoint {
    Fixed x;
    Fixed z;

    constexpr bool operator==(GroundPoint const&) const = default;
};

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
