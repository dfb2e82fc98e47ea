#include "game/vehicles/drivers/driver_events.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

// The same car twice: as its player drives it, and as another player sees it.
class NetworkCarsTest : public ProvingGround {
protected:
    class Network : public TestServer {
    public:
        bool IsSinglePlayer() const override { return singlePlayer; }
        void QueueOutgoingEvent(ServerEvent const& event) override { sent.push_back(event); }
        std::vector<ServerEvent> sent;
        bool singlePlayer = false;
    } network;

    NetworkCarsTest() {
        Above().server = &network;
        Build();
        PutCar({40, kRoadRow}, 900);
        copy = std::make_unique<CCar>();
        copyDriver.kind = DriverKind::kNetwork;
        copyDriver.driverId = driver.driverId;
        copy->SetDriver(&copyDriver);
        copyDriver.SetVehicle(copy.get());
        network.drivers = {&copyDriver};
    }
    ~NetworkCarsTest() override { copy.reset(); }

    std::unique_ptr<CCar> copy;
    TestDriver copyDriver;
};

TEST_F(NetworkCarsTest, ACopyFollowsItsPlayersCar) {
    driver.throttle = 60;
    Drive(60);
    car->heading = -10;
    car->wheels[2].inAir = true;
    car->spinOutTimer = 3_fx;
    SendVehiclePosition(driver);
    ASSERT_EQ(network.sent.size(), 1u);
    EXPECT_EQ(car->heading, 3590);
    ReceiveVehiclePosition(network.sent[0]);
    EXPECT_EQ(copy->Position(), car->Position());
    EXPECT_EQ(copy->heading, 3590);
    EXPECT_EQ(copy->speed, car->speed);
    EXPECT_EQ(copy->state, car->state);
    EXPECT_EQ(copy->spinOutTimer, 1_fx);
    EXPECT_TRUE(copy->wheels[2].inAir);
    EXPECT_FALSE(copy->wheels[1].inAir);
}

TEST_F(NetworkCarsTest, AfterAContactThreePositionsAreIgnored) {
    copy->positionsToIgnore = 3;
    SendVehiclePosition(driver);
    for (int i = 0; i < 3; ++i) ReceiveVehiclePosition(network.sent[0]);
    EXPECT_NE(copy->Position(), car->Position());
    ReceiveVehiclePosition(network.sent[0]);
    EXPECT_EQ(copy->Position(), car->Position());
}

TEST_F(NetworkCarsTest, ANewLifeRepairsTheCopyAndPutsItWhereItsPlayerIs) {
    copy->engine.SetHitPointsClamped(50);
    copy->state = VehicleState::kDead;
    driver.lifeclock = 4;
    SendVehiclePosition(driver);
    ReceiveVehiclePosition(network.sent[0]);
    EXPECT_EQ(copyDriver.lifeclock, 4);
    EXPECT_EQ(copy->engine.GetHitPoints(), 0);
    EXPECT_EQ(copy->Position(), car->Position());
    EXPECT_TRUE(copy->IsAlive());
}

TEST_F(NetworkCarsTest, DriverStatesCarryTheControls) {
    driver.steering = -200;
    driver.throttle = 55.7;
    car->inReverse = true;
    SendDriverState(driver);
    ServerEvent event = network.events.back();
    ReceiveDriverState(event);
    EXPECT_EQ(copyDriver.steering, -200);
    EXPECT_EQ(copyDriver.throttle, 55);
    EXPECT_TRUE(copy->inReverse);
    ReceiveDriverState(event);
    EXPECT_TRUE(copy->inReverse) << "the gear changes once";

    event.data[5] = 0xFFFFFF;
    VehicleState const before = copy->state;
    ReceiveDriverState(event);
    EXPECT_EQ(copy->state, before) << "no such state";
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
    EXPECT_GT(car->frame.GetHitPoints(), 0);
    EXPECT_GT(other->frame.GetHitPoints(), 0);
    EXPECT_LT(car->knockback.x, other->knockback.x);
}

TEST_F(ContactTest, StandingOrDeadCarsDoNot) {
    Drive(1);
    otherDriver.Drive();
    car->Collide();
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
    car->speed = 40;
    other->state = VehicleState::kDead;
    car->Collide();
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
}

}  // namespace
}  // namespace tarmavox
