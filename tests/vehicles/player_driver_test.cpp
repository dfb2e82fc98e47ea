/*
 * Drives a car with a player driver from a simulated keyboard. Press() and LetGo() put keys into
 * an input map, and Steps() lets the driver act on them, ending the map's step after each Drive();
 * Shift and Ctrl go to the separate Keyboard(). The fixture also takes the place of the career and
 * the dashboard, so cash and messages end up in its own fields. The tests cover throttle, brake
 * and wheel, what the server is told, the return after a wreck, and packages.
 */
#include "game/vehicles/drivers/player_driver.h"

#include "game/engine/camera.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/driver_events.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

class PlayerDriverTest : public ProvingGround, public QuietCareer, public QuietDashboard {
protected:
    PlayerDriverTest() {
        silentCareer_ = std::exchange(Above().career, this);
        silentDashboard_ = std::exchange(Above().dashboard, this);
        controls.SetBindings(DefaultDrivingBindings());
        SetPlayerControls(controls);
        Build();
        PutCar({20, kRoadRow}, 900);
        player = std::make_unique<CPlayerDriver>();
        player->driverId = 3;
        car->SetDriver(player.get());
        player->SetVehicle(car.get());
        server.drivers = {player.get()};
    }
    ~PlayerDriverTest() override {
        // The car goes first because it holds a pointer to player as its driver.
        car.reset();
        player.reset();
        // Static, so it outlives the fixture: controls is about to go, and the player controls
        // must not refer to it any longer.
        static InputMap const nobody;
        SetPlayerControls(nobody);
        Above().career = silentCareer_;
        Above().dashboard = silentDashboard_;
    }
    void Press(int key) { controls.KeyDown(key, keyboard); }
    void LetGo(int key) { controls.KeyUp(key, keyboard); }
    void Steps(int count) {
        for (int i = 0; i < count; ++i) {
            player->Drive();
            controls.EndStep();
        }
    }
    void AddCash(int amount) override { cash += amount; }
    void ShowMessageText(int, std::string const& text) override { messages.push_back(text); }

    InputMap controls;
    KeyState keyboard;
    std::unique_ptr<CPlayerDriver> player;
    int cash = 0;
    std::vector<std::string> messages;

private:
    IVehicleCareer* silentCareer_;
    IVehicleDashboard* silentDashboard_;
};

TEST_F(PlayerDriverTest, TheThrottleRisesWithThePedalAndFallsSlowlyWithoutIt) {
    Press(platform::kKeyUp);
    Steps(10);
    EXPECT_NEAR(player->throttle, 50, 0.01);
    // The pedal adds 5 a step, so 100 is reached after 20 steps and the rest checks that it stays
    // there.
    Steps(30);
    EXPECT_EQ(player->throttle, 100);
    LetGo(platform::kKeyUp);
    Steps(1);
    // Letting go drops the throttle to match the speed, with 160 matching 100: at a speed of 80 it
    // would be about 50. From there it falls by 0.25 a step, 5 in 20 steps.
    EXPECT_NEAR(player->throttle, car->speed * 100.0 / 160, 2) << "the car keeps the speed that it has";
    double const throttle = player->throttle;
    Steps(20);
    EXPECT_NEAR(player->throttle, throttle - 5, 0.01);
    Press(platform::kKeyDown);
    Steps(20);
    EXPECT_EQ(player->throttle, 0);
}

TEST_F(PlayerDriverTest, TheOthersLearnThatTheWheelWasLetGo) {
    auto const toldSteering = [this] {
        int steering = 0;
        // Events are walked from oldest to newest, so the last driver state wins; 0 means straight
        // or that none was sent.
        for (ServerEvent const& event : server.events)
            if (event.kind == EventKind::kDriverState) steering = DriverStateEvent::From(event)->steering;
        return steering;
    };
    Press(platform::kKeyUp);
    Steps(40);  // the throttle has nothing more to tell
    Press(platform::kKeyRight);
    Steps(5);
    EXPECT_NE(toldSteering(), 0);
    EXPECT_EQ(toldSteering(), player->steering);
    LetGo(platform::kKeyRight);
    Steps(10);
    EXPECT_EQ(toldSteering(), 0);
}

TEST_F(PlayerDriverTest, TheBrakeWorksAtOnceAfterTheAccelerator) {
    Press(platform::kKeyUp);
    Steps(25);
    int const speed = car->speed;
    LetGo(platform::kKeyUp);
    Press(platform::kKeyDown);
    Steps(6);
    EXPECT_LT(car->speed, speed - 5);
}

TEST_F(PlayerDriverTest, WithShiftTheBrakeBitesHarder) {
    // Counts the steps until the car stands, at most 100. Both keys are cleared at the end so that
    // the hard run starts without what the soft one pressed.
    auto const stepsToStand = [&](bool hard) {
        car->speed = 100;
        if (hard) Keyboard().Press(platform::kKeyShift);
        Press(platform::kKeyDown);
        int steps = 0;
        for (; car->speed > 0 && steps < 100; ++steps) Steps(1);
        LetGo(platform::kKeyDown);
        Keyboard().Reset();
        return steps;
    };
    Steps(5);
    int const soft = stepsToStand(false), hard = stepsToStand(true);
    EXPECT_LT(soft, 40);
    EXPECT_LT(hard, soft * 2 / 3);
}

TEST_F(PlayerDriverTest, TheWheelTurnsStepByStepAndSpringsBack) {
    Press(platform::kKeyLeft);
    // The wheel moves 50 a step: 4 steps give 200, and 20 more would give 1200 without the limit.
    Steps(4);
    EXPECT_EQ(player->steering, -200);
    Steps(20);
    EXPECT_EQ(player->steering, -550) << "the car's own limit";
    LetGo(platform::kKeyLeft);
    Press(platform::kKeyRight);
    Steps(1);
    // The opposite key starts from the middle, not from -550, so one step already gives 50.
    EXPECT_EQ(player->steering, 50);
    LetGo(platform::kKeyRight);
    Steps(1);
    EXPECT_EQ(player->steering, 0);
}

// With the wheel held toward them. Ctrl slides the car sideways and keeps turning its nose back.
TEST_F(PlayerDriverTest, WhoScrapesAlongHousesIsSeenToPointWhereHeDrives) {
    AddModel(Block(176, 32, 40));
    for (int x = 10; x < 70; ++x) City().BuildMap[x][kRoadRow - 1] = City().BuildMap[x][kRoadRow + 1] = 113;
    Build();
    for (bool const slides : {false, true}) {
        for (int const side : {-1, 1}) {
            SCOPED_TRACE(testing::Message() << (slides ? "slides to " : "steers to ") << side);
            int const wheel = side < 0 ? platform::kKeyLeft : platform::kKeyRight;
            // The car starts turned toward the houses on the chosen side, by 400 to slide or 100
            // to steer, away from the 900 that points along the road.
            car->heading = 900 + side * (slides ? 400 : 100);
            GroundPoint const centre = TileCentre({20, kRoadRow});
            car->SetPosition({centre.x, car->Position().y, centre.z});
            car->restart = true;
            car->speed = 40;
            player->throttle = 25;
            if (slides) Keyboard().Press(platform::kKeyControl);
            Press(platform::kKeyUp), Press(wheel);
            int turn = 0, farthest = 0, hardest = 0;
            for (int i = 0; i < 100; ++i) {
                int const before = car->SeenHeading();
                Steps(1);
                int const turnBefore = std::exchange(turn, ShortWay(car->SeenHeading() - before));
                if (i < 20) continue;  // the first touch
                farthest = std::max(farthest, std::abs(ShortWay(car->SeenHeading() - car->heading)));
                hardest = std::max(hardest, std::abs(turn - turnBefore));
            }
            LetGo(platform::kKeyUp), LetGo(wheel);
            Keyboard().Release(platform::kKeyControl);
            EXPECT_LE(farthest, 200);
            EXPECT_LE(hardest, 60);
        }
    }
}

TEST_F(PlayerDriverTest, ANewShotLeadsBackIntoPlayWhenTheWreckHasBeenSeen) {
    GameCamera().SetVehicle(car.get());
    Press(platform::kKeySpace);
    Steps(2);
    car->life = Life::kDying;
    Steps(20);
    // The key went down before the wreck, so holding it doesn't count. The second press comes 21
    // steps after the car began to die and is too early; the third, after 42 steps, brings the car
    // back.
    LetGo(platform::kKeySpace);
    Steps(1);
    Press(platform::kKeySpace);
    Steps(20);
    EXPECT_EQ(car->life, Life::kDead) << "neither the last shot nor a hasty one counts";
    Vector3 const wreck = car->Position();
    LetGo(platform::kKeySpace);
    Steps(1);
    Press(platform::kKeySpace);
    Steps(2);
    EXPECT_TRUE(car->IsAlive());
    EXPECT_EQ(car->engine.GetDamage(), 0);
    EXPECT_GT(FixedDistance(car->Position(), wreck), 1000_fx);
    EXPECT_LT(FixedDistance(GameCamera().GetPosition(), car->Position()), 100_fx) << "the camera is there";
}

TEST_F(PlayerDriverTest, OthersHearOnlyOfChanges) {
    Steps(3);
    server.events.clear();
    Steps(10);
    EXPECT_EQ(server.Count(EventKind::kDriverState), 0);
    SendPlayerStateSoon();
    // Two steps but one event: the request is used up once it is met.
    Steps(2);
    EXPECT_EQ(server.Count(EventKind::kDriverState), 1);
}

TEST_F(PlayerDriverTest, APackageIsPaidWhereItBelongs) {
    CoursePickup package;
    package.destination = {21, kRoadRow};
    package.value = 150;
    package.timeLimitMs = 20'000;
    package.texts[2] = "Delivered!";
    player->AddPackage(package);
    EXPECT_EQ(player->GetPackageCount(), 1);
    Steps(1);
    EXPECT_EQ(cash, 0);
    // The package belongs one tile ahead of the car, so the drive there is what earns the 150.
    Press(platform::kKeyUp);
    Steps(50);
    EXPECT_EQ(cash, 150);
    EXPECT_EQ(player->GetPackageCount(), 0);
    EXPECT_EQ(messages.back(), "Delivered!");
    EXPECT_EQ(server.Count(EventKind::kDeliveryReport), 1);
}

TEST_F(PlayerDriverTest, APackageTimesOutAfterItsLastWholeSecond) {
    CoursePickup package;
    package.destination = {100, 100};
    package.value = 150;
    package.timeLimitMs = 2'000;
    player->AddPackage(package);
    // The 2,000 ms have to run out around step 60, about 33 ms a step: the package is still there
    // after 59 steps and gone after 61. Its destination is far away, so no delivery ends it first.
    Steps(59);
    EXPECT_EQ(player->GetPackageCount(), 1);
    Steps(2);
    EXPECT_EQ(player->GetPackageCount(), 0);
    EXPECT_EQ(cash, 0);
}

TEST_F(PlayerDriverTest, ASmallerCarLosesWhatIsMostUrgent) {
    for (int const seconds : {30, 10, 20, 40}) {
        CoursePickup package;
        package.destination = {100, 100};
        package.timeLimitMs = seconds * 1000;
        player->AddPackage(package);
    }
    player->AddPackage({});
    EXPECT_EQ(player->GetPackageCount(), 4) << "the car is full";
    // With room for three, the next step drops the package with the 10 second limit, the shortest,
    // though it was the second one added.
    car->frame.carryCapacity = 3;
    Steps(1);
    ASSERT_EQ(player->GetPackageCount(), 3);
    for (CoursePickup const& package : player->Packages()) EXPECT_NE(package.timeLimitMs, 10'000u);
}

}  // namespace
}  // namespace tarmavox
