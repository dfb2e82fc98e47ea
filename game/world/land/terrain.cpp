/*
 * Holds the one land that is played in and answers how high its tiles lie. BuildTerrain empties
 * the land and rests the waves, then makes the heights before the kinds of ground. Tile levels are
 * read from the city's grids and not from the land, so they can be asked while it is still being
 * built. AnimateWater afterwards changes the finished heights in place.
 */
#include "game/world/land/terrain.h"

#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/world/land/terrain_build.h"

namespace tarmavox {
namespace {

Terrain land;

struct Waves {
    Fixed sinceStep;
    int phase = 0;
    int evenStep = 0, oddStep = 0;
};
Waves waves;

}  // namespace

Terrain const& Land() {
    return land;
}

void SetGroundClass(Tile tile, int groundClass) {
    land.Ground(tile.x, tile.y) = static_cast<std::uint8_t>(groundClass);
}

void BuildTerrain() {
    land = Terrain();
    waves = Waves();
    // A generator of its own: other draws must not change the land.
    ClassicRandom random(0);
    BuildHeights(land, random);
    ClassifyGround(land, random);
}

int GetTileAltitude(Tile tile) {
    if (!IsOnMap(tile)) return 0;
    std::uint16_t const altitude = City().AltMap[tile.x][tile.y];
    int const water = WaterLevel(altitude), dry = LandAltitude(altitude);
    return water > dry && IsWaterTerrain(City().TerrainMap[tile.x][tile.y]) ? water : dry;
}

int EffectiveTileLevel(Tile tile) {
    int const level = GetTileAltitude(tile);
    if (!IsOnMap(tile)) return level;
    // Either reason lifts the tile by one level, and both together still add only one.
    bool const aboveTunnelRoof =
        DeckField(City().AltMap[tile.x][tile.y]) == 2 && CodeAt(tile) < kFirstRoadCode;
    return level + (IsRaisedTerrain(City().TerrainMap[tile.x][tile.y]) || aboveTunnelRoof);
}

// Corners with even and with odd numbers take turns, sixteen steps up and sixteen down, in opposite phase.
bool AnimateWater(Fixed elapsed) {
    waves.sinceStep += elapsed;
    if (waves.sinceStep < kStepSeconds) return false;
    // Time beyond one step is dropped, so a long pause moves the water only once.
    waves.sinceStep = Fixed();
    int const parity = waves.phase++ & 1;
    int& step = parity == 0 ? waves.evenStep : waves.oddStep;
    bool const firstHalf = (step++ & 31) < 16;
    int const change = firstHalf == (parity == 0) ? 1 : -1;
    // Both numbers start at the parity, so corners with one even and one odd number stay still.
    for (int i = parity; i < kCitySide; i += 2) {
        for (int j = parity; j < kCitySide; j += 2) {
            if (land.ground[i][j] == GroundClass::kWater) land.heights[i][j] += change;
        }
    }
    return true;
}

}  // namespace tarmavox
