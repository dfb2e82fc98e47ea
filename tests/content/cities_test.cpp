// The cities that come with the game can be driven through.
#include "content/cities/cities.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "game/base/random.h"
#include "game/formats/city_file.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/world/city_grids.h"
#include "game/world/city_world.h"
#include "game/world/course/course.h"
#include "game/world/roads/roads.h"
#include "platform/files.h"
#include "tests/base/temporary_folder.h"
#include "tests/stand_ins/quiet_world.h"
#include "tests/winkivra_engine/vandal.h"
#include "tests/world/test_models.h"

namespace content {
namespace {

using namespace tarmavox;

// Scans the current city with x in the outer loop, so the first entry is the road tile with the
// lowest x and, among those, the lowest y.
std::vector<Tile> RoadTiles() {
    std::vector<Tile> tiles;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (IsRoadTile(City().BuildMap[x][y])) tiles.push_back({x, y});
        }
    }
    return tiles;
}

// Counts the neighbours that are roads and can be reached by one step. IsOnMap has to come first,
// because it keeps tiles at the map's edge from indexing outside BuildMap.
int WaysOn(Tile tile) {
    int ways = 0;
    for (Tile const step : kDirectionSteps) {
        Tile const next = tile + step;
        ways +=
            IsOnMap(next) && IsRoadTile(City().BuildMap[next.x][next.y]) && CanStepBetweenTiles(tile, next);
    }
    return ways;
}

// Makes the city file once per test and installs the city read from it, since the helpers above
// look at City() and not at the image. The image stays at hand for tests that load or compare the
// whole file.
class CityTest : public testing::TestWithParam<CityFile> {
protected:
    void SetUp() override {
        image = GetParam().make();
        auto const city = ReadCityImage(image, "");
        // A fatal failure in SetUp keeps gtest from running the test's body, which would otherwise
        // work on whatever city was installed before.
        ASSERT_TRUE(city);
        SetCity(*city);
    }
    Bytes image;
};

// The world of a city, built from its file as the game does it.
bool CanBeEntered(Bytes const& image) {
    // Differs from the quiet host just in the city's file name, which sends the game's loader to
    // the temporary folder.
    struct Host : QuietCityHost {
        TemporaryFolder folder;
        std::filesystem::path GetCityFileName() const override { return folder / "city.pvx"; }
    } host;
    TestModels const models;
    platform::WriteFile(host.GetCityFileName(), image);
    // The file must be written and the host installed before the load. The quiet host has to
    // return before this function ends, because the local one dies with it.
    SetCityHost(&host);
    bool const loaded = LoadCityWorld();
    SetCityHost(&quietCityHost);
    return loaded;
}

TEST_P(CityTest, TheGameEntersIt) {
    EXPECT_TRUE(CanBeEntered(image));
}

// Three seeds, 11 to 13, each spoil a flat city of their own, so damage doesn't add up from one
// round to the next.
TEST(CitiesTest, TheGameEntersWhateverTheKitLeaves) {
    for (std::uint32_t seed = 11; seed < 14; ++seed) {
        auto const city = winkivra::FlatCity();
        winkivra::Vandalize(*city, seed, 4000);
        EXPECT_TRUE(CanBeEntered(WriteCityImage(*city)));
    }
}

// A fresh game chooses a place when it enters the city, and one for the drive.
TEST_P(CityTest, TheFirstDriveBeginsBetweenHousesAndLeadsToALandmark) {
    ASSERT_TRUE(CanBeEntered(image));
    // A fixed seed, set after the city is loaded, makes the two draws below come out the same in
    // each run.
    GameRandom().Seed(1);
    Course().FindSpawnTile();
    auto const start = Course().FindSpawnTile();
    ASSERT_TRUE(start);
    EXPECT_EQ(StartHeading(*start), 0);
    // For each side, goes one to four tiles ahead and from there sideways until the road ends. The
    // tile reached counts if it's a building, so at least two of the four rows need a house next
    // to the road. "Ahead" means a lower y, which is why the heading was checked first.
    for (Tile const aside : {Tile{-1, 0}, Tile{1, 0}}) {
        int houses = 0;
        for (int ahead = 1; ahead <= 4; ++ahead) {
            Tile tile{start->x, start->y - ahead};
            while (IsRoadTile(City().BuildMap[tile.x][tile.y])) tile = tile + aside;
            houses += IsBuilding(City().BuildMap[tile.x][tile.y]);
        }
        EXPECT_GE(houses, 2) << "beside " << start->x << ", " << start->y;
    }
    constexpr int kInSight = 8;
    // Stops at the first building straight ahead. If the eight tiles hold none, ahead ends at 9
    // and the check fails.
    int ahead = 1;
    while (ahead <= kInSight && !IsBuilding(City().BuildMap[start->x][start->y - ahead])) ++ahead;
    EXPECT_LE(ahead, kInSight);
}

TEST_P(CityTest, ComesOutTheSameAtEveryBuild) {
    EXPECT_TRUE(GetParam().make() == image);
}

TEST_P(CityTest, EveryRoadLeadsEverywhere) {
    std::vector<Tile> const roads = RoadTiles();
    // Also makes sure that front() below has a tile to return.
    ASSERT_GT(roads.size(), 500u);
    Tile const from = roads.front();
    // Searching a path to each road tile would take long, so every 37th stands for the rest: 501
    // tiles make 14 searches. The first one goes from a tile to itself and must give a path too.
    for (std::size_t i = 0; i < roads.size(); i += 37) {
        EXPECT_FALSE(SearchRoadPath(from, roads[i]).empty()) << roads[i].x << ", " << roads[i].y;
    }
    for (Tile const tile : roads) {
        // A tunnel's mouth may have a single way on, as the road continues underground; other road
        // tiles need two or more.
        bool const isMouth = IsTunnelMouth(City().BuildMap[tile.x][tile.y]);
        EXPECT_TRUE(isMouth || WaysOn(tile) > 1) << "a dead end at " << tile.x << ", " << tile.y;
    }
}

TEST_P(CityTest, HasWhatADriverNeeds) {
    int police = 0, fireEngines = 0, ambulances = 0, garages = 0;
    for (auto const& row : City().BuildMap) {
        for (int const code : row) {
            // Each map cell with the code adds one, so the minimums below are numbers of cells and
            // not of buildings.
            police += code == 210;
            fireEngines += code == 211;
            ambulances += code == 209;
            garages += IsGarage(code);
        }
    }
    EXPECT_GE(police, 9);
    EXPECT_GE(fireEngines, 9);
    EXPECT_GE(ambulances, 9);
    EXPECT_GE(garages, 6);
}

INSTANTIATE_TEST_SUITE_P(All, CityTest, testing::ValuesIn(CityFiles().begin(), CityFiles().end()),
                         [](auto const& info) {
                             // The file's stem becomes part of the test's name, so stems must be
                             // unique and made of letters, digits and underscores, as gtest
                             // demands.
                             return std::filesystem::path(info.param.file).stem().string();
                         });

// Collects the codes of all cities in one set, so a tile may be missing from one city as long as
// another has it.
TEST(CitiesTest, EveryTileIsUsedSomewhere) {
    std::set<int> codes;
    for (CityFile const& file : CityFiles()) {
        auto const city = ReadCityImage(file.make(), "");
        for (auto const& row : city->BuildMap) codes.insert(row.begin(), row.end());
    }
    constexpr int kOpenBridge = 89;  // only while a ship passes
    for (int code = 0; code < 256; ++code) {
        EXPECT_TRUE(codes.contains(code) || code == kOpenBridge) << code;
    }
}

}  // namespace
}  // namespace content
