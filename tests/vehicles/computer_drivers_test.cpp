// The computer drivers, let loose in a city for a quarter of an hour.
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <utility>

#include "game/vehicles/strategies/ai_strategy.h"
#include "tests/vehicles/traffic_school.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// The cars leave before the city's models do.
class ComputerDriversTest : public testing::Test, private TestModels, protected TrafficSchool {
protected:
    ComputerDriversTest() {
        track.checkpoints = {{10, 10}, {40, 10}, {40, 40}, {10, 30}};
        Enter(*SampleCity());
    }
};

TEST_F(ComputerDriversTest, NobodyGetsStuckInAQuarterOfAnHour) {
    struct Trip {
        std::set<std::pair<int, int>> tiles;
        Tile last;
        int rest = 0, longestRest = 0;
    };
    std::map<IDriver*, Trip> trips;
    for (StrategyType const type : {StrategyType::kCop, StrategyType::kHunter, StrategyType::kRacer,
                                    StrategyType::kSpeeder, StrategyType::kCourier, StrategyType::kBoss})
        trips[&Put(type, *Course().PickRandomRoadTile())];
    Drive(kQuarterHour, [&] {
        for (auto& [driver, trip] : trips) {
            Tile const tile = driver->GetVehicle()->GetTile();
            trip.tiles.emplace(tile.x, tile.y);
            trip.rest = tile == trip.last ? trip.rest + 1 : 0;
            trip.longestRest = std::max(trip.longestRest, trip.rest);
            trip.last = tile;
        }
    });
    for (auto const& [driver, trip] : trips) {
        EXPECT_LT(trip.longestRest, 30 * kStepsPerSecond) << driver->GetName();
        EXPECT_GT(trip.tiles.size(), 100u) << driver->GetName();
    }
}

TEST_F(ComputerDriversTest, ARacerDrivesLapAfterLap) {
    CAIDriver const& racer = Put(StrategyType::kRacer, {10, 10});
    std::vector<int> passed;
    Drive(kQuarterHour / 2, [&] {
        for (RouteStep const& checkpoint : Course().Checkpoints())
            if (checkpoint.tile == racer.GetVehicle()->GetTile() &&
                (passed.empty() || passed.back() != checkpoint.step))
                passed.push_back(checkpoint.step);
    });
    ASSERT_GT(passed.size(), 8u);
    for (std::size_t i = 1; i < passed.size(); ++i) ASSERT_EQ(passed[i], (passed[i - 1] + 1) % 4) << i;
}

TEST_F(ComputerDriversTest, ARogueBlowsABuildingUpAndIsGone) {
    Put(StrategyType::kRogue, {40, 50}).SetHomeTile({21, 21});
    Drive(kQuarterHour / 3);
    EXPECT_TRUE(ComputerDriverFactory().Live().empty());
    EXPECT_EQ(server.reports, std::vector{4});
    EXPECT_NE(std::ranges::find(weapons.demolished, Tile{21, 21}), weapons.demolished.end());
}

TEST_F(ComputerDriversTest, AHunterFindsThePlayerAndShoots) {
    PutPlayer({60, 60});
    CAIDriver const& hunter = Put(StrategyType::kHunter, {10, 10});
    int closest = kCitySide;
    Drive(3 * 60 * kStepsPerSecond, [&] {
        closest = std::min(closest, DistanceInTiles(hunter.GetVehicle()->GetTile(), {60, 60}));
    });
    EXPECT_LE(closest, 1);
    EXPECT_FALSE(weapons.shots.empty());
}

TEST_F(ComputerDriversTest, ASpeederIsAtPeaceUntilThePlayerHitsIt) {
    IVehicle& player = PutPlayer({19, 18});  // beside the road
    CAIDriver& speeder = Put(StrategyType::kSpeeder, {20, 22}, 2);
    speeder.SetChaseDelta(6);                                // it stays around
    EXPECT_FALSE(speeder.CanBeHitBy(speeder.driverId + 1));  // another computer's car
    Drive(60 * kStepsPerSecond);
    EXPECT_TRUE(weapons.shots.empty());
    EXPECT_TRUE(speeder.CanBeHitBy(player.GetDriver()->driverId));
    PlaceVehicleOnTile(player, {20, 20});
    Drive(5 * 60 * kStepsPerSecond);
    EXPECT_FALSE(weapons.shots.empty());
}

TEST_F(ComputerDriversTest, ThePoliceChaseWhoSpeedsNearThemAndFineHim) {
    IVehicle& player = PutPlayer({30, 30});
    Put(StrategyType::kCop, {30, 33}).SetStrategySpeeds(60, 80);
    player.speed = 60;
    Drive(kStepsPerSecond);
    EXPECT_TRUE(dashboard.messages.empty());
    player.speed = 61;
    Drive(1);
    EXPECT_EQ(dashboard.messages, std::vector<std::string>{"Smokey Is On Your Tail!"});
    player.speed = 0;
    Drive(60 * kStepsPerSecond);
    ASSERT_GE(dashboard.messages.size(), 3u);
    EXPECT_EQ(dashboard.messages[1], "You got a $250 ticket");
    ASSERT_FALSE(server.reports.empty());
    EXPECT_EQ(server.reports.front(), 3);
}

TEST_F(ComputerDriversTest, AWreckComesBackAfterTwentySecondsOrNever) {
    for (bool const respawns : {true, false}) {
        CAIDriver& driver = Put(StrategyType::kSpeeder, {20, 20});
        driver.SetRespawns(respawns);
        Drive(kStepsPerSecond);
        IVehicle& car = *driver.GetVehicle();
        car.ReportDamage(
            {DamageClass::kWeapon, 10'000, DamageCause::kMissile, kOwnDriver, kNoDriver, {1, 0, 0}, {}});
        Drive(3);
        if (!respawns) {
            EXPECT_TRUE(ComputerDriverFactory().Live().empty());
            continue;
        }
        EXPECT_FALSE(car.IsAlive());
        Drive(19 * kStepsPerSecond);
        EXPECT_FALSE(car.IsAlive());
        Drive(2 * kStepsPerSecond);
        EXPECT_TRUE(car.IsAlive());
        EXPECT_EQ(car.engine.GetHitPoints(), 0);
        DestroyComputerCars();
    }
}

}  // namespace
}  // namespace tarmavox
