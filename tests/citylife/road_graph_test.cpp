/*
 * Checks the graph of junctions and links that is built from the road pieces of a city, the route
 * searches on it, the spiral walk over tiles and the lanes that cars follow through a tile. A
 * graph test lays out a city, hands it to Build and then looks at nodes and links or moves a
 * cursor along them. The shared walk there and back is run on a plain town, on tunnels and on a
 * random heap of pieces.
 */
#include "game/citylife/roads/road_graph.h"

#include "game/base/random.h"
#include "game/citylife/roads/route_search.h"
#include "game/citylife/roads/turn_paths.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/citylife/road_graph_checks.h"
#include "tests/citylife/saved_town.h"

namespace tarmavox {
namespace {

// The order matters: each stage works on what the earlier ones have set up, and the road graph
// comes last.
void Build(CityGrids const& city) {
    SetCity(city);
    BuildTerrain();
    BuildCellGrid();
    BuildRoadGraph();
}

TEST(RoadGraphTest, ADeadEndLeadsBackToItsJunction) {
    Build(*SmallTown());
    RoadNode const& node = *FindRoadNode({40, 30});
    EXPECT_EQ(node.exits, 15);
    EXPECT_EQ(node.deadEnds, DirectionBit(1));
    // The dead end makes this link a loop back to its own node. Its tiles count both ways, with
    // the last tile once: 6 out and 5 back make 11.
    EXPECT_EQ(node.links[1].target, &node);
    EXPECT_EQ(node.links[1].tiles, 11);
    // The cost is 8 for each of the nine tiles between the two junctions, and 10 on top: 82.
    EXPECT_EQ(node.links[3].cost, 10 + 9 * 8);
    EXPECT_EQ(node.links[0].target->tile, (Tile{30, 20})) << "round the corner";
    EXPECT_FALSE(LocateRoadTile(kFireExit).second);

    RoadCursor cursor = *FindRoadCursorAt({42, 30});
    // The cursor starts on the very tile it has to pass, so it runs to the dead end and meets the
    // tile again on the way back, heading west. After that the tile no longer lies ahead, and the
    // next call fails.
    ASSERT_TRUE(AdvanceCursorPastTile(cursor, {42, 30}));
    EXPECT_EQ(cursor.direction, 3) << "on its way back";
    EXPECT_FALSE(AdvanceCursorPastTile(cursor, {42, 30}));
    ExpectLinksLeadThereAndBack();
}

TEST(RoadGraphTest, ATunnelLeadsOnOnlyToAMouthThatFacesIt) {
    struct {
        int farMouth;
        bool hasRoadBeyond;
        Tile target;
        int tiles;
    } const cases[] = {{63, true, {40, 10}, 29},
                       {63, false, {10, 10}, 39},
                       {0, true, {10, 10}, 19},
                       {64, true, {10, 10}, 19}};
    for (auto const& c : cases) {
        auto const city = FlatCity();
        LayRoad(*city, {11, 10}, {19, 10});
        if (c.hasRoadBeyond) LayRoad(*city, {31, 10}, {39, 10});
        // The piece at x = 25 lies above the tunnel, between its mouths, and must not stop a
        // cursor that passes below.
        city->BuildMap[10][10] = city->BuildMap[40][10] = city->BuildMap[25][10] = 43;
        city->BuildMap[20][10] = 65;
        city->BuildMap[30][10] = c.farMouth;
        Build(*city);
        RoadLink const& link = FindRoadNode({10, 10})->links[1];
        EXPECT_EQ(link.target->tile, c.target) << c.farMouth;
        EXPECT_EQ(link.tiles, c.tiles) << c.farMouth;
        ExpectLinksLeadThereAndBack();
    }
}

TEST(RoadGraphTest, ARingWithoutAJunctionIsNotOnIt) {
    auto const city = FlatCity();
    // Four streets form a closed square with corners but no junction. Links start at nodes, so
    // without one no cursor can be found on the ring.
    for (int const k : {0, 5}) LayRoad(*city, {0, k}, {5, k}), LayRoad(*city, {k, 0}, {k, 5});
    JoinStreets(*city);
    Build(*city);
    EXPECT_FALSE(FindRoadCursorAt({2, 0}));
}

TEST(RoadGraphTest, EveryWalkEndsInAHeapOfRoadPieces) {
    ClassicRandom random(3);
    auto const city = FlatCity();
    // Three tiles in four get a code from 29 to 43, the others one from 63 to 89. The fixed seed
    // gives the same heap in every run, so a failure can be repeated.
    for (auto& row : city->BuildMap) {
        for (std::uint8_t& code : row)
            code = random.Next() % 4 ? 29 + random.Next() % 15 : 63 + random.Next() % 27;
    }
    Build(*city);
    ExpectLinksLeadThereAndBack();
    // Goes one tile beyond the map on every side, where a lookup must also be harmless.
    for (int x = -1; x <= kCitySide; ++x) {
        for (int y = -1; y <= kCitySide; ++y) {
            if (auto const cursor = FindRoadCursorAt({x, y})) {
                ASSERT_EQ(cursor->tile, (Tile{x, y}));
            }
        }
    }
}

TEST(RoadGraphTest, ALongRouteKeepsItsBeginning) {
    auto const city = FlatCity();
    for (int y = 0; y < 6; y += 2) {
        for (int x = 0; x < kCitySide; ++x) city->BuildMap[x][y] = 43;
        // Joins the three rows at alternate ends, which leaves a single winding way: 127 steps
        // east, one south, 127 west, one south and 127 east, 383 in all.
        city->BuildMap[y % 4 ? 0 : 127][y + 1] = 29;
    }
    Build(*city);
    RoadNode const &from = *FindRoadNode({0, 0}), &to = *FindRoadNode({127, 4});
    for (auto const search : {FindShortestRoute, FindRouteTowards}) {
        ASSERT_TRUE(search(from, to));
        Route const route = BuildRoute(to);
        // Only the first 255 of the 383 steps fit: 0 to 126 lead east, 127 south and 128 to 254
        // west. Keeping the end instead would send a car off in the wrong direction.
        EXPECT_EQ(route.length, 255);
        EXPECT_EQ(route.directions[126], 1);
        EXPECT_EQ(route.directions[127], 2);
        EXPECT_EQ(route.directions[254], 3);
        // A search from a node to itself must clear away the long route found just before.
        ASSERT_TRUE(search(to, to));
        EXPECT_EQ(BuildRoute(to).length, 0);
    }
}

TEST(RoadGraphTest, ASpiralEndsOneTileShortOfItsSquareAndKeepsToTheMap) {
    auto const walk = [](Tile centre) {
        std::vector<Tile> tiles;
        for (Tile const tile : SpiralTileWalk(centre, 1)) tiles.push_back(tile);
        return tiles;
    };
    // Eight of the nine tiles of the square are visited; the last corner, {4, 4}, is left out.
    EXPECT_EQ(walk({5, 5}),
              (std::vector<Tile>{{5, 5}, {5, 4}, {6, 4}, {6, 5}, {6, 6}, {5, 6}, {4, 6}, {4, 5}}));
    // The centre is off the map and is skipped, but the walk goes on and still gives the two tiles
    // that lie on it.
    EXPECT_EQ(walk({-1, 0}), (std::vector<Tile>{{0, 0}, {0, 1}}));
    EXPECT_TRUE(walk({255, 255}).empty());
}

TEST(TurnPathsTest, LanesHaveTheirLengthsAndMeetThoseOfTheNextTile) {
    BuildTurnPaths();
    // A level straight lane is 64 long and its first step a tenth of that. Climbing 32 on the way
    // makes the lane 71.55 long, and so the step 7.155.
    struct {
        TurnKind turn;
        Slope slope;
        double firstStep;
    } const cases[] = {{TurnKind::kStraight, Slope::kLevel, 6.4},
                       {TurnKind::kStraight, Slope::kAscending, 7.155},
                       {TurnKind::kRight, Slope::kLevel, 3.766},
                       {TurnKind::kLeft, Slope::kLevel, 6.277},
                       {TurnKind::kRound, Slope::kLevel, 32}};
    for (auto const& c : cases) {
        for (Direction entered = 0; entered < 4; ++entered) {
            EXPECT_NEAR(TurnSegment(c.turn, entered, 0, c.slope).length.ToDouble(), c.firstStep, 0.001);
            PathSegment const& last = TurnSegment(c.turn, entered, kPathSteps - 1, c.slope);
            Direction const leaving = DirectionAfter(c.turn, entered);
            // The lane's end must meet the start of a straight lane in the next tile, 64 further
            // on and 32 higher after a climb. The sign of z is turned because tile y and world z
            // run opposite ways.
            Vector3 const next =
                StraightSegment(leaving, Slope::kLevel).start +
                Vector3{64_fx * kDirectionSteps[leaving].x, c.slope == Slope::kLevel ? 0_fx : 32_fx,
                        -64_fx * kDirectionSteps[leaving].y};
            EXPECT_LT(FixedDistance(last.start + last.direction * last.length, next), 0.01_fx);
        }
    }
    // Lanes run 8 beside the middle of the road, so a chord spans 32 + 8 = 40 or 32 - 8 = 24 along
    // both axes. That gives 40 * sqrt(2) = 56.569 for the outer lane and 24 * sqrt(2) = 33.941 for
    // the inner one.
    struct {
        int code;
        Direction entered;
        int x, z;
        double length;
    } const chords[] = {{35, 2, -8, 32, 56.569},  {35, 3, 32, 8, 33.941},   {36, 3, 32, 8, 56.569},
                        {37, 1, -32, -8, 33.941}, {38, 1, -32, -8, 56.569}, {38, 2, -8, 32, 33.941}};
    for (auto const& c : chords) {
        PathSegment const& chord = CurveChord(c.code, c.entered);
        EXPECT_EQ(chord.start, (Vector3{Fixed::FromInt(c.x), 0_fx, Fixed::FromInt(c.z)})) << c.code;
        EXPECT_NEAR(chord.length.ToDouble(), c.length, 0.001);
    }
}

}  // namespace
}  // namespace tarmavox
