/*
 * Writes building codes into the city's map and checks the routes, nearest tiles and lane offsets
 * that come back. The fixture sets a flat city and the tests then change City() directly, with no
 * terrain or cell grid built. Where a street shares its tile with a highway or a tunnel, the start
 * level tells on which of them a search begins. Random drives use fixed seeds.
 */
#include "game/world/roads/roads.h"

#include <gtest/gtest.h>

#include <set>

#include "game/formats/tile_codes.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

std::vector<Tile> TilesOf(RoadPath const& path) {
    std::vector<Tile> tiles;
    for (RouteStep const& step : path) tiles.push_back(step.tile);
    return tiles;
}

class RoadTest : public testing::Test {
protected:
    RoadTest() { SetCity(*FlatCity()); }
    void Put(int code, std::initializer_list<Tile> tiles) {
        for (Tile const tile : tiles) City().BuildMap[tile.x][tile.y] = static_cast<std::uint8_t>(code);
    }
};

TEST_F(RoadTest, RoadCodes) {
    std::set<int> roads;
    for (int code = 0; code < 256; ++code) {
        if (IsRoadTile(code)) roads.insert(code);
    }
    // The four groups add up to 55 codes. The codes below are samples that must stay outside them.
    EXPECT_EQ(roads.size(), 15u + 8 + 17 + 15);
    for (int const code : {28, 44, 62, 71, 90, 92, 108}) EXPECT_FALSE(IsRoadTile(code)) << code;
}

TEST_F(RoadTest, AWayKnowsItsLength) {
    LayRoad(City(), {10, 10}, {13, 10});
    RoadPath const path = SearchRoadPath({10, 10}, {13, 10});
    EXPECT_EQ(TilesOf(path), (std::vector<Tile>{{10, 10}, {11, 10}, {12, 10}, {13, 10}}));
    // Steps count from 1, so the last step is also the number of tiles. A way from a tile to
    // itself is one step long, and no way at all is an empty path.
    EXPECT_EQ(path.back().step, 4);
    EXPECT_EQ(SearchRoadPath({10, 10}, {10, 10}), (RoadPath{{{10, 10}, 1}}));
    EXPECT_TRUE(SearchRoadPath({10, 10}, {50, 50}).empty());
    EXPECT_TRUE(SearchRoadPath({-1, 10}, {10, 10}).empty());
}

TEST_F(RoadTest, SlopesHaveNoSides) {
    LayRoad(City(), {10, 10}, {12, 10});
    // The road runs along x. Code 32 in its middle cuts it, while 31 in the same place can be
    // driven over.
    Put(32, {{11, 10}});
    EXPECT_TRUE(SearchRoadPath({10, 10}, {12, 10}).empty());
    Put(31, {{11, 10}});
    EXPECT_EQ(SearchRoadPath({10, 10}, {12, 10}).size(), 3u);
}

// Around a block both ways are equally long.
TEST_F(RoadTest, OfEqualWaysTheOneAtLowerXWins) {
    for (int x = 10; x <= 12; ++x) {
        for (int y = 10; y <= 12; ++y) Put(29, {{x, y}});
    }
    // The empty middle leaves two ways of five tiles. Index 2 is the corner between them, either
    // 10,12 or 12,10.
    Put(0, {{11, 11}});
    EXPECT_EQ(SearchRoadPath({10, 10}, {12, 12})[2].tile, (Tile{10, 12}));
}

TEST_F(RoadTest, TunnelsJoinTheRoadOnlyAtTheirOpenings) {
    LayRoad(City(), {5, 40}, {35, 40});
    // The deck field is 1 at both ends of the tunnel and 6 between them. As the street codes from
    // 21 to 29 are cleared next, this field alone carries the way through the hill.
    for (int x = 21; x < 30; ++x) City().AltMap[x][40] = WithDeckField(9, x == 21 || x == 29 ? 1 : 6);
    Put(0, {{21, 40}, {22, 40}, {23, 40}, {24, 40}, {25, 40}, {26, 40}, {27, 40}, {28, 40}, {29, 40}});
    Put(65, {{20, 40}});
    Put(63, {{30, 40}});
    // The mouths themselves count as openings.
    City().AltMap[20][40] = City().AltMap[30][40] = WithDeckField(4, 1);
    EXPECT_EQ(SearchRoadPath({5, 40}, {35, 40}).size(), 31u);
    // A road over the hill doesn't lead into the tunnel.
    LayRoad(City(), {25, 35}, {25, 45});
    EXPECT_TRUE(SearchRoadPath({25, 36}, {35, 40}, StartLevel::kGround).empty());
    EXPECT_EQ(SearchRoadPath({25, 40}, {35, 40}, StartLevel::kTunnel).size(), 11u);
    // A random drive that begins in the tunnel leaves it by a mouth, not by the road above.
    ClassicRandom random(7);
    RoadPath const drive = PlanDriverRoute({23, 40}, 100, random, StartLevel::kTunnel);
    // From 23 to the mouth at 30 there are 8 tiles, and 4 to the one at 20. More than 8 thus
    // proves that the drive has left the tunnel, whichever way it went.
    EXPECT_GT(drive.size(), 8u);
    for (RouteStep const& step : drive) EXPECT_EQ(step.tile.y, 40);
}

// A highway along y over a street along x, and a ramp from the street to the highway's other side.
TEST_F(RoadTest, StreetsPassBelowHighwaysAndJoinThemByRampsOnly) {
    LayRoad(City(), {10, 20}, {30, 20});
    // The highway is two tiles wide. Code 75 on y 20 replaces the street's own piece, and the
    // street must still pass through it.
    for (int y = 10; y <= 30; ++y) Put(y == 20 ? 75 : 73, {{20, y}, {21, y}});
    EXPECT_EQ(SearchRoadPath({10, 20}, {30, 20}).size(), 21u);
    EXPECT_EQ(SearchRoadPath({20, 10}, {20, 30}).size(), 21u);
    EXPECT_TRUE(SearchRoadPath({10, 20}, {20, 10}).empty());
    // Both searches begin on the same crossing. By default one starts on the street and finds no
    // way up; on the highway's level it is 11 tiles from y 20 to y 10.
    EXPECT_TRUE(SearchRoadPath({20, 20}, {20, 10}).empty());
    EXPECT_EQ(SearchRoadPath({20, 20}, {20, 10}, StartLevel::kHighway).size(), 11u);
    // It leaves the street toward lower y and bends onto the highway.
    Put(96, {{22, 19}});
    City().BitsMap[22][19] = kTileTurned;
    EXPECT_TRUE(SearchRoadPath({30, 20}, {20, 10}).empty());
    Put(93, {{22, 19}});
    RoadPath const path = SearchRoadPath({10, 20}, {20, 10});
    // The way passes below the highway to 22,20, which takes 13 tiles, then climbs the ramp on
    // 22,19 and needs 11 more to 20,10.
    EXPECT_EQ(path.size(), 25u);
    ClassicRandom random(7);
    for (int drive = 0; drive < 50; ++drive) {
        RoadPath const route = PlanDriverRoute({15, 20}, 100, random);
        // Not every drive takes the ramp, and those that miss this tile prove nothing. One that
        // reaches it must come from the ramp, not straight up from the street at 21,20.
        auto const deck = std::ranges::find(route, Tile{21, 19}, &RouteStep::tile);
        if (deck == route.end()) continue;
        EXPECT_EQ((deck - 1)->tile, (Tile{22, 19}));
    }
}

TEST_F(RoadTest, OffTheRoadAWayCrossesOpenLandButNoWater) {
    LayRoad(City(), {10, 10}, {20, 10});
    EXPECT_EQ(FindRoadRoute({10, 12}, {10, 10}).size(), 3u);
    // The water fills the whole row between start and goal, so there is no way around it on the
    // map.
    for (int x = 0; x < kCitySide; ++x) City().TerrainMap[x][11] = 16;
    EXPECT_TRUE(FindRoadRoute({10, 12}, {10, 10}).empty());
}

TEST_F(RoadTest, AWayLeadsOffTheMapAndBack) {
    RoadPath const path = FindRoadRoute({-2, 5}, {3, -2});
    // Tiles off the map have step 0 and counting starts at the edge: after -2 and -1 the tile 0,5
    // is step 1. The parts must still join without a gap, which the loop checks.
    ASSERT_FALSE(path.empty());
    EXPECT_EQ(path.front().tile, (Tile{-2, 5}));
    EXPECT_EQ(path.front().step, 0);
    EXPECT_EQ(path[2], (RouteStep{{0, 5}, 1}));
    EXPECT_EQ(path.back(), (RouteStep{{3, -2}, 0}));
    for (std::size_t i = 1; i < path.size(); ++i) {
        Tile const a = path[i - 1].tile, b = path[i].tile;
        EXPECT_EQ(std::abs(a.x - b.x) + std::abs(a.y - b.y), 1) << i;
    }
}

TEST_F(RoadTest, TheNearestRoadIsFoundRowByRow) {
    Put(29, {{10, 5}, {10, 7}, {9, 6}});
    // All three are one tile away from 10,6, so the lowest y decides. A road on the starting tile
    // itself comes before them.
    EXPECT_EQ(FindNearestRoadTile({10, 6}), (Tile{10, 5}));
    EXPECT_EQ(FindNearestRoadTile({9, 6}), (Tile{9, 6}));
    PlaceBuilding(City(), {60, 60}, 201, 4);
    // The building covers 60 to 63 both ways. The corner 59,59 wins although 61,59 is nearer in a
    // straight line, as the search goes by square rings and takes the first tile of the first row.
    EXPECT_EQ(FindNearestOpenTile({61, 61}), (Tile{59, 59}));
}

TEST_F(RoadTest, TileCodesAreScannedLineByLine) {
    Put(124, {{0, 4}, {127, 3}});
    // The search begins behind the given tile and goes on at x 0 of the next line. It doesn't
    // start again at the top, so from the last tile nothing is found.
    EXPECT_EQ(FindNextTileOfType(124, {127, 3}), (Tile{0, 4}));
    EXPECT_EQ(FindNextTileOfType(124, {5, 3}), (Tile{127, 3}));
    EXPECT_EQ(FindNextTileOfType(124, {127, 127}), std::nullopt);
}

TEST_F(RoadTest, SnappingTriesTheFirstDirectionFirst) {
    Put(29, {{10, 11}, {11, 10}});
    // Both roads touch 10,10. Direction 2 tries 10,11 first and direction 0 tries 11,10.
    EXPECT_EQ(SnapToRoadTile({10, 10}, 2), (Tile{10, 11}));
    EXPECT_EQ(SnapToRoadTile({10, 10}, 0), (Tile{11, 10}));
    EXPECT_EQ(SnapToRoad({50, 50}), std::nullopt);
}

TEST_F(RoadTest, CornersKeepToTheLane) {
    Put(37, {{0, 0}});
    EXPECT_EQ(GetCornerTileOffset({0, 0}), (GroundPoint{-8176_fx, 8144_fx}));
    EXPECT_EQ(GetCornerTileOffset({1, 0}), TileCentre({1, 0}));
    EXPECT_EQ(GetCornerTileOffset({128, 0}), std::nullopt);
}

TEST_F(RoadTest, ARandomDriveStaysOnTheRoadAndNeverTurnsBack) {
    SetCity(*SampleCity());
    ClassicRandom random(7);
    for (int drive = 0; drive < 50; ++drive) {
        RoadPath const path = PlanDriverRoute({10, 10}, 100, random);
        std::set<std::pair<int, int>> seen;
        for (RouteStep const& step : path) {
            EXPECT_TRUE(IsRoadTile(City().BuildMap[step.tile.x][step.tile.y]));
            EXPECT_TRUE(seen.insert({step.tile.x, step.tile.y}).second);
        }
        // The start and at most 100 further tiles.
        EXPECT_LE(path.size(), 101u);
        EXPECT_GT(path.size(), 5u);
    }
    // The sample city has trees on 0,0, and a drive can't begin off the road.
    EXPECT_TRUE(PlanDriverRoute({0, 0}, 100, random).empty());
}

}  // namespace
}  // namespace tarmavox
