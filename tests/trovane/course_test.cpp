/*
 * Checks the rules of a race course without opening a window: the search for a route over street
 * tiles, the colour and description of a tile, and the passage of race settings into a scenario
 * and back. The map tests take a ring of streets or pave a few tiles on an empty grid, then write
 * building codes straight into it and look at what changes. The race tests write with
 * RaceSettings::ApplyTo() and read with RaceSettings::From(), which also brings foreign values
 * into range. Each test builds its own city or scenario, so their order doesn't matter.
 */
#include <gtest/gtest.h>

#include "tests/trovane/fixtures.h"
#include "trovane/course/city_map.h"
#include "trovane/course/race.h"

namespace trovane {
namespace {

// A route lists its tiles with both ends included, so a route from a tile to itself has one tile.
TEST(RouteTest, ARouteGoesAroundAGap) {
    auto const city = RingTown();
    EXPECT_EQ(FindCheckpointRoute(*city, {12, 10}, {14, 10}),
              (std::vector<Tile>{{12, 10}, {13, 10}, {14, 10}}));
    // The ring has 60 tiles. With this one closed, the way from (12, 10) to (14, 10) leads over
    // the 59 others.
    city->BuildMap[13][10] = 0;
    EXPECT_EQ(FindCheckpointRoute(*city, {12, 10}, {14, 10}).size(), 59u);
    // The second gap is on the opposite side and cuts the long way too.
    city->BuildMap[13][20] = 0;
    EXPECT_TRUE(FindCheckpointRoute(*city, {12, 10}, {14, 10}).empty());
    EXPECT_EQ(FindCheckpointRoute(*city, {12, 10}, {12, 10}).size(), 1u);
}

// A street along x enters a hill at x = 2 and leaves it at x = 6, and another street runs over the
// hill and touches the buried part from above. The two must not join.
TEST(RouteTest, ATunnelIsEnteredAndLeftByItsMouthsOnly) {
    auto const city = std::make_unique<CityGrids>();
    Pave(*city, {0, 0}, {1, 0});
    Pave(*city, {7, 0}, {8, 0});
    // The depths go to x = 2 to 6 in turn, deepest in the middle at x = 4. Those tiles get no
    // street code; just the two mouths get a code, below.
    for (int x = 2; int const depth : {1, 2, 3, 2, 1})
        city->AltMap[x++][0] = tarmavox::WithDeckField(4, depth);
    city->BuildMap[2][0] = city->BuildMap[6][0] = kTunnelEntrance;
    Pave(*city, {4, 1}, {4, 127});  // on the hill

    // Nine tiles, x = 0 to 8, straight through the hill.
    EXPECT_EQ(FindCheckpointRoute(*city, {0, 0}, {8, 0}).size(), 9u);
    // Tile (4, 1) is a neighbour of the buried tile (4, 0), yet no route may change between them,
    // neither upwards nor downwards.
    EXPECT_TRUE(FindCheckpointRoute(*city, {0, 0}, {4, 127}).empty());
    EXPECT_TRUE(FindCheckpointRoute(*city, {4, 127}, {0, 0}).empty());
}

// In the middle of a street along x.
TEST(RouteTest, NoRouteClimbsTheSideOfASlopeOrJumpsOntoAHighway) {
    // The tile under test replaces the middle of a street of five, which has no way around it. An
    // empty route therefore means that this tile stopped it.
    constexpr int kSlopeX = 31, kSlopeY = 32, kHighway = 74, kStreetBelow = 75, kStreetAcross = 76;
    struct {
        int code;
        bool leadsOn;
    } const cases[] = {
        {kSlopeX, true}, {kSlopeY, false}, {kHighway, false}, {kStreetBelow, true}, {kStreetAcross, false}};
    for (auto const& c : cases) {
        auto const city = std::make_unique<CityGrids>();
        Pave(*city, {1, 1}, {5, 1});
        city->BuildMap[3][1] = c.code;
        EXPECT_EQ(!FindCheckpointRoute(*city, {1, 1}, {5, 1}).empty(), c.leadsOn) << c.code;
    }
}

// Two ways of three tiles cross this block, by (127, 126) or by (126, 127). The second one reaches
// the end from x = 126 and must win. The block lies in the last corner of the map, so the search
// also meets neighbours beyond its edge.
TEST(RouteTest, OfEqualWaysTheOneThatArrivesFromTheLeftIsTaken) {
    auto const city = std::make_unique<CityGrids>();
    Pave(*city, {126, 126}, {127, 127});
    EXPECT_EQ(FindCheckpointRoute(*city, {126, 126}, {127, 127})[1], (Tile{126, 127}));
}

// Three questions about a road have separate answers, and the table pins down where they part:
// code 92 takes a checkpoint that no route reaches, and code 90 is reached but isn't drawn white.
TEST(RouteTest, PlacingPassingAndDrawingDisagreeAboutSomeRoads) {
    struct {
        int code;
        bool takesCheckpoint, isReached, isWhite;
    } const cases[] = {{28, false, false, false}, {43, true, true, true},    {44, false, false, false},
                       {71, false, false, false}, {75, true, true, true},    {90, true, true, false},
                       {92, true, false, false},  {108, false, false, false}};
    auto const city = RingTown();
    // This tile lies just outside the ring, next to (10, 10), so its code leaves the ring itself
    // whole.
    Tile const tile{9, 10};
    for (auto const& c : cases) {
        SCOPED_TRACE(c.code);
        city->BuildMap[tile.x][tile.y] = c.code;
        EXPECT_EQ(TakesCheckpoint(*city, tile), c.takesCheckpoint);
        EXPECT_EQ(!FindCheckpointRoute(*city, {12, 10}, tile).empty(), c.isReached);
        // The start isn't held to the rules for entering a tile: a route leads away from all of
        // these codes, even from those that none leads to.
        EXPECT_FALSE(FindCheckpointRoute(*city, tile, {12, 10}).empty());
        EXPECT_EQ(TileColor(*city, {}, tile) == 0xFFFFFF, c.isWhite);
    }
}

// The rows set several things at once, so the colour tells which one wins. The first is on the
// route and in a tunnel and shows the route; the second is a street in a tunnel and doesn't get
// the white of the street in the fourth.
TEST(CityMapTest, ATileHasTheColourOfWhatMattersMost) {
    constexpr int kInTunnel = 2 << 10, kArcology = 252;
    struct {
        bool onRoute;
        int altitude, code, bits, zone;
        std::uint32_t color;
    } const cases[] = {
        {true, kInTunnel, 0, 4, 0, 0x00FF00},  {false, kInTunnel, kStreet, 0, 1, 0xBFBFBF},
        {false, 0, 0, 4, 1, 0x24287D},         {false, 0, kStreet, 4, 0, 0xFFFFFF},
        {false, 0, 5, 0, 1, 0xEE8A4C},         {false, 0, 6, 0, 1, 0x196B17},
        {false, 3, 130, 4, 0xF4, 0x4650BA},    {false, 0, 0, 0, 9, 0x201E2F},
        {false, 3, 0, 0, 10, 0x97483F},        {false, 12, 13, 0, 0, 0xD9B692},
        {false, 3, kArcology, 0, 0, 0x201E2F},
    };
    // One city serves all rows. Each row must write all five inputs, or something of the row
    // before would show through.
    auto const city = std::make_unique<CityGrids>();
    RouteMarks route{};
    for (auto const& c : cases) {
        route[1][2] = c.onRoute;
        city->AltMap[1][2] = c.altitude;
        city->BuildMap[1][2] = c.code;
        city->BitsMap[1][2] = c.bits;
        city->ZoneMap[1][2] = c.zone;
        EXPECT_EQ(TileColor(*city, route, {1, 2}), c.color) << "case " << &c - cases;
    }
}

TEST(CityMapTest, TwentySevenBuildingsHaveNames) {
    auto const city = std::make_unique<CityGrids>();
    int named = 0;
    for (int code = 0; code < 256; ++code) {
        city->BuildMap[0][0] = code;
        // The ending covers both "Road Here" and "No Road Here", so what is counted is the codes
        // that get a description of their own.
        named += !DescribeTile(*city, {0, 0}).ends_with("Road Here");
    }
    EXPECT_EQ(named, 27);
}

// From() takes its second argument as the difficulty for a scenario without racers. It is Easy
// here, so Medium and Hard can only come out of the scenario itself. The count starts at 1 because
// without a racer nothing carries the difficulty. The ampersands in the title must come back as
// they went in.
TEST(RaceTest, TheFirstRacerCarriesTheDifficulty) {
    for (Difficulty const difficulty : {Difficulty::kEasy, Difficulty::kMedium, Difficulty::kHard}) {
        for (int racers = 1; racers <= RaceSettings::kMostRacers; ++racers) {
            RaceSettings const settings{"&a&&b", 90, 5, 3, racers, difficulty};
            CScenario scenario;
            settings.ApplyTo(scenario);
            EXPECT_EQ(RaceSettings::From(scenario, Difficulty::kEasy), settings) << racers;
        }
    }
}

// Too large: a million becomes 99999 seconds, a bonus of 99 and 100 laps, 20 racers become 8, and
// a skill of 9 counts as Hard. The line break goes from the name, the single ampersand stays.
TEST(RaceTest, AStrangersNumbersAreBroughtIntoTheFields) {
    CScenario scenario;
    scenario.m_name = "A & B\n";
    scenario.m_timeLimit = scenario.m_checkpointBonus = scenario.m_laps = 1'000'000;
    scenario.m_aiGroups.resize(20, {.m_skillLevel = 9});
    EXPECT_EQ(RaceSettings::From(scenario, Difficulty::kMedium),
              (RaceSettings{"A & B", 99999, 99, 100, 8, Difficulty::kHard}));

    // Too small: the numbers stop at 0, but a race keeps at least one lap. With no racers left,
    // the difficulty is the one passed in.
    scenario.m_timeLimit = scenario.m_checkpointBonus = scenario.m_laps = -5;
    scenario.m_aiGroups.clear();
    EXPECT_EQ(RaceSettings::From(scenario, Difficulty::kMedium),
              (RaceSettings{"A & B", 0, 0, 1, 0, Difficulty::kMedium}));
}

// ApplyTo() on a used scenario is compared with ApplyTo() on a fresh one. They may differ only in
// what is put into the expected one by hand below.
TEST(RaceTest, AnEpisodeKeepsItsGroupsAndLosesItsStory) {
    CScenario episode;
    episode.m_introMovie = episode.m_winText = "story";
    episode.m_completionAward = episode.m_startX = episode.m_packageInterval = 7;
    episode.m_events.resize(1);
    episode.m_packages.resize(1);
    episode.m_eventGroups[3].m_message0 = "kept";
    episode.m_episodeSettings = {1, 0, 9, 0, 0, 5};
    RaceSettings().ApplyTo(episode);

    CScenario expected;
    RaceSettings().ApplyTo(expected);
    expected.m_packageInterval = 7;
    expected.m_eventGroups[3].m_message0 = "kept";
    // The first, fourth and fifth number stay as the episode had them; the second, third and sixth
    // are overwritten.
    expected.m_episodeSettings = {1, 1, 50000, 0, 0, 2};
    EXPECT_EQ(episode, expected);
}

}  // namespace
}  // namespace trovane
