/*
 * Edits small cities through the engine's building, terrain, network and zoning calls and checks
 * the map layers afterwards. Most tests start from flat land, make a change and then either look
 * at single tiles or compare whole layers with a copy taken before. Many of them undo the change,
 * since demolition must bring back the land, water and counts that were there. The last tests use
 * long runs of random edits, random map contents and rotation.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "game/formats/city_file.h"
#include "tests/winkivra_engine/plain_city.h"
#include "tests/winkivra_engine/vandal.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/micro_records.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/objects.h"
#include "winkivra/engine/rotation.h"

namespace winkivra {
namespace {

// Each test gets its own flat city, with land at level 5: three digs lead to 2, six raises to 11.
// The builder is handed to the calls that lay lines and bridges, and its wanted field selects the
// kind of bridge.
class CityTest : public testing::Test {
protected:
    std::unique_ptr<City> city = FlatCity();
    TestBuilder builder;

    // Counts tiles, not buildings: one 3 by 3 building adds 9.
    int CountOf(int code) const {
        int count = 0;
        for (auto const& row : city->BuildMap) count += static_cast<int>(std::ranges::count(row, code));
        return count;
    }
    // One level high, from x = 30 on.
    void RaiseRidge(int endX) {
        // Covers rows 10 to 29 and columns 30 to endX - 1, so the level ground beyond the ridge
        // begins at endX itself. Tiles already at level 6 are left alone.
        for (int y = 10; y < 30; ++y) {
            for (int x = 30; x < endX; ++x) {
                if (city->Altitude({x, y}) < 6) AddDirt(*city, {x, y});
            }
        }
    }
};

// No two neighbours, across a corner either, may differ by more than one level: slopes would be torn.
void ExpectWalkable(City const& city) {
    // The outermost tiles are skipped as centres so that every neighbour looked up is still on the
    // map. A failed ASSERT leaves only this function; the calling test goes on.
    for (int x = 1; x < kCitySide - 1; ++x) {
        for (int y = 1; y < kCitySide - 1; ++y) {
            for (Tile const step : kAround) {
                Tile const here{x, y};
                ASSERT_LE(std::abs(city.Altitude(here) - city.Altitude(here + step)), 1) << x << ", " << y;
            }
        }
    }
}

TEST_F(CityTest, LandRisesWithItsSurroundings) {
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(AddDirt(*city, {50, 50}));
    EXPECT_EQ(city->Altitude({50, 50}), 11);
    // The slope falls one level per tile: three tiles from the peak, 11 - 3 = 8.
    EXPECT_EQ(city->Altitude({47, 50}), 8);
    ExpectWalkable(*city);
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(SubDirt(*city, {50, 50}));
    ExpectWalkable(*city);
    while (city->Altitude({50, 50}) < kHighestLand) ASSERT_TRUE(AddDirt(*city, {50, 50}));
    EXPECT_FALSE(AddDirt(*city, {50, 50}));
    ExpectWalkable(*city);
}

TEST_F(CityTest, MilitaryBasesKeepTheirLand) {
    AddZone(*city, {60, 60}, {62, 62}, kZoneMilitary);
    // This tile is outside the zone but touches its corner {60, 60}, whose land would be tilted.
    // One tile further out, nothing of the base is affected.
    EXPECT_FALSE(AddDirt(*city, {59, 59}));
    EXPECT_TRUE(AddDirt(*city, {58, 58}));
    EXPECT_EQ(city->Altitude({59, 59}), 5);
}

TEST_F(CityTest, LandBelowTheSeaIsWater) {
    for (int i = 0; i < 3; ++i) SubDirt(*city, {50, 50});
    EXPECT_EQ(city->Altitude({50, 50}), 2);
    EXPECT_TRUE(city->Has({50, 50}, tarmavox::kTileWater));
    EXPECT_EQ(city->Water({50, 50}), kSeaLevel);
    EXPECT_EQ(city->Terrain({50, 50}), 16);
    bool hasShore = false;
    // Looks along the row for some shore piece instead of fixing the tile where the slope meets
    // the water.
    for (int x = 40; x < 50; ++x) hasShore = hasShore || IsBetween(city->Terrain({x, 50}), 33, 45);
    EXPECT_TRUE(hasShore);
}

TEST_F(CityTest, PlacedWaterFindsItsShores) {
    // Set before the water comes, to show that DropWater clears the flag.
    city->Set({51, 51}, kCityGamesFlag);
    for (int x = 50; x < 53; ++x) {
        for (int y = 50; y < 53; ++y) EXPECT_TRUE(DropWater(*city, {x, y}));
    }
    EXPECT_FALSE(DropWater(*city, {51, 51}));
    EXPECT_FALSE(city->Has({51, 51}, kCityGamesFlag));
    // The middle of the 3 by 3 pond has water on all sides and gets 48. Edges and corners get
    // other codes according to where land lies, and they change again when a neighbour dries up.
    EXPECT_EQ(city->Terrain({51, 51}), 48);
    EXPECT_EQ(city->Terrain({50, 51}), 49);  // land lies toward lower x
    EXPECT_EQ(city->Terrain({52, 52}), 55);
    DozerDemolish(*city, {52, 52});
    EXPECT_EQ(city->Terrain({52, 52}), 0);
    EXPECT_EQ(city->Terrain({51, 51}), 59);  // one corner is dry now
}

TEST_F(CityTest, BuildingsStandOnFreeLevelGround) {
    EXPECT_TRUE(MakeBuilding(*city, {21, 21}, 208));
    for (int x = 20; x < 23; ++x) {
        for (int y = 20; y < 23; ++y) EXPECT_EQ(city->Code({x, y}), 208);
    }
    // Only the outer corner tiles carry a corner mark; the middle tile has none.
    EXPECT_EQ(city->Corners({20, 22}), 128);
    EXPECT_EQ(city->Corners({21, 21}), 0);
    // Building 140 reaches one tile back toward lower x and y, so at {23, 23} it would hit tile
    // {22, 22} of the first building. At {24, 24} it just fits. The road at y = 30 blocks {35, 31}
    // in the same way.
    EXPECT_FALSE(MakeBuilding(*city, {23, 23}, 140));
    EXPECT_TRUE(MakeBuilding(*city, {24, 24}, 140));
    AddLine(*city, Network::kRoad, {30, 30}, {40, 30}, builder);
    EXPECT_FALSE(MakeBuilding(*city, {35, 31}, 140));
    AddDirt(*city, {60, 60});
    EXPECT_FALSE(MakeBuilding(*city, {61, 60}, 112));
    // Centred here, the building would cover tiles 0 to 2. They are on the map, but the outermost
    // row can't be built on.
    EXPECT_FALSE(MakeBuilding(*city, {1, 1}, 208));
    EXPECT_FALSE(AddBuilding(*city, {126, 90}, mShapeNumToEditableNum(140)));
    EXPECT_TRUE(AddBuilding(*city, {125, 90}, mShapeNumToEditableNum(140)));
    EXPECT_FALSE(MakeBuilding(*city, {70, 70}, 248));  // a marina needs a shore
    // No zone was passed for either building: 208 leaves its tiles unzoned, while 140 brings its
    // own zone.
    EXPECT_EQ(city->Zone({20, 20}), kZoneNone);
    EXPECT_EQ(city->Zone({24, 24}), kZoneDenseResidential);
}

TEST_F(CityTest, SpecialBuildingsAreRemembered) {
    ASSERT_TRUE(MakeBuilding(*city, {21, 21}, 211));
    int const label = city->Label({20, 20});
    // Labels for records are the record's index plus 51, so record 10 shows up as label 61.
    EXPECT_EQ(label, 61);
    EXPECT_EQ(city->MicroRecord[10].bytes[0], 211);
    // The first byte of a label's text holds its length, here 12.
    EXPECT_EQ(city->LabelArray[label][0], std::string("Fire station").size());
    ASSERT_TRUE(MakeBuilding(*city, {31, 31}, 211));
    EXPECT_EQ(city->Label({31, 31}), 62);
    // A demolished one gives its record back.
    Demolish(*city, {22, 20});
    ASSERT_TRUE(MakeBuilding(*city, {41, 41}, 214));
    EXPECT_EQ(city->Label({41, 41}), 61);

    // Records 10 and 11 are taken by the two standing buildings. This loop fills 12 to 149, after
    // which a request returns 0.
    for (int i = 12; i < 150; ++i) EXPECT_GT(MakeMicroRecord(*city, 219), 0);
    EXPECT_EQ(MakeMicroRecord(*city, 219), 0);
    // An arcology takes the first record of something smaller.
    EXPECT_EQ(MakeMicroRecord(*city, 251), 61);
    // The arcology took record 10 from building 214, whose tiles must no longer point to it.
    EXPECT_EQ(city->Label({41, 41}), 0);
}

TEST_F(CityTest, TheBulldozerTakesWholeObjects) {
    MakeBuilding(*city, {21, 21}, 208);
    MakeBuilding(*city, {24, 21}, 208);
    EXPECT_TRUE(DozerDemolish(*city, {22, 20}));
    // The two buildings touch, at x = 20 to 22 and 23 to 25. Of their 18 tiles only the 9 of the
    // one that was hit may go.
    EXPECT_EQ(CountOf(208), 9);
    EXPECT_EQ(city->Code({23, 20}), 208);
    EXPECT_FALSE(DozerDemolish(*city, {22, 20}));

    AddHiway(*city, {40, 40}, {50, 40}, builder);
    DozerDemolish(*city, {45, 41});
    // Highways come in pieces of 2 by 2 tiles. Six pieces cover x = 40 to 51, which makes 24
    // tiles, and {45, 41} takes the piece that starts at {44, 40} with it.
    EXPECT_EQ(CountOf(74), 20);
    EXPECT_EQ(city->Code({44, 40}), 0);

    // Label 255 protects the tile: the bulldozer refuses it unless breaksProtected is set.
    city->SetLabel({60, 60}, 255);
    AddTree(*city, {60, 60});
    EXPECT_FALSE(DozerDemolish(*city, {60, 60}));
    EXPECT_TRUE(DozerDemolish(*city, {60, 60}, {.breaksProtected = true}));
}

TEST_F(CityTest, ABridgeLeavesTheShoreAsItWas) {
    for (auto const kind : {kCauseway, kSuspension, kHiwayBridge, kReinforced}) {
        city = FlatCity(kSeaLevel);
        DigChannel(*city, 40, 49);
        auto const before = std::make_unique<City>(*city);
        builder.wanted = kind;
        // Relies on the order of the bridge kinds: those before kHiwayBridge carry a road, the
        // others a highway.
        if (kind < kHiwayBridge) {
            // The line is a single tile on the bank. The bridge across the channel follows from
            // there.
            AddLine(*city, Network::kRoad, {40, 20}, {40, 20}, builder);
        } else {
            AddHiway(*city, {40, 20}, {40, 20}, builder);
        }
        // Without this check the comparisons below would also pass if no bridge had been built.
        ASSERT_NE(city->Code({45, 20}), 0);
        Demolish(*city, {45, 20});
        EXPECT_TRUE(city->AltMap == before->AltMap);
        EXPECT_TRUE(city->TerrainMap == before->TerrainMap);
        EXPECT_TRUE(city->BitsMap == before->BitsMap);
        EXPECT_TRUE(city->BuildMap == before->BuildMap);
    }
}

TEST_F(CityTest, ABridgeFallsWithItsRamp) {
    city = FlatCity(kSeaLevel);
    DigChannel(*city, 40, 49);
    auto const before = std::make_unique<City>(*city);
    // Tries the ramp on either bank. The second round builds on the city as the first one left it,
    // so it also needs the first bridge to be gone completely.
    for (int const ramp : {40, 49}) {
        AddLine(*city, Network::kRoad, {40, 20}, {40, 20}, builder);
        ASSERT_NE(city->Code({45, 20}), 0);
        // No other bridge begins on this one.
        EXPECT_FALSE(AddBridge(*city, Network::kWire, {45, 20}, 2, builder));
        DozerDemolish(*city, {ramp, 20});
        EXPECT_TRUE(city->BuildMap == before->BuildMap);
        EXPECT_TRUE(city->TerrainMap == before->TerrainMap);
    }
}

TEST_F(CityTest, ALakeIsTheSameAfterItsBridge) {
    // Unlike the channel above, this water is placed with DropWater and not dug.
    for (int x = 40; x <= 46; ++x) {
        for (int y = 40; y <= 46; ++y) DropWater(*city, {x, y});
    }
    auto const before = std::make_unique<City>(*city);
    AddLine(*city, Network::kRoad, {40, 43}, {40, 43}, builder);
    ASSERT_NE(city->Code({43, 43}), 0);
    Demolish(*city, {43, 43});
    EXPECT_TRUE(city->AltMap == before->AltMap);
    EXPECT_TRUE(city->TerrainMap == before->TerrainMap);
    EXPECT_TRUE(city->BitsMap == before->BitsMap);
}

TEST_F(CityTest, AStreamOutlivesTheRoadAcrossIt) {
    for (int x = 40; x <= 46; ++x) DropWater(*city, {x, 40});
    auto const before = std::make_unique<City>(*city);
    AddLine(*city, Network::kRoad, {43, 35}, {43, 45}, builder);
    // Code 29 is the ordinary straight road piece along y, so a stream one tile wide is crossed
    // without a bridge.
    ASSERT_EQ(city->Code({43, 40}), 29);
    EXPECT_TRUE(DozerDemolish(*city, {43, 40}));
    EXPECT_TRUE(city->TerrainMap == before->TerrainMap);
    EXPECT_TRUE(city->BitsMap == before->BitsMap);
}

TEST_F(CityTest, AWaterfallOutlivesItsPowerStation) {
    AddDirt(*city, {50, 50});
    // Raising {50, 50} turns this neighbour into a slope, and water on it becomes a waterfall,
    // terrain 62.
    Tile const slope{49, 50};
    ASSERT_TRUE(DropWater(*city, slope));
    ASSERT_TRUE(MakeBuilding(*city, slope, 198));
    // On bare water the bulldozer dries the tile; here it may take only the building and has to
    // leave the water.
    EXPECT_TRUE(DozerDemolish(*city, slope));
    EXPECT_EQ(city->Code(slope), 0);
    EXPECT_EQ(city->Terrain(slope), 62);
    EXPECT_TRUE(city->Has(slope, tarmavox::kTileWater));
}

TEST_F(CityTest, OneEndOfATunnelTakesTheOther) {
    RaiseRidge(36);
    // The ridge covers x = 30 to 35, so the tunnel's ends, codes 63 and 65, stand at 29 and 36.
    // Demolishing the far one must also clear the depth stored in the tiles between.
    ASSERT_TRUE(AddTunnel(*city, {29, 20}));
    Demolish(*city, {36, 20});
    EXPECT_EQ(CountOf(63) + CountOf(65), 0);
    for (int x = 28; x < 38; ++x) EXPECT_EQ(city->TunnelDepth({x, 20}), 0);
}

TEST_F(CityTest, ATunnelKeepsItsLevelBelowChangingLand) {
    RaiseRidge(40);
    ASSERT_TRUE(AddTunnel(*city, {29, 20}));
    AddDirt(*city, {35, 20});
    EXPECT_EQ(city->Altitude({35, 20}), 7);
    // Depth is counted from the surface, so it changes with the land while the tunnel stays put:
    // level 7 gives 3, level 6 gives 2.
    EXPECT_EQ(city->TunnelDepth({35, 20}), 3);
    SubDirt(*city, {35, 20});
    EXPECT_EQ(city->TunnelDepth({35, 20}), 2);
    // A hole in the hill opens the tunnel.
    SubDirt(*city, {35, 20});
    EXPECT_EQ(CountOf(63) + CountOf(65), 0);
    for (int x = 28; x < 42; ++x) EXPECT_EQ(city->TunnelDepth({x, 20}), 0);
}

TEST_F(CityTest, NothingStillLeadsToWhatIsGone) {
    // A road with a branch to each side, and pipes below it.
    AddLine(*city, Network::kRoad, {40, 50}, {60, 50}, builder);
    AddLine(*city, Network::kRoad, {50, 50}, {50, 60}, builder);
    AddLine(*city, Network::kPipe, {50, 50}, {50, 60}, builder);
    ASSERT_EQ(city->Code({50, 50}), 41);
    // Raising {50, 52} makes {50, 51} a slope, which removes the road and the pipe there. The
    // junction at {50, 50} then has to turn from 41 back into the straight piece 30.
    AddDirt(*city, {50, 52});
    EXPECT_EQ(city->Code({50, 51}), 0);
    EXPECT_EQ(city->Code({50, 50}), 30);
    EXPECT_EQ(city->Under({50, 51}), 0);
    EXPECT_FALSE(city->Has({50, 51}, tarmavox::kTilePipe));
}

TEST_F(CityTest, BasesCountTheirOwnTiles) {
    auto const expectTrueCounts = [&] {
        // Recounts a copy from its tiles, so the counts kept up during the edits are compared
        // without being overwritten.
        auto const counted = std::make_unique<City>(*city);
        ResetTileCounts(*counted);
        EXPECT_TRUE(counted->MiscInfo == city->MiscInfo);
    };
    // Brings the counts into line with the map first, so that a later difference can only come
    // from the edits.
    ResetTileCounts(*city);
    auto const before = city->MiscInfo;
    constexpr int kHangar = 231, kItsCount = tarmavox::kMiscBaseCounts + 12;
    ASSERT_TRUE(MakeBuilding(*city, {50, 50}, kHangar, kZoneMilitary));
    EXPECT_EQ(city->MiscInfo[kItsCount], 1u);
    expectTrueCounts();
    Demolish(*city, {50, 50});
    EXPECT_EQ(city->MiscInfo[kItsCount], 0u);
    AddZone(*city, {50, 50}, {55, 55}, kZoneMilitary);
    expectTrueCounts();
    AddZone(*city, {50, 50}, {55, 55}, kZoneNone);
    EXPECT_TRUE(city->MiscInfo == before);
}

TEST_F(CityTest, TreesGrowDenser) {
    for (int i = 0; i < 7; ++i) EXPECT_TRUE(AddTree(*city, {5, 5}));
    EXPECT_GE(city->Code({5, 5}), 11);
    EXPECT_TRUE(RemoveTrees(*city, {5, 5}));
    EXPECT_EQ(city->Code({5, 5}), 0);
}

TEST(ObjectsTest, TheGroupsHoldWhatTheyAreNamedFor) {
    EXPECT_EQ(G_tiles()[0].tile, 174);
    // The lookup accepts a tile's number with 1000 added as well: 1174 finds entry 0, tile 174. A
    // number without an entry gives -1.
    EXPECT_EQ(mShapeNumToEditableNum(1174), 0);
    EXPECT_EQ(G_tiles()[G_zones[kGroupPower].first].name, "Gas power station");
    EXPECT_EQ(G_tiles()[143].name, "Hedge maze, one way");
    EXPECT_EQ(G_tiles()[144].tile, 13);
    EXPECT_EQ(mShapeNumToEditableNum(300), -1);
    EXPECT_EQ(G_tiles().back().tile, 395);
}

TEST(AnyCityTest, ThousandsOfEditsLeaveACityThatCanBeSavedAndTurned) {
    for (std::uint32_t seed = 1; seed <= 4; ++seed) {
        auto city = FlatCity();
        Vandalize(*city, seed, 3000);
        auto const again = tarmavox::ReadCityImage(tarmavox::WriteCityImage(*city), "");
        ASSERT_TRUE(again);
        EXPECT_TRUE(again->BuildMap == city->BuildMap && again->AltMap == city->AltMap &&
                    again->TerrainMap == city->TerrainMap && again->MiscInfo == city->MiscInfo);
        auto const turned = std::make_unique<City>(*city);
        for (auto const turn : {Turn::kRight, Turn::kLeft}) {
            // Four quarter turns lead back to the start, so the copy should equal the city again.
            for (int i = 0; i < 4; ++i) RotateCity(*turned, turn);
            for (auto& row : city->TerrainMap) {
                // Turning doesn't keep these terrain codes. They are set to 0 in the unturned
                // city, which must match what the turned copy now holds.
                for (int const lost : {14, 15, 30, 31, 47, 63}) {
                    std::ranges::replace(row, static_cast<std::uint8_t>(lost), std::uint8_t{0});
                }
            }
            // The cast limits the comparison to the grids.
            EXPECT_TRUE(static_cast<tarmavox::CityGrids&>(*turned) == *city) << seed;
        }
    }
}

TEST(AnyCityTest, NonsenseFromAFileDoesNoHarm) {
    auto city = FlatCity();
    // A fixed seed makes every run use the same nonsense.
    tarmavox::ClassicRandom random(7);
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            city->BuildMap[x][y] = static_cast<std::uint8_t>(random.Next());
            // Twice a number plus one is odd, so the lowest bit is set in every altitude.
            city->AltMap[x][y] = static_cast<std::uint16_t>(random.Next() * 2 + 1);
            city->TerrainMap[x][y] = static_cast<std::uint8_t>(random.Next() % 70);
            city->BitsMap[x][y] = static_cast<std::uint8_t>(random.Next());
            city->ZoneMap[x][y] = static_cast<std::uint8_t>(random.Next());
            city->UnderMap[x][y] = static_cast<std::uint8_t>(random.Next() % 36);
            city->TextMap[x][y] = static_cast<std::uint8_t>(random.Next());
        }
    }
    // There is nothing to compare: the test passes if the edits run to their end.
    Vandalize(*city, 1, 3000);
}

TEST(RotationTest, PiecesTurnWithTheCity) {
    auto city = FlatCity();
    city->BuildMap[10][20] = 29;
    city->BuildMap[11][20] = 35;
    city->TerrainMap[12][20] = 1;
    // A right turn moves {x, y} to {127 - y, x}, so {10, 20} lands on {107, 10}. Pieces with a
    // direction change their code as well, such as road 29 to 30.
    RotateCity(*city, Turn::kRight);
    EXPECT_EQ(city->Code({107, 10}), 30);
    EXPECT_EQ(city->Code({107, 11}), 36);
    EXPECT_EQ(city->Terrain({107, 12}), 2);
    EXPECT_EQ(city->Compass(), 3);
}

}  // namespace
}  // namespace winkivra
