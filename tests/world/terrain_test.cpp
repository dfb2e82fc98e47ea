/*
 * Checks that the same city gives the same land, and then looks at heights, tile levels, ground
 * classes and waves. SetCity has to come before BuildTerrain, which fills the one Land() that the
 * tests share, and AnimateWater moves the water in that same land. Expected heights follow from
 * the level: level 0 lies at 32, and each further level adds 32.
 */
#include "game/world/land/terrain.h"

#include <gtest/gtest.h>

#include "game/base/random.h"
#include "game/base/step.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

std::uint32_t Checksum(Terrain const& land) {
    std::uint32_t sum = 0;
    for (int i = 0; i < kWorldSide; ++i) {
        // Multiplying the sum at each point makes the order count, so two heights that change
        // places give another checksum.
        for (int j = 0; j < kWorldSide; ++j) sum = sum * 31 + land.Height(i, j) * 131 + land.Ground(i, j);
    }
    return sum;
}

TEST(TerrainTest, TheSameCityAlwaysHasTheSameLand) {
    SetCity(*SampleCity());
    BuildTerrain();
    // A copy, since the waves and the second build below write to Land() itself.
    auto const first = std::make_unique<Terrain>(Land());
    // Neither a number drawn from the game's random source nor moving water may leave a trace in
    // the next build.
    GameRandom().Next();
    for (int i = 0; i < 50; ++i) AnimateWater(1_fx);
    BuildTerrain();
    EXPECT_TRUE(Land() == *first);
    // Players on other machines have this land too.
    EXPECT_EQ(Checksum(Land()), 4131953121u);
}

TEST(TerrainTest, AFlatCityIsFlatAndTheOpenLandIsNot) {
    SetCity(*FlatCity(0));
    BuildTerrain();
    int differences = 0;
    for (int i = 2; i < 126; ++i) {
        for (int j = 2; j < 126; ++j) ASSERT_EQ(Land().Height(i, j), 32);
    }
    // Compares 95 pairs of neighbours outside the city, of which more than 80 must differ. Inside,
    // the loop above leaves out the two outermost rows.
    for (int i = 160; i < 255; ++i) differences += Land().Height(i, 60) != Land().Height(i + 1, 60);
    EXPECT_GT(differences, 80);
}

TEST(TerrainTest, TheSeamAroundTheCityCanBeDriven) {
    SetCity(*SampleCity());
    BuildTerrain();
    for (int j = 0; j < 128; ++j) {
        for (int i = 128; i < 158; ++i) {
            // Two levels are the most that neighbouring points may differ on the strip beyond the
            // city's edge.
            EXPECT_LE(std::abs(Land().Height(i, j) - Land().Height(i + 1, j)), 64) << i << ", " << j;
        }
    }
}

TEST(TerrainTest, LevelsOfTiles) {
    auto city = FlatCity(4);
    // The altitude holds the ground's level in its low bits, the water's from bit 5 and the
    // tunnel's field from bit 10. Water at 7 counts only where the terrain is 16 and the ground is
    // lower: 4 becomes 7, but 9 stays 9. A raised slope and a tunnel's roof each add one level,
    // yet both together still give 5. A street on the tile keeps it at 4.
    struct {
        int altitude, terrain, code, level;
    } const cases[] = {
        {4, 0, 0, 4},
        {4 | 7 << 5, 0, 0, 4},   // water that isn't there
        {4 | 7 << 5, 16, 0, 7},  // a lake three levels deep
        {9 | 7 << 5, 16, 0, 9},  // ground above the water
        {4, 13, 0, 5},           // raised slopes
        {4 | 2 << 10, 0, 0, 5},  // above the roof of a tunnel
        {4 | 2 << 10, 13, 0, 5},
        {4 | 2 << 10, 0, 29, 4},
        {4 | 3 << 10, 0, 0, 4},
    };
    int x = 0;
    for (auto const& c : cases) {
        city->AltMap[x][0] = static_cast<std::uint16_t>(c.altitude);
        city->TerrainMap[x][0] = static_cast<std::uint8_t>(c.terrain);
        // Moves on to the next tile only in the last of the three writes, so that all of them go
        // to the same one.
        city->BuildMap[x++][0] = static_cast<std::uint8_t>(c.code);
    }
    SetCity(*city);
    x = 0;
    for (auto const& c : cases) EXPECT_EQ(EffectiveTileLevel({x++, 0}), c.level) << "case " << x;
    EXPECT_EQ(EffectiveTileLevel({-1, 0}), 0);
}

TEST(TerrainTest, ALakeHasAShoreAndStillWaterAtItsEdge) {
    auto city = FlatCity(4);
    for (int x = 50; x < 60; ++x) {
        for (int y = 50; y < 60; ++y) city->TerrainMap[x][y] = 16;
    }
    SetCity(*city);
    BuildTerrain();
    EXPECT_EQ(Land().Ground(54, 54), GroundClass::kWater);
    // The outermost row of the lake is still water, and the shore lies on the land next to it.
    EXPECT_EQ(Land().Ground(50, 54), GroundClass::kStillWater);
    EXPECT_EQ(Land().Ground(49, 54), GroundClass::kShore + 2);  // water toward higher x
    EXPECT_EQ(Land().Ground(48, 54), GroundClass::kMeadow + 2);
}

TEST(TerrainTest, WavesReturnToTheirLevel) {
    auto city = FlatCity(4);
    // Water everywhere keeps the points in the middle of the map far from a shore, where it would
    // stand still.
    for (auto& row : city->TerrainMap) row.fill(16);
    SetCity(*city);
    BuildTerrain();
    int const even = Land().Height(64, 64), odd = Land().Height(65, 65);
    int highest = 0;
    // So short a time doesn't move the water yet, whereas each full step below does.
    EXPECT_FALSE(AnimateWater(0.04_fx));
    for (int step = 0; step < 64; ++step) {
        EXPECT_TRUE(AnimateWater(kStepSeconds));
        highest = std::max(highest, Land().Height(64, 64) - even);
    }
    // The wave lifts this point by 16, half a level. After 64 steps both points must be back
    // exactly, so no rounding may pile up.
    EXPECT_EQ(highest, 16);
    EXPECT_EQ(Land().Height(64, 64), even);
    EXPECT_EQ(Land().Height(65, 65), odd);
}

}  // namespace
}  // namespace tarmavox
