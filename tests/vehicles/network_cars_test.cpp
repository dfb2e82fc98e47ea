/*
 * Runs a car and a copy of it side by side and checks that the copy, driven by events, matches the
 * original. The original's driver sends a position or a driver state, the test server keeps the
 * event, and the fixture feeds the newest one to the receiving function. A received position takes
 * effect in the copy driver's next Drive(), so tests tell first and drive after. Further tests
 * check the limits and packing of the event records, and the damage when two cars touch.
 */
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/network_driver.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

// The same car twice: as its player drives it, and as another player sees it.
class NetworkCarsTest : public ProvingGround {
protected:
    class Network : public TestServer {
    public:
        bool IsSinglePlayerGame() const override { return singlePlayer; }
        // Positions are caught here in sent, while driver states end up in the events list of
        // TestServer; TellPosition() and TellState() each read the back of their own list, right
        // after sending.
        void QueueOutgoingEvent(ServerEvent const& event) override { sent.push_back(event); }
        std::vector<ServerEvent> sent;
        bool singlePlayer = false;
    } network;

    NetworkCarsTest() {
        Above().server = &network;
        Build();
        PutCar({40, kRoadRow}, 900);
        copy = std::make_unique<CCar>();
        copyDriver.driverId = driver.driverId;
        copy->SetDriver(&copyDriver);
        copyDriver.SetVehicle(copy.get());
        copyDriver.Start();
        // Both drivers have the same id, and listing the copy's driver alone makes an event with
        // that id reach the copy instead of the original.
        network.drivers = {&copyDriver};
    }
    // Members die in reverse order of declaration, so copyDriver would go before copy. Resetting
    // copy here releases the car while the driver it points to still exists.
    ~NetworkCarsTest() override { copy.reset(); }

    void TellPosition() {
        SendVehiclePosition(driver);
        ReceiveVehiclePosition(network.sent.back());
    }
    void TellState() {
        SendDriverState(driver);
        ReceiveDriverState(*DriverStateEvent::From(network.events.back()));
    }
    void FollowOneStep() {
        TellPosition();
        copyDriver.Drive();
    }
    double Distance() const { return FixedDistance(copy->Position(), car->Position()).ToDouble(); }

    std::unique_ptr<CCar> copy;
    CNetworkDriver copyDriver;
};

TEST_F(NetworkCarsTest, ACopyFollowsItsPlayersCarWithTheNextStep) {
    driver.throttle = 60;
    Drive(60);
    Vector3 const before = copy->Position();
    TellPosition();
    EXPECT_EQ(copy->Position(), before);
    EXPECT_EQ(copy->life, Life::kOutOfPlay);
    copyDriver.Drive();
    Drive(1);
    EXPECT_LT(Distance(), 0.5);
    EXPECT_EQ(copy->heading, car->heading);
    EXPECT_EQ(copy->surface, car->surface);
    EXPECT_EQ(copy->life, car->life);
}

TEST_F(NetworkCarsTest, ACopyLeansAsItsPlayersCarDoes) {
    AddModel(Block(176, 30, 14));
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    for (int heading = 0; heading < 3600; heading += 300) {
        for (int over = 27; over <= 36; over += 3) {
            GroundPoint const house = TileCentre({44, kRoadRow});
            car->SetPosition({house.x + Fixed::FromInt(over), 174_fx, house.z});
            car->heading = heading;
            car->pitch = car->roll = 0;
            for (int i = 0; i < 120; ++i) Drive(1), FollowOneStep();
            EXPECT_LT(Distance(), 0.1) << heading << ", " << over;
            EXPECT_EQ(copy->pitch, car->pitch) << heading << ", " << over;
            EXPECT_EQ(copy->roll, car->roll) << heading << ", " << over;
        }
    }
}

TEST_F(NetworkCarsTest, PositionsThatComeInPairsStillMoveItEvenly) {
    driver.throttle = 60;
    Drive(100);
    FollowOneStep();
    for (int pair = 0; pair < 10; ++pair) {
        Vector3 const start = car->Position();
        for (int i = 0; i < 2; ++i) Drive(1), TellPosition();
        // Half the way the car went in the two steps. If it went 6 units, stride is 3 and each
        // step of the copy must cover 2.7 to 3.3, so a jump of 6 followed by a standstill fails.
        double const stride = FixedDistance(start, car->Position()).ToDouble() / 2;
        for (int i = 0; i < 2; ++i) {
            Vector3 const before = copy->Position();
            copyDriver.Drive();
            EXPECT_NEAR(FixedDistance(before, copy->Position()).ToDouble(), stride, stride / 10);
        }
    }
}

TEST_F(NetworkCarsTest, OneSeesAWallTurnACopyLittleByLittle) {
    for (int x = 30; x < 80; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    for (int const mph : {40, 60, 80, 100}) {
        for (int angle = 310; angle < 600; angle += 70) {
            SCOPED_TRACE(testing::Message() << mph << " mph, " << angle);
            PutCar({40, kRoadRow}, 900);
            Drive(1);
            car->heading = 900 - angle;
            car->speed = mph;
            // The original isn't driven here while the copy catches up, so the heading set by hand
            // above doesn't count as a turn in hardest.
            for (int i = 0; i < 10; ++i) FollowOneStep();
            int hardest = 0;
            for (int i = 0; i < 60; ++i) {
                int const before = copy->SeenHeading();
                driver.throttle = mph;
                Drive(1);
                FollowOneStep();
                hardest = std::max(hardest, std::abs(ShortWay(copy->SeenHeading() - before)));
            }
            EXPECT_LE(hardest, 150);
            EXPECT_EQ(copy->SeenHeading(), car->heading);
        }
    }
}

TEST_F(NetworkCarsTest, ACopyThatKeepsTurningIsSeenToPointWhereItDrives) {
    for (int x = 30; x < 80; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    PutCar({40, kRoadRow}, 500);
    Drive(1);
    car->speed = 40;
    int turn = 0, farthest = 0, hardest = 0;
    for (int i = 0; i < 150; ++i) {
        int const before = copy->SeenHeading();
        driver.throttle = 25;
        driver.steering = car->heading != 500 ? 250 : 0;  // away from the wall
        TellState();
        Drive(1);
        FollowOneStep();
        // turn is how far the seen heading moved in this step, turnBefore in the one before.
        // Headings of 500, 510 and 540 give turns of 10 and 30, and hardest takes the difference,
        // 20. The exchange comes before the skip below, so step 20 has step 19 to compare with.
        int const turnBefore = std::exchange(turn, ShortWay(copy->SeenHeading() - before));
        if (i < 20) continue;  // the wall
        farthest = std::max(farthest, std::abs(ShortWay(copy->SeenHeading() - copy->heading)));
        hardest = std::max(hardest, std::abs(turn - turnBefore));
    }
    EXPECT_LE(farthest, 30);
    EXPECT_LE(hardest, 20);
}

TEST_F(NetworkCarsTest, AfterAContactThreePositionsAreIgnored) {
    Drive(1);
    FollowOneStep();
    car->SetPosition(car->Position() + Vector3{200_fx, Fixed(), Fixed()});
    copy->positionsToIgnore = 3;
    // Each position received uses up one of the three, so the copy stays more than 100 units
    // behind until the fourth arrives.
    for (int i = 0; i < 3; ++i) FollowOneStep();
    EXPECT_GT(Distance(), 100);
    FollowOneStep();
    EXPECT_LT(Distance(), 0.5);
}

TEST_F(NetworkCarsTest, ACopyFallsAndComesBackWhereItsPlayerDoesAndIsRepairedOnce) {
    Drive(1);
    FollowOneStep();
    copy->engine.SetDamage(50);
    copy->positionsToIgnore = 3;  // whoever pushes it must not keep it alive
    // In each round the driver state comes first and alone, and must leave the copy's life as it
    // was and the copy near its place. The position that follows applies both at once, although
    // positionsToIgnore is still set when the first one comes.
    for (Life const life : {Life::kDead, Life::kDriving}) {
        Vector3 const before = copy->Position();
        bool const wasAlive = copy->IsAlive();
        car->SetPosition(car->Position() + Vector3{100_fx, Fixed(), Fixed()});
        car->life = life;
        if (life == Life::kDriving) ++driver.lifeclock;
        TellState();
        copyDriver.Drive();
        EXPECT_EQ(copy->IsAlive(), wasAlive) << "its place isn't known yet";
        EXPECT_LT(FixedDistance(copy->Position(), before), 5_fx);
        FollowOneStep();
        EXPECT_EQ(copy->life, life);
        EXPECT_LT(Distance(), 0.5);
    }
    EXPECT_EQ(copy->engine.GetDamage(), 0);
    copy->engine.SetDamage(7);
    // The lifeclock hasn't risen since the repair, so another position from the same life must
    // leave the new damage alone.
    FollowOneStep();
    EXPECT_EQ(copy->engine.GetDamage(), 7);
}

TEST_F(NetworkCarsTest, ACopyHasItsPlayersShieldsAndBody) {
    car->shields.Imitate(true);
    copyDriver.Follow(BodyReport{driver.driverId, 422});
    // No driver state is sent in this test, so the shields have to travel with the position: the
    // copy takes no damage from the hit until a later position says they are off.
    FollowOneStep();
    EXPECT_EQ(copy->weight, 6000);
    DamageRecord hit{.amount = 1000, .victim = driver.driverId, .impact = {}, .push = {}};
    copy->TakeDamage(hit);
    EXPECT_EQ(copy->GetDamagePercent(), 0);
    car->shields.Imitate(false);
    FollowOneStep();
    copy->TakeDamage(hit);
    EXPECT_GT(copy->GetDamagePercent(), 0);
}

TEST_F(NetworkCarsTest, DriverStatesCarryTheControls) {
    driver.steering = -200;
    driver.throttle = 55.7;
    car->inReverse = true;
    TellState();
    EXPECT_EQ(copyDriver.steering, -200);
    // The fraction is cut, not rounded: 55.7 arrives as 55.
    EXPECT_EQ(copyDriver.throttle, 55);
    EXPECT_TRUE(copy->inReverse);
    TellState();
    EXPECT_TRUE(copy->inReverse) << "the gear changes once";
}

// Steering and speed beyond their limits are cut to the limit, while a place too far out makes
// From() return nothing, so the whole event is dropped.
TEST_F(NetworkCarsTest, WhatNoCarCanDoIsCutOrDropped) {
    EXPECT_EQ(DriverStateEvent::From(DriverStateEvent{.steering = -99'999}.ToEvent())->steering,
              -kLargestSteering);
    EXPECT_EQ(VehiclePositionEvent::From(VehiclePositionEvent{.speed = 30'000}.ToEvent())->speed,
              kFastestMph);
    EXPECT_FALSE(
        VehiclePositionEvent::From(VehiclePositionEvent{.position = {20'000_fx, 0_fx, 0_fx}}.ToEvent()));
}

TEST_F(NetworkCarsTest, WhatACarStandsOnAndItsLifeAreOneNumberInTheRecords) {
    // With Life::kDriving the number follows the surface, as 0 and 14 do; 15, 18 and 19 stand for
    // other lives, and reading them gives the garage as surface.
    struct {
        std::uint32_t number;
        VehicleState state;
    } const cases[] = {{0, {Surface::kRoad, Life::kDriving}},
                       {14, {Surface::kPowerLine, Life::kDriving}},
                       {15, {Surface::kGarage, Life::kDying}},
                       {18, {Surface::kGarage, Life::kOutOfPlay}},
                       {19, {Surface::kGarage, Life::kLeavingGarage}}};
    for (auto const& c : cases) {
        ServerEvent const controls = DriverStateEvent{.state = c.state}.ToEvent();
        ServerEvent const place = VehiclePositionEvent{.state = c.state}.ToEvent();
        EXPECT_EQ(controls.data[5], c.number);
        // A position event shares one field between two values and keeps the number in the upper
        // 16 bits, so 18 adds 18 * 65,536 = 1,179,648 to data[1].
        EXPECT_EQ(place.data[1] >> 16, c.number);
        for (VehicleState const& read :
             {DriverStateEvent::From(controls)->state, VehiclePositionEvent::From(place)->state}) {
            EXPECT_EQ(read.surface, c.state.surface) << c.number;
            EXPECT_EQ(read.life, c.state.life) << c.number;
        }
    }
    EXPECT_EQ(VehicleState{.surface = Surface::kGarage}.Number(), 4) << "to others it is any yard";
    EXPECT_EQ(VehicleState::From(20)->surface, Surface::kYard);
    // The valid numbers have a gap: 13 is refused although 14 is good.
    for (std::uint32_t const number : {13u, 21u, 0xFFFFu}) EXPECT_FALSE(VehicleState::From(number));
}

TEST_F(NetworkCarsTest, AloneNothingIsSent) {
    network.singlePlayer = true;
    SendVehiclePosition(driver);
    EXPECT_TRUE(network.sent.empty());
}

class ContactTest : public ProvingGround {
protected:
    ContactTest() {
        Build();
        PutCar({40, kRoadRow}, 900);
        other = std::make_unique<CCar>();
        otherDriver.driverId = 0;
        other->SetDriver(&otherDriver);
        otherDriver.SetVehicle(other.get());
        other->EquipStockParts(1);
        other->SetPosition(car->Position() + Vector3{10_fx, Fixed(), Fixed()});
        server.drivers.push_back(&otherDriver);
    }
    ~ContactTest() override { other.reset(); }

    std::unique_ptr<CCar> other;
    TestDriver otherDriver;
};

TEST_F(ContactTest, CarsThatMeetHurtAndPushEachOther) {
    Drive(1);
    otherDriver.Drive();
    car->speed = 40;
    car->Collide();
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 2);
    EXPECT_GT(car->frame.GetDamage(), 0);
    EXPECT_GT(other->frame.GetDamage(), 0);
    EXPECT_LT(car->knockback.x, other->knockback.x);
}

TEST_F(ContactTest, StandingOrDeadCarsDoNot) {
    Drive(1);
    otherDriver.Drive();
    // Neither car has any speed here, so touching does nothing; below, car is moving but the other
    // one is dead, which rules out a hit just as well.
    car->Collide();
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
    car->speed = 40;
    other->life = Life::kDead;
    car->Collide();
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
}

}  // namespace
}  // namespace tarmavox
