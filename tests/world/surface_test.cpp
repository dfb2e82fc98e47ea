/*
 * Checks on what height things rest at a place and whether a body there is inside a tunnel. A test
 * first changes city_ and then calls Build, which sets the city and makes the terrain and the cell
 * grid from it; later changes to city_ would not show. A model is swapped in after Build, because
 * it goes into a cell of the finished grid.
 */
#include "game/world/land/surface.h"

#include <gtest/gtest.h>

#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class SurfaceTest : public testing::Test {
protected:
    SurfaceTest() : city_(FlatCity(4)) {}
    void Build() {
        SetCity(*city_);
        BuildTerrain();
        BuildCellGrid();
    }
    static Vector3 Above(Tile tile, int height) {
        GroundPoint const centre = TileCentre(tile);
        return {centre.x, Fixed::FromInt(height), centre.z};
    }
    void PlaceTunnel() {
        // Raises a hill from 160 to 320 and leaves the tiles of its two mouths at the old level,
        // so the road between them runs at 160.
        for (int x = 21; x < 30; ++x) {
            for (int y = 38; y < 43; ++y) city_->AltMap[x][y] = 9;
        }
        city_->BuildMap[20][40] = 65;
        city_->BuildMap[30][40] = 63;
    }

    TestModels models_;
    std::unique_ptr<CityGrids> city_;
};

TEST_F(SurfaceTest, SlopesAreContinuousAcrossTilesAndDiagonals) {
    for (int x = 0; x < kCitySide; ++x) {
        // Climbs one level for each tile from x 40 to 60 and one more beyond y 50, so the walk
        // below crosses slopes in both directions.
        for (int y = 0; y < kCitySide; ++y)
            city_->AltMap[x][y] = static_cast<std::uint16_t>(std::clamp(x - 40, 0, 20) + (y > 50));
    }
    Build();
    // A level is 32 high and a tile 64 wide, so half a unit along x climbs about a quarter. The
    // limit of 1 leaves room for the slope across, but not for a step between tiles or at a
    // diagonal.
    Fixed const step = Fixed::FromInt(1) / 2;
    for (GroundPoint p{-5600_fx, 4900.25_fx}; p.x < -5200_fx; p.x += step, p.z += step / 4) {
        Fixed const here = GetTerrainHeight(p.x, p.z), next = GetTerrainHeight(p.x + step, p.z + step / 4);
        ASSERT_LE(Abs(next - here), 1_fx) << p.x.ToDouble() << ", " << p.z.ToDouble();
    }
    // On the line between two rows of tiles.
    Fixed const line = TileCentre({50, 50}).z - 32_fx;
    EXPECT_LE(Abs(GetTerrainHeight(-5000_fx, line) - GetTerrainHeight(-5000_fx, line + Fixed::FromRaw(1))),
              0.1_fx);
    EXPECT_LE(Abs(GetTerrainHeight(-5000_fx, line) - GetTerrainHeight(-5000_fx, line - Fixed::FromRaw(1))),
              0.1_fx);
}

// A street on the land and one that climbs, a hill with a tunnel and a street over it, and open land.
TEST_F(SurfaceTest, ThingsLieOnTheRoadOfATileElseInItsTunnelElseOnTheLand) {
    models_.Add(BoxModel(2000, 64, 40));
    city_->BuildMap[5][5] = city_->BuildMap[7][5] = city_->BuildMap[26][40] = 30;
    PlaceTunnel();
    Build();
    CellAt({7, 5}).objects->object = FindObject(2000);
    // A street lies 1 above its land: 161 on the plain and 321 on the hill, where the street over
    // the tunnel comes before the tunnel. The box on 7,5 lifts things by its 40 to 200. On 25,40
    // without a street the tunnel's floor counts, and beside it on 25,39 the hill.
    struct {
        Tile tile;
        int height;
    } const cases[] = {{{5, 5}, 161},   {{7, 5}, 200},   {{25, 40}, 160},
                       {{26, 40}, 321}, {{25, 39}, 320}, {{9, 9}, 160}};
    for (auto const& c : cases) {
        auto const [x, z] = TileCentre(c.tile);
        EXPECT_EQ(GetSurfaceHeightAt(x, z), Fixed::FromInt(c.height)) << c.tile.x << ", " << c.tile.y;
    }
}

TEST_F(SurfaceTest, ABodyIsInATunnelBelowItsCeilingOnly) {
    PlaceTunnel();
    Build();
    EXPECT_TRUE(IsUnderOverpass(Above({25, 40}, 162), 5_fx));
    // The ceiling is at 188, which 184 + 5 passes, while 162 + 5 stays below it. On 26,50 the same
    // height is open land.
    EXPECT_FALSE(IsUnderOverpass(Above({25, 40}, 184), 5_fx));
    EXPECT_FALSE(IsUnderOverpass(Above({26, 50}, 162), 5_fx));
    EXPECT_TRUE(IsUnderOverpass(Above({20, 40}, 162), 5_fx)) << "its mouth";
}

}  // namespace
}  // namespace tarmavox
