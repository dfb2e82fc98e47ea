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
        for (int x = 21; x < 30; ++x) {
            for (int y = 38; y < 43; ++y) city_->AltMap[x][y] = 9;
        }
        city_->BuildMap[20][40] = 65;
        city_->BuildMap[30][40] = 63;
    }

    TestModels models_;
    std::unique_ptr<CityGrids> city_;
};

TEST_F(SurfaceTest, FlatGround) {
    Build();
    TerrainAt const ground = GetTerrain(-4000.3_fx, 4000.7_fx);
    EXPECT_EQ(ground.height, 160_fx);
    EXPECT_TRUE(ground.flat);
    EXPECT_EQ(GetSurfaceTopAt(-4000_fx, 4000_fx), 160_fx);
    EXPECT_EQ(FindSurface(Above({5, 5}, 500)).kind, SurfaceKind::kGround);
}

// Land that rises by a level per tile toward higher x.
TEST_F(SurfaceTest, SlopesAreContinuousAcrossTilesAndDiagonals) {
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y)
            city_->AltMap[x][y] = static_cast<std::uint16_t>(std::clamp(x - 40, 0, 20) + (y > 50));
    }
    Build();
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
    EXPECT_FALSE(GetTerrain(-5000_fx, 4900_fx).flat);
}

TEST_F(SurfaceTest, RoadsCarryACarOnTheirModel) {
    city_->BuildMap[5][5] = 33;
    Build();
    EXPECT_EQ(FindSurface(Above({5, 5}, 161)).kind, SurfaceKind::kSlopedRoad);
    EXPECT_EQ(GetGroundLevel(TileCentre({5, 5}).x, TileCentre({5, 5}).z), 161_fx);
    // From far below only the ground of the tile is there.
    EXPECT_EQ(GetSurfaceHeight(Above({5, 5}, 150), SurfaceKind::kGround), 160_fx);
    EXPECT_EQ(GetSurfaceHeight(Above({5, 5}, 150), SurfaceKind::kSlopedRoad), 161_fx);
}

TEST_F(SurfaceTest, NothingLandsInsideAHillBesideAShrub) {
    for (int x = 0; x < kCitySide; ++x)
        for (std::uint16_t& altitude : city_->AltMap[x]) altitude = static_cast<std::uint16_t>(x / 5);
    city_->BuildMap[49][50] = 1;
    Build();
    GroundPoint const centre = TileCentre({49, 50});
    for (int aside = -31; aside < 32; ++aside) {
        Fixed const x = centre.x + Fixed::FromInt(aside);
        EXPECT_GE(GetSurfaceTopAt(x, centre.z), GetTerrainHeight(x, centre.z)) << aside;
    }
}

TEST_F(SurfaceTest, RoofsCountOnlyFromAbove) {
    models_.Add(BoxModel(2000, 64, 500));
    city_->BuildMap[5][5] = 112;
    Build();
    CellAt({5, 5}).objects->object = FindObject(2000);  // a tower of 500 units
    struct {
        int y;
        SurfaceKind kind;
        int height;
    } const cases[] = {
        {700, SurfaceKind::kGround, 660}, {658, SurfaceKind::kGround, 660}, {655, SurfaceKind::kGround, 160},
        {655, SurfaceKind::kUpper, 660},  {652, SurfaceKind::kUpper, 160},  {160, SurfaceKind::kGround, 160},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(GetSurfaceHeight(Above({5, 5}, c.y), c.kind), Fixed::FromInt(c.height)) << c.y;
    }
}

TEST_F(SurfaceTest, ATunnelHasTwoLevels) {
    PlaceTunnel();
    Build();
    Vector3 const inside = Above({25, 40}, 162);
    EXPECT_EQ(FindSurface(inside).kind, SurfaceKind::kTunnel);
    EXPECT_EQ(GetSurfaceHeight(inside, SurfaceKind::kTunnel), 160_fx);
    EXPECT_EQ(GetSurfaceHeight(inside, SurfaceKind::kGround), 320_fx);
    EXPECT_EQ(GetOverpassDeckAbove({25, 40}, inside), 160_fx);
    EXPECT_EQ(GetOverpassDeckAbove({25, 40}, Above({25, 40}, 171)), 0_fx);
    EXPECT_TRUE(IsUnderOverpass(inside, 5_fx));
    EXPECT_FALSE(IsUnderOverpass(Above({25, 40}, 184), 5_fx));
    EXPECT_FALSE(IsUnderOverpass(Above({26, 50}, 162), 5_fx));

    Vector3 const mouth = Above({20, 40}, 162);
    EXPECT_EQ(FindSurface(mouth).kind, SurfaceKind::kTunnelMouth);
    EXPECT_EQ(GetSurfaceHeight(mouth, SurfaceKind::kTunnelMouth), 160_fx);
    EXPECT_EQ(GetSurfaceHeight(mouth, SurfaceKind::kUpper), 192_fx);
    EXPECT_TRUE(IsUnderOverpass(mouth, 5_fx));
}

TEST_F(SurfaceTest, BeyondTheCityThereIsOnlyLand) {
    Build();
    for (GroundPoint const p : {GroundPoint{10_fx, 4000_fx}, {-4000_fx, 0_fx}, {-8200_fx, 4000_fx}}) {
        SurfaceAt const surface = FindSurface({p.x, 9000_fx, p.z});
        EXPECT_EQ(surface.kind, SurfaceKind::kOffCity);
        EXPECT_EQ(surface.height, GetTerrainHeight(p.x, p.z));
    }
}

TEST_F(SurfaceTest, TilesWithoutModelsAnswerWithTheirGround) {
    city_->BuildMap[5][5] = 110;
    Build();
    EXPECT_EQ(GetCellObjectHeight(TileCentre({5, 5}).x, TileCentre({5, 5}).z), 160_fx);
}

}  // namespace
}  // namespace tarmavox
