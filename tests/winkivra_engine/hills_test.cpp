// Towns of hills and lakes, in which every line meets every other.
#include <gtest/gtest.h>

#include <random>

#include "tests/winkivra_engine/line_check.h"
#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

class HillsTest : public testing::Test {
protected:
    // From 0 to count - 1. The remainder is taken by hand because the standard fixes what mt19937
    // yields but not what its distributions make of it, and a town must come out the same
    // everywhere.
    int Any(int count) { return static_cast<int>(chance_() % static_cast<unsigned>(count)); }
    Tile AnyTile() { return {30 + Any(60), 30 + Any(60)}; }

    // Seeds the generator that Build and Dig draw from as well, so the number of a town settles
    // its land and all the steps that follow. A draw added anywhere changes every later one.
    void MakeLand(unsigned town) {
        chance_.seed(town);
        city = FlatCity();
        for (int hill = 0; hill < 25; ++hill) {
            Tile const corner = AnyTile();
            // The target is one above the corner as it stands now, so hills that overlap pile up.
            // With 30 to 89 for the corner and at most 11 more for the width, the hill ends at
            // 100, well inside the map.
            int const level = city->Altitude(corner) + 1, width = Any(12), depth = Any(12);
            for (int x = 0; x <= width; ++x) {
                // Raising one tile can lift its neighbours too, so those already at the level are
                // left out; otherwise the top would grow uneven.
                for (int y = 0; y <= depth; ++y)
                    if (city->Altitude(corner + Tile{x, y}) < level) AddDirt(*city, corner + Tile{x, y});
            }
        }
        for (int lake = 0; lake < 40; ++lake) {
            Tile const middle = AnyTile();
            for (int depth = 0; depth < 3; ++depth) SubDirt(*city, middle);
        }
    }

    // Drags a line of any kind, or joins a road to a highway or to the other side of a hill.
    std::string Build() {
        Tile const from = AnyTile();
        // Up to 15 tiles away on each axis, so between 15 and 104. One line in three is then made
        // straight, by taking one coordinate back from the start.
        Tile to{from.x + Any(31) - 15, from.y + Any(31) - 15};
        if (Any(3) == 0) to = Any(2) ? Tile{from.x, to.y} : Tile{to.x, from.y};
        constexpr char const* kNames[] = {"road", "rail",    "wire", "subway",
                                          "pipe", "highway", "ramp", "tunnel"};
        int const what = Any(8);
        if (what < 5) AddLine(*city, static_cast<Network>(what), from, to, builder);
        if (what == 5) AddHiway(*city, from, to, builder);
        // Ramps and tunnels fit only in a few places, so random tiles are tried until one is
        // accepted; from and to play no part in it. After 400 refusals the step leaves the town as
        // it was.
        for (int tries = 0; what > 5 && tries < 400; ++tries)
            if (what == 6 ? AddOnramp(*city, AnyTile()) : AddTunnel(*city, AnyTile())) break;
        return std::string(kNames[what]) + " from " + testing::PrintToString(std::pair(from.x, from.y)) +
               " to " + testing::PrintToString(std::pair(to.x, to.y));
    }

    // Moves earth or bulldozes, mostly where something stands or beside it.
    std::string Dig() {
        Tile at = AnyTile();
        // Codes from 14 up are what the line checks look at, so up to 200 draws go into finding
        // one. Half the time the spot then moves to one of the eight tiles around it.
        for (int tries = 0; tries < 200 && city->Code(at) < 14; ++tries) at = AnyTile();
        if (Any(2)) at = at + kAround[Any(8)];
        int const what = Any(3);
        if (what == 0) AddDirt(*city, at);
        if (what == 1) SubDirt(*city, at);
        if (what == 2) DozerDemolish(*city, at);
        constexpr char const* kNames[] = {"raised", "lowered", "bulldozed"};
        return kNames[what] + (" at " + testing::PrintToString(std::pair(at.x, at.y)));
    }

    std::unique_ptr<City> city;
    TestBuilder builder;

private:
    std::mt19937 chance_;
};

TEST_F(HillsTest, NoLineIsTornAndNoneCutsAnother) {
    std::vector<unsigned> towns{729, 914, 2011, 3114, 4021};  // each had a rare fault of its own
    for (unsigned town = 0; town < 40; ++town) towns.push_back(town);
    for (unsigned const town : towns) {
        MakeLand(town);
        for (int step = 0; step < 150; ++step) {
            // LineCheck keeps only a reference, so the state before the step needs a city of its
            // own to be compared with the changed one.
            auto const before = std::make_unique<City>(*city);
            bool const digs = step % 4 == 3;
            std::string const done = digs ? Dig() : Build();
            LineCheck const old(*before), now(*city);
            for (int i = 0; i < kCitySide * kCitySide; ++i) {
                Tile const tile{i / kCitySide, i % kCitySide};
                // A tile is skipped only if it held nothing both before and after. One that the
                // step cleared is still looked at, since its old joints count below.
                if (city->Code(tile) < 14 && before->Code(tile) < 14) continue;
                EXPECT_EQ(now.FaultsAt(tile), std::vector<std::string>())
                    << "town " << town << ", step " << step << ": " << done << ", at " << tile.x << ", "
                    << tile.y;
                for (Line const line : {kRoadLine, kRailLine, kWireLine, kHighwayLine}) {
                    for (int side = 0; side < 4 && !digs; ++side)
                        EXPECT_TRUE(!old.IsJoined(tile, line, side) || now.IsJoined(tile, line, side))
                            << "town " << town << ", step " << step << ": " << done << " cuts the "
                            << kLineNames[line] << " at " << tile.x << ", " << tile.y;
                }
            }
            // All faults of one step are gathered before the test stops here. Going on would
            // report the same torn tile again at each later step.
            ASSERT_FALSE(HasFailure());
        }
    }
}

TEST_F(HillsTest, EveryLineGoesOverASmallHillAndPastItsCorner) {
    for (Network const network : {Network::kRoad, Network::kRail, Network::kWire}) {
        city = FlatCity();
        AddDirt(*city, {50, 50});
        AddLine(*city, network, {40, 50}, {60, 50}, builder);
        // Tile 49, 51 touches the hill only at a corner. The line that ends there must leave level
        // ground beneath it.
        AddLine(*city, network, {40, 51}, {49, 51}, builder);
        EXPECT_GE(city->Code({60, 50}), 14);
        EXPECT_EQ(city->Terrain({49, 51}), 0) << "it would end in the air";
    }
}

TEST_F(HillsTest, ARailBridgeOverADugLakeIsWhole) {
    city = FlatCity();
    for (int i = 0; i < 3; ++i) SubDirt(*city, {50, 50});
    // The second row is laid right beside the first, and only row 50 is looked at afterwards: a
    // neighbouring bridge mustn't tear the one that stands.
    for (int const row : {50, 51}) {
        AddLine(*city, Network::kRail, {40, row}, {44, row}, builder);
        AddLine(*city, Network::kRail, {44, row}, {60, row}, builder);
    }
    LineCheck const check(*city);
    for (int x = 40; x < 60; ++x) EXPECT_EQ(check.FaultsAt({x, 50}), std::vector<std::string>()) << x;
}

TEST_F(HillsTest, ARailwayIsCrossedAtTheFootOfItsSlope) {
    city = FlatCity();
    AddDirt(*city, {50, 50});
    AddLine(*city, Network::kRail, {40, 50}, {60, 50}, builder);
    // The hill slopes down on column 51, so column 52 is the first level tile. There the road gets
    // the plain crossing, 69, between two straight pieces, 29.
    AddLine(*city, Network::kRoad, {52, 40}, {52, 60}, builder);
    EXPECT_EQ(Codes(*city, {52, 49}, {0, 1}, 3), (std::vector{29, 69, 29}));
}

TEST_F(HillsTest, AHighwayBlockAboveAnotherLiesAcross) {
    city = FlatCity();
    AddDirt(*city, {50, 49});
    AddHiway(*city, {50, 52}, {50, 56}, builder);
    // A single block has no direction of its own. Were it laid along y, it would meet the lower
    // highway at 50, 52 with a step between them, which FaultsAt reports for tile 50, 51.
    AddHiway(*city, {50, 50}, {50, 50}, builder);
    EXPECT_EQ(LineCheck(*city).FaultsAt({50, 51}), std::vector<std::string>());
}

TEST_F(HillsTest, ALeadInGoesWithItsSlope) {
    city = FlatCity();
    for (int x = 50; x < 60; ++x) AddDirt(*city, {x, 50});
    AddLine(*city, Network::kRail, {40, 50}, {55, 50}, builder);
    // Level track, the lead-in at the foot and the slope piece: 48 is 46 + 2, slope 3, which
    // climbs toward higher x. Once the slope is gone, the lead-in must turn back into plain track.
    ASSERT_EQ(Codes(*city, {47, 50}, {1, 0}, 3), (std::vector{45, 61, 48}));
    DozerDemolish(*city, {49, 50});
    EXPECT_EQ(city->Code({48, 50}), 45);
}

}  // namespace
}  // namespace winkivra
