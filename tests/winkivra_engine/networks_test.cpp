/*
 * Lays lines on small cities made for the purpose and compares the codes left on the tiles with
 * the expected ones. Most tests start from flat land, shape it with hills, channels or single
 * buildings, lay lines through AddLine or AddHiway, and then read rows of tiles back. A shared
 * builder stands in for the player: it is told which bridge is wanted, and it holds the last
 * report and the bridge lengths and kinds that were offered. Its report outlives a line and even a
 * new city, so a test that reads it repeatedly sets it to 0 in between. The order of the lines
 * matters throughout, since each one joins, crosses or stops at what the earlier ones left.
 */
#include "winkivra/engine/networks.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/trace.h"

namespace winkivra {
namespace {

using CodeList = std::vector<int>;

class NetworksTest : public testing::Test {
protected:
    std::unique_ptr<City> city = FlatCity();
    TestBuilder builder;

    void Lay(Network network, Tile from, Tile to) { AddLine(*city, network, from, to, builder); }
    // Takes the ordinary flat land, at altitude 5, up to 6 and then to 7, both corners included.
    // Tiles that AddDirt has already lifted along with a neighbour are passed over. On a city at
    // sea level the fixed 6 wouldn't fit.
    void Raise(int x0, int y0, int x1, int y1, int levels = 1) {
        for (int level = 0; level < levels; ++level) {
            for (int x = x0; x <= x1; ++x) {
                for (int y = y0; y <= y1; ++y) {
                    if (city->Altitude({x, y}) < 6 + level) AddDirt(*city, {x, y});
                }
            }
        }
    }
};

TEST_F(NetworksTest, PiecesShowTheirLinks) {
    Lay(Network::kRoad, {10, 10}, {10, 10});
    EXPECT_EQ(city->Code({10, 10}), 29);
    // The lone piece, 29, lies along y. The line that starts on it must turn it to 30, like the
    // other four.
    Lay(Network::kRoad, {10, 10}, {14, 10});
    EXPECT_EQ(Codes(*city, {10, 10}, {1, 0}, 5), CodeList(5, 30));
    Lay(Network::kRoad, {10, 8}, {10, 12});
    EXPECT_EQ(city->Code({10, 10}), 40);  // joined on three sides
    Lay(Network::kRoad, {9, 10}, {10, 10});
    EXPECT_EQ(city->Code({10, 10}), 43);
    // A corner, as the traced line chooses it.
    Lay(Network::kRail, {20, 20}, {24, 22});
    int corners = 0;
    for (int x = 20; x <= 24; ++x) {
        for (int y = 20; y <= 22; ++y) corners += IsBetween(city->Code({x, y}), 50, 53);
    }
    EXPECT_GE(corners, 1);
}

TEST_F(NetworksTest, StraightPiecesAreCrossed) {
    struct {
        Network first, second;
        int along, across;  // what the second line leaves when the first runs along y, and along x
    } const cases[] = {
        {Network::kRoad, Network::kRail, 69, 70}, {Network::kRoad, Network::kWire, 67, 68},
        {Network::kRail, Network::kRoad, 70, 69}, {Network::kRail, Network::kWire, 71, 72},
        {Network::kWire, Network::kRoad, 68, 67}, {Network::kWire, Network::kRail, 72, 71},
    };
    for (auto const& c : cases) {
        city = FlatCity();
        // Each pair is laid twice, far enough apart not to touch, once with the first line along y
        // and once along x. The codes depend on the directions and not on which line came first:
        // road along y with rail along x is 69 in either order.
        Lay(c.first, {20, 10}, {20, 30});
        Lay(c.second, {10, 20}, {30, 20});
        EXPECT_EQ(city->Code({20, 20}), c.along);
        Lay(c.first, {50, 60}, {70, 60});
        Lay(c.second, {60, 50}, {60, 70});
        EXPECT_EQ(city->Code({60, 60}), c.across);
    }
    // A line ends before a bend.
    Lay(Network::kRoad, {90, 90}, {90, 95});
    Lay(Network::kRoad, {90, 95}, {95, 95});
    // The bend at 90, 95 is piece 35 and must stay as it is; the railway stops on the tile before
    // it instead of crossing.
    Lay(Network::kRail, {80, 95}, {99, 95});
    EXPECT_EQ(Codes(*city, {88, 95}, {1, 0}, 3), (CodeList{45, 45, 35}));
}

TEST_F(NetworksTest, ARoadClimbsASlopeAlongItsAxisOnly) {
    // The edge of the raised land is at column 30, so column 29 becomes the slope.
    Raise(30, 0, 60, 60);
    ASSERT_EQ(city->Terrain({29, 20}), 3);  // rises toward higher x
    Lay(Network::kRoad, {20, 20}, {40, 20});
    EXPECT_EQ(city->Code({29, 20}), 33);
    EXPECT_EQ(city->Code({40, 20}), 30);
    // Across the slope the line stops.
    Lay(Network::kRoad, {29, 10}, {29, 15});
    EXPECT_EQ(city->Code({29, 11}), 0);
}

TEST_F(NetworksTest, ARailwayLeavesASlopeStraightOn) {
    Raise(20, 20, 40, 30);
    Lay(Network::kRail, {30, 31}, {50, 33});
    // Down the slope (47), over the lead-in at its foot (60), and only then round the corner (50).
    // A bend any sooner would leave the slope or the lead-in sideways.
    EXPECT_EQ(Codes(*city, {30, 31}, {0, 1}, 4), (CodeList{47, 60, 50, 0}));
    EXPECT_EQ(city->Code({31, 33}), 45);
}

TEST_F(NetworksTest, ALineGoesRoundAPond) {
    city->Set({50, 43}, tarmavox::kTileWater);
    city->SetTerrain({50, 43}, 48);
    for (Network const network : {Network::kRoad, Network::kRail, Network::kWire}) {
        auto const line = TraceLine(*city, network, {50, 40}, {53, 50});
        // 3 steps one way, 10 the other and the first tile make 14, the least possible, so going
        // round the pond costs no extra tile.
        EXPECT_EQ(line.tiles.size(), 14u);
        EXPECT_EQ(line.tiles.back().tile, (Tile{53, 50}));
    }
    EXPECT_EQ(TraceHiway(*city, {50, 38}, {54, 50}).blocks.back().block, (Tile{54, 50}));
}

TEST_F(NetworksTest, NoLineEndsWhereItCouldGoOn) {
    tarmavox::ClassicRandom random(3);
    auto const anywhere = [&] { return Tile{random.Next() % kCitySide, random.Next() % kCitySide}; };
    for (int i = 0; i < 1500; ++i) {
        Tile const tile = anywhere();
        // Code 120 passes for a building. Together with the scattered water it gives the traces
        // many chances to get stuck.
        city->BuildMap[tile.x][tile.y] = 120;
        DropWater(*city, anywhere());
    }
    int endEarly = 0;
    for (int i = 0; i < 3000; ++i) {
        auto const network = static_cast<Network>(i % 3);
        Tile const from = anywhere(), to = anywhere();
        auto const line = TraceLine(*city, network, from, to).tiles;
        // Only lines that began but didn't arrive are of interest.
        if (line.empty() || line.back().tile == to) continue;
        ++endEarly;
        Tile const last = line.back().tile;
        // The two directions that lead nearer to the goal must both be barred where the line gave
        // up.
        for (int const direction : {GetBestDir(last, to), NextBestDir(last, to)}) {
            Tile const next = last + kDirectionSteps[direction];
            EXPECT_TRUE(city->Has(next, tarmavox::kTileWater) || tarmavox::IsBuilding(city->Code(next)))
                << "from " << from.x << ", " << from.y << " to " << to.x << ", " << to.y;
        }
    }
    // Without enough lines that stop early, the loop above would prove nothing.
    EXPECT_GT(endEarly, 100);
}

TEST_F(NetworksTest, ALineThatEndsEarlySaysWhatIsInItsWay) {
    Raise(20, 20, 40, 30);
    city->BuildMap[60][15] = 120;
    Lay(Network::kPipe, {70, 15}, {80, 15});
    // This sea runs to the edge of the map, so a bridge from its shore at column 120 finds no land
    // on the far side.
    for (int x = 120; x < kCitySide; ++x) {
        for (int y = 95; y < 110; ++y) DropWater(*city, {x, y});
    }
    struct {
        Network network;
        Tile from, to;
        int report;
    } const cases[] = {
        {Network::kRoad, {60, 10}, {60, 20}, kLineBlocked},    // a house
        {Network::kRoad, {19, 15}, {19, 25}, kLineTooSteep},   // the side of a slope
        {Network::kRoad, {12, 12}, {30, 31}, kLineTooSteep},   // the same after a bend
        {Network::kSubway, {65, 15}, {75, 15}, kLineBlocked},  // a pipe that lies along the line
        {Network::kRoad, {90, 10}, {95, 20}, 0},
        // Into the water, where no bridge can stand; and to the land before it.
        {Network::kRoad, {100, 100}, {125, 100}, kNeedsOppositeShore},
        {Network::kRoad, {100, 102}, {119, 102}, 0},
    };
    for (auto const& line : cases) {
        // The builder keeps the report of the case before, and cases that expect 0 would fail on
        // it.
        builder.report = 0;
        AddLine(*city, line.network, line.from, line.to, builder);
        EXPECT_EQ(builder.report, line.report) << line.from.x;
    }
}

TEST_F(NetworksTest, NothingIsInTheWayOfALineThatHasArrived) {
    constexpr int kPowerPlant = 201;
    ASSERT_TRUE(MakeBuilding(*city, {20, 20}, kPowerPlant));
    for (Network const network : {Network::kRoad, Network::kWire}) {
        int const row = network == Network::kRoad ? 19 : 21;
        // The same plant stops both lines of a pair. What differs is the goal: column 20 counts as
        // arrived, while column 25 lies beyond the plant and makes it an obstacle.
        Lay(network, {10, row}, {20, row});
        EXPECT_EQ(builder.report, 0) << "at the wall";
        Lay(network, {10, row + 1}, {25, row + 1});
        EXPECT_EQ(builder.report, kLineBlocked) << "on the way to the land behind";
        builder.report = 0;
    }
    for (int network = 0; network < 5; ++network) {
        int const row = 50 + 10 * network;
        auto const kind = static_cast<Network>(network);
        // All of these end on or run over pieces of their own kind, and the report is read once
        // for the six of them. Rows 10 apart keep the five networks from meeting.
        Lay(kind, {30, row}, {40, row});
        Lay(kind, {40, row}, {40, row + 5});
        Lay(kind, {32, row - 4}, {35, row});  // aslant: it meets the line a tile away
        Lay(kind, {20, row}, {30, row});
        Lay(kind, {15, row}, {40, row + 5});  // to the far end of what has grown together
        Lay(kind, {15, row}, {40, row});
        EXPECT_EQ(builder.report, 0) << network;
        // Runs along column 40 straight into the bend at the end of the first line.
        Lay(kind, {40, row - 4}, {40, row + 9});
        EXPECT_EQ(builder.report, kLineBlocked) << network << ", which can't cross a bend";
        builder.report = 0;
    }
}

// Each kind gets its own row over a channel on columns 40 to 47. The first line stops short of the
// shore and the second steps onto it, which brings the bridge. The next ends on the middle of the
// bridge and the last runs over its whole length; neither may report anything.
TEST_F(NetworksTest, ABridgeIsAsGoodAPlaceToArriveAtAsTheLand) {
    city = FlatCity(kSeaLevel);
    DigChannel(*city, 40, 47);
    struct {
        BridgeKind kind;
        std::function<void(Tile, Tile)> lay;
    } const cases[] = {
        {kSuspension, [&](Tile from, Tile to) { Lay(Network::kRoad, from, to); }},
        {kRailBridge, [&](Tile from, Tile to) { Lay(Network::kRail, from, to); }},
        {kRaisedWires, [&](Tile from, Tile to) { Lay(Network::kWire, from, to); }},
        {kHiwayBridge, [&](Tile from, Tile to) { AddHiway(*city, from, to, builder); }},
        {kReinforced, [&](Tile from, Tile to) { AddHiway(*city, from, to, builder); }},
    };
    for (int row = 20; auto const& c : cases) {
        builder.wanted = c.kind;
        c.lay({30, row}, {38, row});
        c.lay({39, row}, {40, row});
        // Without a bridge at this point the two lines below would test something else, so the
        // test stops.
        ASSERT_TRUE(city->Code({44, row})) << c.kind;
        c.lay({60, row}, {44, row});
        c.lay({70, row}, {30, row});
        EXPECT_EQ(builder.report, 0) << c.kind;
        row += 10;
    }
}

TEST_F(NetworksTest, APipeThatBeginsOnTheCornerOfAHillIsNotTornByTheNextOne) {
    AddDirt(*city, {50, 50});
    AddDirt(*city, {48, 49});
    Tile const corner{49, 48};
    ASSERT_TRUE(IsOneCornerHigh(city->Terrain(corner)));
    Lay(Network::kPipe, corner, {51, 48});
    Lay(Network::kPipe, corner, {49, 50});
    // Goes through the corner tile where both earlier pipes begin. Neither the ground there nor
    // the piece beside it on the first pipe may suffer.
    Lay(Network::kPipe, {49, 46}, {49, 50});
    EXPECT_TRUE(IsOneCornerHigh(city->Terrain(corner)));
    EXPECT_EQ(city->Under({50, 48}), 17);
}

TEST_F(NetworksTest, PipesAndSubwaysLieUnderground) {
    Lay(Network::kPipe, {10, 10}, {10, 10});
    Lay(Network::kSubway, {15, 10}, {15, 10});
    EXPECT_EQ(city->Under({10, 10}), 30);  // alone it reaches to all sides
    EXPECT_EQ(city->Under({15, 10}), 1);
    Lay(Network::kSubway, {20, 10}, {20, 20});
    Lay(Network::kPipe, {15, 15}, {25, 15});
    // One code, 31, stands for both lines where a pipe crosses a subway.
    EXPECT_EQ(city->Under({20, 15}), 31);
    // The single piece and the 11 from row 10 to 20; the tile shared with the pipe still counts
    // once.
    EXPECT_EQ(city->Value(tarmavox::kMiscSubwayCount), 12);
}

TEST_F(NetworksTest, APipeBelowTheSeaLeavesTheWaterAlone) {
    // Digging four times at one spot makes a lake. The copy taken after it is what the flags and
    // terrain are compared with, once 13 rows of pipe lie beneath.
    for (int i = 0; i < 4; ++i) SubDirt(*city, {50, 50});
    auto const before = std::make_unique<City>(*city);
    for (int y = 44; y <= 56; ++y) AddLine(*city, Network::kPipe, {40, y}, {60, y}, builder);
    EXPECT_TRUE(city->Under({50, 50}));
    for (int x = 40; x <= 60; ++x) {
        for (int y = 40; y <= 60; ++y) {
            EXPECT_EQ(city->Has({x, y}, tarmavox::kTileWater), before->Has({x, y}, tarmavox::kTileWater));
            // Only the bits above the lowest four are compared, so the pipe is free to alter the
            // shape of the ground held in the lower ones.
            EXPECT_EQ(city->Terrain({x, y}) >> 4, before->Terrain({x, y}) >> 4) << x << ", " << y;
        }
    }
}

TEST_F(NetworksTest, ATunnelRunsFromSlopeToSlope) {
    // Two levels give slopes two tiles wide on each side, which puts the feet of the hill at
    // columns 28 and 42.
    Raise(30, 0, 40, 60, 2);
    ASSERT_EQ(city->Altitude({35, 20}), 7);
    ASSERT_EQ(city->Terrain({28, 20}), 3);
    ASSERT_EQ(city->Terrain({42, 20}), 1);
    EXPECT_FALSE(AddTunnel(*city, {35, 20}));
    ASSERT_TRUE(AddTunnel(*city, {28, 20}));
    // 65 is 63 + 2, the mouth on slope 3, and 63 is the one on slope 1 at the far side.
    EXPECT_EQ(city->Code({28, 20}), 65);
    EXPECT_EQ(city->Code({42, 20}), 63);
    // All 15 tiles from mouth to mouth hold a depth: 1 and 2 below the slopes, 3 below the level
    // top, and back again.
    EXPECT_EQ(Row({28, 20}, {1, 0}, 15, [&](Tile at) { return city->TunnelDepth(at); }),
              (CodeList{1, 2, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 2, 1}));
    // Another tunnel would meet it.
    EXPECT_EQ(city->Terrain({35, 62}), 2);
    // It would run along column 35 and meet the first tunnel at row 20.
    EXPECT_FALSE(AddTunnel(*city, {35, 62}));
}

TEST_F(NetworksTest, ASubwayComesUpBesideARailway) {
    Lay(Network::kRail, {10, 10}, {20, 10});
    // Refused on empty land; the next call succeeds just past the end of the rails.
    EXPECT_FALSE(AddJuncture(*city, {50, 50}));
    EXPECT_TRUE(AddJuncture(*city, {21, 10}));
    EXPECT_EQ(city->Code({21, 10}), 110);  // the railway leaves toward lower x
    EXPECT_EQ(city->Under({21, 10}), 35);
}

TEST_F(NetworksTest, BridgesFitTheirLength) {
    struct {
        int length;
        // Sets of bits: 4 is there at all six lengths, 8 from 5 to 11, and 16 from 7 on. So length
        // 7 allows 4 + 8 + 16 = 28, and length 12 is left with 20.
        unsigned kinds;
    } const cases[] = {{4, 4}, {5, 12}, {6, 12}, {7, 28}, {11, 28}, {12, 20}};
    for (auto const& c : cases) {
        city = FlatCity(kSeaLevel);
        DigChannel(*city, 40, 40 + c.length - 1);
        // Ends on the last tile before the channel, and that alone is enough for a bridge to be
        // offered.
        Lay(Network::kRoad, {30, 20}, {39, 20});
        EXPECT_EQ(builder.length, c.length);
        EXPECT_EQ(builder.allowed, c.kinds) << c.length;
        EXPECT_EQ(city->Code({40, 20}), 33);                 // up
        EXPECT_EQ(city->Code({40 + c.length - 1, 20}), 31);  // and down again
        EXPECT_EQ(city->Altitude({40, 20}), kSeaLevel);
    }
}

TEST_F(NetworksTest, MiddlePiecesOfBridges) {
    struct {
        Network network;
        BridgeKind kind;
        int length;
        // Two fewer than the length, since the first and last tiles of the bridge are its slopes.
        CodeList codes;
    } const cases[] = {
        {Network::kRail, kRailBridge, 10, {90, 90, 91, 91, 90, 91, 91, 90}},
        {Network::kRoad, kRaisingBridge, 8, {87, 86, 88, 88, 86, 87}},
        {Network::kRoad, kSuspension, 9, {87, 85, 84, 83, 82, 81, 87}},
        {Network::kWire, kRaisedWires, 4, {92, 92}},
    };
    for (auto const& c : cases) {
        city = FlatCity(kSeaLevel);
        builder.wanted = c.kind;
        DigChannel(*city, 40, 40 + c.length - 1);
        Lay(c.network, {30, 20}, {39, 20});
        EXPECT_EQ(Codes(*city, {41, 20}, {1, 0}, c.length - 2), c.codes);
        // These codes are the same in both directions; the flag marks a bridge along x.
        EXPECT_TRUE(city->Has({41, 20}, tarmavox::kTileTurned));
    }
}

// The land behind the shore is as high as the bridge on one side, and lower on the other.
TEST_F(NetworksTest, AReinforcedBridgeMeetsTheLandOnBothSides) {
    for (bool const alongX : {true, false}) {
        city = FlatCity(kSeaLevel);
        if (alongX) DigChannel(*city, 40, 49);
        for (int x = 0; !alongX && x < kCitySide; ++x) {
            // The channel along the other axis is made by hand: rows 40 to 49 go down one level,
            // and then each tile from 39 to 50 gets its terrain anew, one row beyond on both sides
            // so that the banks fit.
            for (int y = 40; y <= 49; ++y) city->SetAltitude({x, y}, kSeaLevel - 1);
        }
        for (int x = 0; !alongX && x < kCitySide; ++x) {
            for (int y = 39; y <= 50; ++y) SetTerrainTile(*city, {x, y});
        }
        Tile const shore = alongX ? Tile{40, 20} : Tile{20, 40}, step = alongX ? Tile{2, 0} : Tile{0, 2};
        Tile const behind{shore.x - step.x, shore.y - step.y};
        // All four tiles of the block before the shore go up together, as a highway block rests on
        // all of them.
        for (int i = 0; i < 4; ++i) city->SetAltitude(behind + kBlockTiles[i], kSeaLevel + 1);
        ASSERT_TRUE(AddHiwayBridge(*city, shore, std::nullopt, builder));
        int const straight = alongX ? 74 : 73, down = alongX ? 97 : 98;
        // Seven blocks: level road on the raised land, five of bridge over ten tiles of channel,
        // and a slope down to the lower land on the far side. 97 and 98 climb back toward the
        // bridge, to lower x and lower y.
        EXPECT_EQ(Codes(*city, behind, step, 7), (CodeList{straight, 107, 106, 107, 106, 107, down}));
        EXPECT_EQ(city->Has(shore, tarmavox::kTileTurned), alongX);
    }
}

TEST_F(NetworksTest, AHighwayGoesOnLevelBehindItsBridge) {
    for (bool const isDug : {true, false}) {
        city = FlatCity(kSeaLevel);
        if (isDug) DigChannel(*city, 40, 43);
        // The second round puts water on level land instead of digging, so the banks have no
        // slopes.
        for (int x = 40; !isDug && x <= 43; ++x) {
            for (int y = 10; y <= 30; ++y) DropWater(*city, {x, y});
        }
        builder.wanted = kHiwayBridge;
        AddHiway(*city, {30, 20}, {38, 20}, builder);
        ASSERT_EQ(city->Code({42, 20}), 74);
        AddHiway(*city, {44, 20}, {50, 20}, builder);
        // Blocks from column 36 to 48: land, bridge and land again must all be the level piece,
        // with no slope behind the water.
        EXPECT_EQ(Codes(*city, {36, 20}, {2, 0}, 7), CodeList(7, 74)) << isDug;
        EXPECT_EQ(city->Terrain({44, 20}), 0);
    }
}

TEST_F(NetworksTest, ABridgeNeedsAnOppositeShore) {
    city = FlatCity(kSeaLevel);
    DigChannel(*city, 120, 127);
    Lay(Network::kRoad, {120, 20}, {120, 20});  // a click on the shore
    EXPECT_EQ(builder.report, kNeedsOppositeShore);
    EXPECT_EQ(city->Code({120, 20}), 0);
    builder.report = 0;
    Lay(Network::kRoad, {110, 20}, {119, 20});  // a line that ends there says nothing
    EXPECT_EQ(builder.report, 0);
    EXPECT_EQ(city->Code({119, 20}), 30);
}

TEST_F(NetworksTest, HighwaysAreLaidInBlocks) {
    // Odd coordinates fall into the block that begins one lower: 11, 11 is block 10, 10, and 11,
    // 21 is block 10, 20, so row 22 stays empty.
    AddHiway(*city, {11, 11}, {11, 21}, builder);
    EXPECT_EQ(city->Code({10, 10}), 73);
    EXPECT_EQ(city->Code({11, 21}), 73);
    EXPECT_EQ(city->Code({10, 22}), 0);
    Lay(Network::kRoad, {4, 14}, {20, 14});
    // The road crosses both tiles of the highway's width as 75 and remains plain road on either
    // side.
    EXPECT_EQ(Codes(*city, {9, 14}, {1, 0}, 4), (CodeList{30, 75, 75, 30}));
    AddHiway(*city, {40, 40}, {60, 40}, builder);
    EXPECT_EQ(city->Code({50, 41}), 74);
    AddHiway(*city, {60, 40}, {60, 60}, builder);
    EXPECT_EQ(city->Code({60, 40}), 103);  // a curve: joined toward lower x and higher y
    AddHiway(*city, {50, 30}, {50, 50}, builder);
    EXPECT_EQ(city->Code({50, 40}), 105);  // where highways cross
}

TEST_F(NetworksTest, AHighwayEndsBeforeWhatItCannotCross) {
    for (Network const network : {Network::kRoad, Network::kRail, Network::kWire}) {
        city = FlatCity();
        Lay(network, {20, 20}, {20, 40});
        Lay(network, {40, 60}, {60, 60});
        int const alongY = city->Code({20, 20}), alongX = city->Code({40, 60});
        // Each highway runs head-on into the end of a line of the same direction. It can't cross
        // along that line, so it stops in the block before and leaves the line's codes alone.
        AddHiway(*city, {20, 10}, {20, 40}, builder);
        AddHiway(*city, {30, 60}, {60, 60}, builder);
        EXPECT_EQ(Codes(*city, {20, 18}, {0, 1}, 4), (CodeList{73, 73, alongY, alongY}));
        EXPECT_EQ(Codes(*city, {38, 60}, {1, 0}, 4), (CodeList{74, 74, alongX, alongX}));
    }
    Lay(Network::kWire, {90, 20}, {96, 26});
    int const bend = city->Code({91, 22});
    AddHiway(*city, {80, 22}, {110, 22}, builder);
    // The bend is in the block at column 90, so the highway ends with the one at 88, and tile 90
    // stays empty although the bend fills only part of its block.
    EXPECT_EQ(Codes(*city, {88, 22}, {1, 0}, 4), (CodeList{74, 74, 0, bend}));
    EXPECT_FALSE(AddHiway(*city, {91, 22}, {91, 40}, builder));
    // Where one crosses a road, none branches off.
    Lay(Network::kRoad, {71, 80}, {71, 90});
    AddHiway(*city, {60, 80}, {80, 80}, builder);
    // Starts in the block that already carries the highway over the road, so nothing may be laid
    // north of it.
    AddHiway(*city, {70, 80}, {70, 60}, builder);
    EXPECT_EQ(Codes(*city, {71, 77}, {0, 1}, 4), (CodeList{0, 0, 0, 76}));
}

TEST_F(NetworksTest, AHighwayReachesTheBlockThatItIsDraggedTo) {
    // Columns 10 and 11 are one block, so dragging to either must give the same result: the block
    // filled, column 9 empty, and the road at 12 crossed.
    for (int const column : {10, 11}) {
        city = FlatCity();
        Lay(Network::kRoad, {12, 20}, {12, 40});
        AddHiway(*city, {20, 30}, {column, 30}, builder);
        EXPECT_EQ(Codes(*city, {9, 30}, {1, 0}, 4), (CodeList{0, 74, 74, 76})) << column;
    }
}

TEST_F(NetworksTest, AHighwayClimbsInASlopePiece) {
    Raise(40, 0, 60, 60);
    AddHiway(*city, {20, 20}, {50, 20}, builder);
    EXPECT_EQ(city->Code({50, 20}), 74);
    CodeList const codes = Codes(*city, {34, 20}, {2, 0}, 5);
    // 99 is the slope toward higher x. There must be exactly one among the five blocks, but which
    // of them it is remains open.
    EXPECT_EQ(std::count(codes.begin(), codes.end(), 99), 1) << testing::PrintToString(codes);
    EXPECT_EQ(FatAltitude(*city, {20, 20}) + 1, FatAltitude(*city, {50, 20}));
}

TEST_F(NetworksTest, RampsJoinRoadsToHighways) {
    AddHiway(*city, {20, 10}, {40, 10}, builder);  // rows 10 and 11
    // Comes up to the highway from below, beside the tile where the ramp is to stand.
    Lay(Network::kRoad, {31, 12}, {31, 20});
    EXPECT_FALSE(AddOnramp(*city, {60, 60}));
    // This tile has the highway on one side and the road on the next, whereas the refused one
    // above has neither.
    EXPECT_TRUE(AddOnramp(*city, {30, 12}));
    EXPECT_EQ(city->Code({30, 12}), 93);
    EXPECT_EQ(city->Code({31, 12}), 43);
}

}  // namespace
}  // namespace winkivra
