// The computer drivers, let loose in a city for a quarter of an hour.
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <utility>

#include "game/sound/sound_effects.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "tests/sound/sound_fixture.h"
#include "tests/vehicles/traffic_school.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// The cars leave before the city's models do.
class ComputerDriversTest : public testing::Test, private TestModels, protected TrafficSchool {
protected:
    ComputerDriversTest() {
        // The checkpoints are set before Enter, as in the test that lays its own streets, so that
        // the city is entered with its course known.
        track.checkpoints = {{10, 10}, {40, 10}, {40, 40}, {10, 30}};
        Enter(*SampleCity(kLowHill));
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
            // Counts the steps spent without leaving a tile; the longest run has to stay under 30
            // seconds. The hundred different tiles asked for below rule out a car that moves but
            // only circles.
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
    // Nine checkpoints are two full laps of four. They have to follow one another without a gap,
    // and after 3 comes 0.
    ASSERT_GT(passed.size(), 8u);
    for (std::size_t i = 1; i < passed.size(); ++i) ASSERT_EQ(passed[i], (passed[i - 1] + 1) % 4) << i;
}

TEST_F(ComputerDriversTest, ARacerWhoLandsOnAStreetThatLeadsNowhereFindsBackToTheCourse) {
    auto const city = FlatCity();
    LayRoad(*city, {40, 60}, {50, 60});
    // This street shares no tile with the first, whose end at x = 50 lies six tiles away.
    LayRoad(*city, {56, 58}, {56, 63});
    track.checkpoints = {{40, 60}, {50, 60}};
    Enter(*city);
    PutPlayer({50, 62});  // before his eyes nobody gives up and comes back elsewhere
    IVehicle& car = *Put(StrategyType::kRacer, {47, 60}).GetVehicle();
    Drive(kStepsPerSecond);
    PlaceVehicleOnTile(car, {56, 61});
    bool isBack = false;
    Drive(60 * kStepsPerSecond, [&] { isBack |= car.GetTile() == Tile{45, 60}; });
    EXPECT_TRUE(isBack) << car.GetTile().x << ", " << car.GetTile().y;
}

TEST_F(ComputerDriversTest, ARacerBehindHousesHopsOverThemOnce) {
    constexpr int kFlight = 30;  // steps; he bounces for less
    IVehicle& car = *Put(StrategyType::kRacer, {16, 10}).GetVehicle();
    Drive(1);
    PlaceVehicleOnTile(car, {16, 16});
    int inAir = 0, hops = 0;
    Drive(20 * kStepsPerSecond, [&] {
        inAir = car.airborne ? inAir + 1 : 0;
        // The count passes kFlight once in a flight, so a long one still adds a single hop and a
        // bounce that ends sooner adds none.
        hops += inAir == kFlight;
    });
    EXPECT_EQ(hops, 1);
}

TEST_F(ComputerDriversTest, ARogueBlowsABuildingUpAndIsGone) {
    // The home tile is the one to be demolished. The rogue has five minutes to get there, and when
    // it is done it must have left the list of live drivers.
    Put(StrategyType::kRogue, {40, 50}).SetHomeTile({21, 21});
    Drive(kQuarterHour / 3);
    EXPECT_TRUE(ComputerDriverFactory().Live().empty());
    EXPECT_EQ(server.reports, std::vector{4});
    EXPECT_NE(std::ranges::find(weapons.demolished, Tile{21, 21}), weapons.demolished.end());
}

TEST_F(ComputerDriversTest, AHunterFindsThePlayerAndShoots) {
    PutPlayer({60, 60});
    CAIDriver const& hunter = Put(StrategyType::kHunter, {10, 10});
    // The nearest approach is kept, since the hunter needn't be beside the player at the very end.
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
    // Nothing here reports a hit: the player is set down on the speeder's road, and the collision
    // has to come from the driving.
    PlaceVehicleOnTile(player, {20, 20});
    Drive(5 * 60 * kStepsPerSecond);
    EXPECT_FALSE(weapons.shots.empty());
}

TEST_F(ComputerDriversTest, ThePoliceChaseWhoSpeedsNearThemAndFineHim) {
    IVehicle& player = PutPlayer({30, 30});
    Put(StrategyType::kCop, {30, 33}).SetStrategySpeeds(60, 80);
    // The limit itself is still allowed: at 60 a whole second passes in silence, at 61 a single
    // step is enough.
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

TEST_F(ComputerDriversTest, APolicemanStaysOnTheGroundWhileHeWritesATicket) {
    for (int skill = 0; skill < 5; ++skill) {
        for (Tile const stop : {Tile{30, 30}, Tile{20, 24}, Tile{40, 16}}) {
            IVehicle& player = PutPlayer(stop);
            IVehicle const& police = *Put(StrategyType::kCop, stop + Tile{0, 3}, skill).GetVehicle();
            player.speed = 100;
            Drive(1);
            player.speed = 0;
            int flying = 0;
            // Driven step by step, so that flying is counted only until the ticket is written. The
            // loop ends with the step that brings the second message, and finding three by then
            // means that the fine adds two at once.
            for (int step = 0; step < 30 * kStepsPerSecond && dashboard.messages.size() < 2; ++step)
                Drive(1, [&] { flying += police.airborne; });
            EXPECT_EQ(dashboard.messages.size(), 3u) << "announced, and fined";
            EXPECT_EQ(flying, 0) << "skill " << skill << " at " << stop.x << ", " << stop.y;
            // Cars and messages are cleared, and the wait below keeps the peace after one stop
            // from reaching into the next.
            DestroyComputerCars();
            DestroyVehicle(&player);
            dashboard.messages.clear();
            Drive(16 * kStepsPerSecond);  // his peace is over
        }
    }
}

TEST_F(ComputerDriversTest, APoliceCarBeyondItsLeashIsAnnouncedOnce) {
    PutPlayer({30, 30}).speed = 100;
    CAIDriver& police = Put(StrategyType::kCop, {30, 33});
    // The target is 30 tiles away and the leash is 10, so the policeman is beyond it from the
    // start. If that made him drop the chase and take it up again, the message would be repeated
    // within the half second.
    police.SetTargetTile({30, 60});
    police.SetChaseDelta(10);
    Drive(kStepsPerSecond / 2);
    EXPECT_EQ(dashboard.messages, std::vector<std::string>{"Smokey Is On Your Tail!"});
}

TEST_F(ComputerDriversTest, APolicemanBeyondHisLeashComesOutOfAHouseBesideThePlayer) {
    IVehicle& player = PutPlayer({12, 10});
    CAIDriver& police = Put(StrategyType::kCop, {12, 10}, 2);
    police.SetTargetTile({12, 40});
    police.SetChaseDelta(10);
    IVehicle& car = *police.GetVehicle();
    // He is put inside the house next to the street, at his present height and with his target far
    // beyond the leash of 10.
    GroundPoint const house = TileCentre({12, 11});
    car.SetPosition({house.x, car.Position().y, house.z});
    // One fast step starts the chase. Then the player stands still, and getting out is up to the
    // policeman.
    player.speed = 100;
    Drive(1);
    player.speed = 0;
    bool isOut = false;
    Drive(30 * kStepsPerSecond, [&] { isOut |= IsOnRoad(car.GetTile()); });
    EXPECT_TRUE(isOut) << car.GetTile().x << ", " << car.GetTile().y;
}

TEST_F(ComputerDriversTest, TheSirenEndsWithTheLastPoliceCar) {
    constexpr int kSiren = 11;
    TemporaryFolder folder;
    platform::OpenSoundIntoMemory();
    SetSoundFile(kSiren, folder.Make("siren.wav", WaveBytes(Steady(4410, 100))));
    PutPlayer({30, 30}).speed = 100;
    IDriver* const police[] = {&Put(StrategyType::kCop, {30, 33}), &Put(StrategyType::kCop, {30, 27})};
    for (IDriver* const driver : police) {
        // The first pass hears the siren with both cars there, the second with only the one left
        // after the first was wrecked. Silence is due when that one is gone too.
        Drive(2);
        EXPECT_TRUE(IsSoundPlaying(kSiren));
        driver->GetVehicle()->life = Life::kDying;
        driver->OnVehicleDestroyed();
    }
    Drive(2);
    EXPECT_FALSE(IsSoundPlaying(kSiren));
    platform::CloseSoundDevice();
}

TEST_F(ComputerDriversTest, ARacerKeepsItsLaneForFiveSecondsHoweverLongItHasWaited) {
    CAIDriver& racer = Put(StrategyType::kRacer, {10, 10});
    IVehicle& car = *racer.GetVehicle();
    car.heading = 900;
    racer.SetMode(-1);
    // The clock runs on for nine seconds before the first Drive. If the five seconds were counted
    // from before this wait, they would be over at once.
    for (int step = 0; step < 9 * kStepsPerSecond; ++step) StepWorldClock();
    std::set<int> lanes;
    auto const noteLane = [&] {
        // The car heads along x, so z is the distance across the road. Lanes are 16 units wide and
        // lane 0 lies about the tile's centre: 10 units off gives 18, shifted to 1, and -10 gives
        // -2, shifted to -1.
        lanes.insert((car.Position().z - TileCentre({10, 10}).z + 8_fx).Floor() >> 4);
    };
    Drive(3 * kStepsPerSecond);
    Drive(2 * kStepsPerSecond, noteLane);
    EXPECT_EQ(lanes, std::set{1});
    Drive(20 * kStepsPerSecond, noteLane);
    EXPECT_GT(lanes.size(), 1u);
}

TEST_F(ComputerDriversTest, TheBetterADriverTheMoreHeDoesAboutAMine) {
    struct Junk : QuietCityLife {
        // A piece that doesn't bounce counts as spray, which tells it from other junk.
        void Throw(ThrownPiece const& piece) override { sprays |= piece.restitution == 0; }
        bool sprays = false;
    };
    struct {
        int skill;
        bool hops, shields, sprays;
    } const cases[] = {
        {0, false, false, false}, {1, true, false, false}, {2, true, true, false}, {3, true, true, true}};
    int const player = PutPlayer({60, 60}).GetDriver()->driverId;
    for (auto const& c : cases) {
        Junk junk;
        Above().cityLife = &junk;
        CAIDriver& driver = Put(StrategyType::kRacer, {10, 10}, c.skill);
        IVehicle const& car = *driver.GetVehicle();
        bool hops = false, shields = false;
        Drive(60 * kStepsPerSecond, [&] {
            // The mine is moved to the waypoint at every step, so the driver keeps finding one
            // ahead. The assertion further down leaves only this lambda, not the test.
            weapons.mined = driver.Waypoint();
            hops |= car.airborne;
            if (!car.GetModel()->IsShieldShown()) return;
            shields = true;
            ASSERT_FALSE(driver.CanBeHitBy(player));
        });
        EXPECT_EQ(hops, c.hops) << c.skill;
        EXPECT_EQ(shields, c.shields) << c.skill;
        EXPECT_EQ(junk.sprays, c.sprays) << c.skill;
        DestroyComputerCars();
    }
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
        // Without a respawn the driver is off the live list by now, and the case ends before car
        // is used again.
        if (!respawns) {
            EXPECT_TRUE(ComputerDriverFactory().Live().empty());
            continue;
        }
        EXPECT_FALSE(car.IsAlive());
        // Three steps and 19 seconds still leave a wreck; two seconds more take it past the
        // twentieth.
        Drive(19 * kStepsPerSecond);
        EXPECT_FALSE(car.IsAlive());
        Drive(2 * kStepsPerSecond);
        EXPECT_TRUE(car.IsAlive());
        EXPECT_EQ(car.engine.GetDamage(), 0);
        DestroyComputerCars();
    }
}

}  // namespace
}  // namespace tarmavox
