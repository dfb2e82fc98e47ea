// The land: a height at every corner and a kind of ground on every tile of the 256 x 256 world, of which
// the city fills the first 128 x 128 tiles. Beyond it lies open land. The world repeats every 256 tiles.
#pragma once

#include <cstdint>

#include "game/world/city_grids.h"

namespace tarmavox {

inline constexpr int kWorldSide = 256;
inline constexpr int kLevelHeight = 32;  // whole units

struct Terrain {
    // By corner: corner (i, j) lies at world x = 64 i - 8192, z = 8192 - 64 j, where x is lowest and z
    // highest in tile (i, j). Whole units.
    SquareMap<std::uint16_t, kWorldSide> heights{};
    SquareMap<std::uint8_t, kWorldSide> ground{};  // by tile: GroundClass, with its variant added
    std::uint16_t lowest = 0, highest = 0;         // of the city, with a margin

    std::uint16_t& Height(int i, int j) { return heights[i & 255][j & 255]; }
    int Height(int i, int j) const { return heights[i & 255][j & 255]; }
    std::uint8_t& Ground(int i, int j) { return ground[i & 255][j & 255]; }
    int Ground(int i, int j) const { return ground[i & 255][j & 255]; }

    bool operator==(Terrain const&) const = default;
};

// What a tile's ground looks like. To a class from the shore to the snow the number 1 to 15 is added where
// it borders on the one before: 1, 2, 4 and 8 for the neighbours in the order of directions.
namespace GroundClass {
inline constexpr int kStillWater = 0;  // beside the shore and beyond the city
inline constexpr int kWater = 5;       // rises and falls
inline constexpr int kWood = 10;       // and 11; what is left of demolished buildings looks the same
inline constexpr int kShore = 16;
inline constexpr int kMeadow = 32;
inline constexpr int kField = 48;
inline constexpr int kHill = 64;
inline constexpr int kMountain = 80;
inline constexpr int kSnow = 96;
inline constexpr int kVariants = 112;  // three each of the classes without a border
inline constexpr int kCount = 128;
}  // namespace GroundClass

// The ground beneath the city that is played in.
Terrain const& Land();
void SetGroundClass(Tile tile, int groundClass);

// Makes the land anew from the city's grids. The same city always gives the same land.
void BuildTerrain();

// The level of the land or of the water above it, in steps of 32 units; 0 off the map.
int GetTileAltitude(Tile tile);
// The level on which a tile's pieces stand.
int EffectiveTileLevel(Tile tile);
// Its height in whole units.
inline int GroundHeight(Tile tile) {
    return (EffectiveTileLevel(tile) + 1) * kLevelHeight;
}

// Lets the city's waves rise and fall, one unit per step of the world. True when heights have changed.
bool AnimateWater(Fixed elapsed);

}  // namespace tarmavox
