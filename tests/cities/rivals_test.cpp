// What every kind of computer driver sets out to do, in the cities that come with the game.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "content/cities/cities.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/formats/city_file.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/world/land/surface.h"
#include "game/world/roads/level_road.h"
#include "tests/vehicles/traffic_school.h"

namespace tarmavox {
namespace {

class RivalsTest : public testing::TestWithParam<content::CityFile>, protected TrafficSchool {
protected:
    static void SetUpTestSuite() {
        for (int id = 0; id < content::kModels; ++id)
            models_.push_back(CreateObject(
                content::ToEngine(content::AllModels().Make(id), static_cast<std::uint32_t>(id))));
    }
    static void TearDownTestSuite() { models_.clear(); }

    // The city is set before the checkpoints are drawn, since the tiles come from its roads, and
    // the checkpoints are on the track before Enter.
    RivalsTest() {
        auto const city = ReadCityImage(GetParam().make(), "");
        SetCity(*city);
        for (int i = 0; i < 4; ++i) track.checkpoints.push_back(RandomRoad());
        Enter(*city);
    }
    // Rules are shared between tests, and one test switches the player's damage off, so they go
    // back to their defaults here.
    ~RivalsTest() override { Rules() = {}; }
    static Tile RandomRoad() { return Course().PickRandomRoadTile().value(); }
    static Tile RandomBuilding() {
        // Looks two tiles away from a random road until a building stands there. IsOnMap comes
        // first because the sum may lie outside the map array. The loop ends only in a city that
        // has such a place.
        for (;;) {
            Tile const beside = RandomRoad() + kDirectionSteps[0] + kDirectionSteps[0];
            if (IsOnMap(beside) && IsBuilding(City().BuildMap[beside.x][beside.y])) return beside;
        }
    }

    static inline std::vector<ObjectPtr> models_;
};

TEST_P(RivalsTest, NobodyComesBackFacingAcrossAStraightRoad) {
    std::set const alongY{29, 32, 34, 67, 69, 73, 75, 77, 79}, alongX{30, 31, 33, 68, 70, 74, 76, 78, 80};
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            int const code = City().BuildMap[x][y];
            if (!alongX.contains(code) && !alongY.contains(code)) continue;
            // Headings are in tenths of a degree, so the remainder by 1800 treats both ways along
            // a road alike: 900 and 2700 both give 900.
            ASSERT_EQ(TileRespawnHeading({x, y}) % 1800, alongX.contains(code) ? 900 : 0)
                << code << " at " << x << ", " << y;
        }
    }
    // The draw is random, so 200 samples are taken to give a wrong kind of tile a chance to show
    // up.
    for (int i = 0; i < 200; ++i) {
        Tile const start = DrawLevelRoad([] { return Course().PickRandomRoadTile(); }).value();
        int const code = City().BuildMap[start.x][start.y];
        EXPECT_FALSE(IsSlopedRoad(code) || IsBridge(code) || IsTunnelMouth(code) || IsBetween(code, 93, 100))
            << code;
    }
}

TEST_P(RivalsTest, FinishWhatTheySetOutToDoInAQuarterOfAnHour) {
    Tile const home = RandomRoad();
    IVehicle& player = PutPlayer(home);
    player.speed = 100;            // so that the police see him speed, though he stays
    Rules().playerDamage = false;  // they ram him until the hunter has come

    CAIDriver& cop = Put(StrategyType::kCop, home);
    cop.SetChaseDelta(12);
    CAIDriver const& hunter = Put(StrategyType::kHunter, RandomRoad());
    CAIDriver const& racer = Put(StrategyType::kRacer, track.checkpoints[0]);
    CAIDriver const& speeder = Put(StrategyType::kSpeeder, RandomRoad());
    Tile const target = RandomBuilding();
    Put(StrategyType::kRogue, RandomRoad()).SetHomeTile(target);

    std::vector<int> passed;
    std::set<std::pair<int, int>> seen;
    bool hunted = false;
    Drive(kQuarterHour, [&] {
        for (RouteStep const& checkpoint : Course().Checkpoints())
            if (checkpoint.tile == racer.GetVehicle()->GetTile() &&
                (passed.empty() || passed.back() != checkpoint.step))
                passed.push_back(checkpoint.step);
        Tile const tile = speeder.GetVehicle()->GetTile();
        seen.emplace(tile.x, tile.y);
        // Once true it stays true, so the hunter need not still be near the player at the end.
        hunted |= DistanceInTiles(hunter.GetVehicle()->GetTile(), home) <= 1;
    });
    EXPECT_GT(passed.size(), 4u) << "a lap of the race";
    EXPECT_GT(seen.size(), 300u);
    EXPECT_TRUE(hunted);
    EXPECT_FALSE(weapons.shots.empty());
    EXPECT_NE(std::ranges::find(dashboard.messages, "You got a $250 ticket"), dashboard.messages.end());
    EXPECT_NE(std::ranges::find(weapons.demolished, target), weapons.demolished.end());
    EXPECT_EQ(ComputerDriverFactory().Live().size(), 4u) << "the rogue is gone";
}

// The speed of 70 lies between the two limits of 60 and 80. Nothing but the player's height
// changes between the two drives: up on the crossing he gets no message, on the ground of the same
// tile he does.
TEST_P(RivalsTest, ThePoliceAllowMoreOnAHighwayThanOnTheStreetBelow) {
    auto crossing = FindNextTileOfType(75, {0, 0});
    if (!crossing) crossing = FindNextTileOfType(76, {0, 0});
    if (!crossing) return;  // not every city has one
    IVehicle& player = PutPlayer(*crossing);
    player.speed = 70;
    Put(StrategyType::kCop, *crossing + Tile{3, 0}).SetStrategySpeeds(60, 80);
    Drive(1);
    EXPECT_TRUE(dashboard.messages.empty());
    Vector3 place = player.Position();
    place.y = Fixed::FromInt(CellAt(*crossing).baseHeight);
    player.SetPosition(place);
    Drive(1);
    EXPECT_EQ(dashboard.messages, std::vector<std::string>{"Smokey Is On Your Tail!"});
}

TEST_P(RivalsTest, WhoFallsOffAHighwayDoesNotFollowItFromBelow) {
    auto const deck = FindNextTileOfType(74, {0, 0});
    if (!deck) return;
    CAIDriver const& speeder = Put(StrategyType::kSpeeder, *deck);
    IVehicle& car = *speeder.GetVehicle();
    Vector3 place = car.Position();
    place.y = Fixed::FromInt(CellAt(*deck).baseHeight);
    car.SetPosition(place);
    std::set<std::pair<int, int>> below;
    Drive(2 * 60 * kStepsPerSecond, [&] {
        Tile const tile = car.GetTile();
        int const code = IsOnMap(tile) ? City().BuildMap[tile.x][tile.y] : 0;
        // A set of tiles, not a count of steps, so a car that stands still below the deck adds one
        // tile at most.
        if ((code == 73 || code == 74) && LevelOf(car) == StartLevel::kGround) below.emplace(tile.x, tile.y);
    });
    EXPECT_LT(below.size(), 12u);
}

TEST_P(RivalsTest, AHunterFindsWhoStandsAboveItsTunnel) {
    std::optional<Tile> street;
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y)
            if (IsPlainStreet(City().BuildMap[x][y]) && DeckField(City().AltMap[x][y]) > 1) street = {x, y};
    if (!street) return;  // hardly a city has one
    Vector3 const above = PutPlayer(*street).Position();
    Vector3 const below{above.x, GetOverpassDeckHeight(*street), above.z};
    ASSERT_LT(below.y, above.y);
    // The hunter starts on the player's own tile but at the height of the tunnel, so only the
    // level separates them.
    Put(StrategyType::kHunter, *street).PlaceVehicle(below);
    Drive(3 * 60 * kStepsPerSecond);
    EXPECT_GT(weapons.shots.size(), 1u);
}

INSTANTIATE_TEST_SUITE_P(All, RivalsTest,
                         testing::ValuesIn(content::CityFiles().begin(), content::CityFiles().end()),
                         [](auto const& info) {
                             return std::filesystem::path(info.param.file).stem().string();
                         });

}  // namespace
}  // namespace tarmavox
