// The tiles of a city's maps.
#pragma once

namespace tarmavox {

inline constexpr int kCitySide = 128;

struct Tile {
    int x = 0;
    int y = 0;

    constexpr bool operator==(Tile const&) const = default;
    friend constexpr Tile operator+(Tile a, Tile b) { return {a.x + b.x, a.y + b.y}; }
};

// The steps to a tile's neighbours, by direction: 0 toward lower y, 1 higher x, 2 higher y, 3 lower x.
inline constexpr Tile kDirectionSteps[4] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

constexpr bool IsOnMap(Tile tile) {
    return tile.x >= 0 && tile.x < kCitySide && tile.y >= 0 && tile.y < kCitySide;
}

}  // namespace tarmavox
