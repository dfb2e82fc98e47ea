// The computer drivers, let loose in a city for a quarter of an hour.
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <utility>

#include "game/catalogue/item_catalogue.h"
#include "game/events/world_clock.h"
#include "game/vehicles/ai_driver.h"
#include "game/vehicles/ai_strategy.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/player_start.h"
#include "game/vehicles/police.h"
#include "game/world/cells.h"
#include "game/world/course.h"
#include "game/world/course_host.h"
#include "game/world/terrain.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

constexpr int kStepsPerSecond = 20, kQuarterHour = 15 * 60 * kStepsPerSecond;

struct Server : IVehicleServer {
    void PostEvent(ServerEvent const& event) override { events.push_back(event); }
    IDriver* FindPlayer(int) override { return nullptr; }
    bool PickRandomTarget(Tile& target) override {
        auto const tile = Course().PickRandomRoadTile();
        target = tile.value_or(target);
        return tile.has_value();
    }
    bool PickAITarget(Tile& target) override { return PickRandomTarget(target); }
    void ReportScenarioEvent(std::span<int const> event) override { reports.push_back(event[0]); }

    std::vector<ServerEvent> events;
    std::vector<int> reports;
};

struct Weapons : IVehicleWeaponHost {
    void FireComputerWeapon(ComputerShot const& shot) override { shots.push_back(shot); }
    void DemolishBuildingAt(Tile tile) override { demolished.push_back(tile); }
    int CountWeaponObjects(Tile tile) const override { return tile == mined; }

    std::vector<ComputerShot> shots;
    std::vector<Tile> demolished;
    Tile mined{-1, -1};
};

struct Dashboard : IVehicleDashboard {
    void AddMessage(int, std::string const& text) override { messages.push_back(text); }
    std::vector<std::string> messages;
};

struct RaceTrack : CourseHost {
    std::vector<Tile> Checkpoints() const override { return {{10, 10}, {40, 10}, {40, 40}, {10, 30}}; }
    int LapCount() const override { return 2; }
};

class ComputerDriversTest : public testing::Test {
protected:
    ComputerDriversTest() {
        before_ = Above();
        Above().server = &server;
        Above().weapons = &weapons;
        Above().dashboard = &dashboard;
        SetCourseHost(&track_);
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        GameRandom().Seed(7);
        SetCity(*SampleCity());
        BuildTerrain();
        BuildCellGrid();
        Course().Build();
        ResetPoliceChase();
        Drive(16 * kStepsPerSecond);  // the police have forgotten the last test
    }
    ~ComputerDriversTest() override {
        DestroyComputerCars();
        while (!PlayerDriverFactory().Live().empty())
            DestroyVehicle(PlayerDriverFactory().Live().front()->GetVehicle());
        Course().RemoveAllPickups();
        SetCourseHost(nullptr);
        Above() = before_;
    }

    CAIDriver& Put(StrategyType type, Tile tile, int skill = 1) {
        IVehicle& car = *CreateNewCar(CarFactory(), ComputerDriverFactory());
        auto& driver = static_cast<CAIDriver&>(*car.GetDriver());
        driver.SetStrategy(type);
        driver.SetTargetTile(tile);
        driver.SetSkillLevel(skill);
        driver.SetStrategySpeeds(40, 70);
        driver.SetRespawns(true);
        PlaceVehicleOnTile(car, tile);
        return driver;
    }
    IVehicle& PutPlayer(Tile tile) {
        IVehicle& car = *CreateNewCar(CarFactory(), PlayerDriverFactory());
        PlaceVehicleOnTile(car, tile);
        return car;
    }
    // Every computer driver drives; the player's car stays as the test leaves it.
    template <typename Watch>
    void Drive(int steps, Watch watch) {
        for (int step = 0; step < steps; ++step) {
            StepWorldClock();
            for (ServerEvent const& event : std::exchange(server.events, {}))
                if (event.kind == EventKind::kVehicleHit && static_cast<int>(event.data[2]) > 0)
                    if (IDriver* const victim = FindDriver(static_cast<int>(event.data[0])))
                        victim->GetVehicle()->ApplyNetworkHit(event);
            for (IDriver* const driver : VehicleRegistry()) {
                if (driver->Kind() != DriverKind::kComputer) continue;
                driver->Drive();
                if (driver->GetVehicle()->removeRequested) DestroyVehicle(driver->GetVehicle());
            }
            for (IDriver* const driver : VehicleRegistry()) driver->GetVehicle()->Collide();
            watch();
        }
    }
    void Drive(int steps) {
        Drive(steps, [] {});
    }

    TestModels models_;
    Server server;
    Weapons weapons;
    Dashboard dashboard;

private:
    RaceTrack track_;
    UpperFloors before_;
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
    speeder.SetChaseDelta(6);  // it stays around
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
    EXPECT_EQ(server.reports, std::vector{3});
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
