// The player's engine, as it is heard.
#include "game/vehicles/car/car_sounds.h"

#include "game/base/directories.h"
#include "tests/sound/sound_fixture.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

class CarSoundsTest : public ProvingGround {
protected:
    CarSoundsTest() {
        // The roots are set before the car is built, and the device plays into memory so that the
        // samples can be read back.
        SetDataRoots(folder / "player", folder / "shipped");
        platform::OpenSoundIntoMemory();
        Build();
    }
    ~CarSoundsTest() override {
        // Sounds end before the device closes. The folder with their files is a member and goes
        // only after that.
        StopEngineLoop();
        StopAllSounds();
        platform::CloseSoundDevice();
    }
    // Its running engine is a steady tone, starting and stopping are silent.
    void PutCarThatSounds(int body) {
        // The wave has to exist, under the name that the body's table gives, before a car asks for
        // it.
        std::string const file = std::string("shipped/sound/engines/") + BodyTypes()[body].runningSound;
        folder.Make(file.c_str(), WaveBytes(Steady(4410, 10000)));
        PutCar({10, kRoadRow}, 900, body);
        car->SetBodyType(body);
    }
    // Goes on by a step of the world.
    int Heard() {
        Drive(1);
        car->UpdateEngine();
        // One step's worth for two channels. The last sample is taken because a start or stop
        // within the step has had its effect by then, and on a steady tone one sample tells
        // enough.
        std::vector<std::int16_t> samples(2 * 2205);
        platform::RenderSound(samples);
        return samples.back();
    }

    TemporaryFolder folder;
};

TEST_F(CarSoundsTest, TheEngineOfEveryBodyIsHeard) {
    for (int body = 0; body < static_cast<int>(BodyTypes().size()); ++body) {
        PutCarThatSounds(body);
        EXPECT_GT(Heard(), 4000) << body;
        car->SetEngineRunning(false);
        EXPECT_NEAR(Heard(), 0, 2) << body;
    }
}

TEST_F(CarSoundsTest, AnEmptyTankSilencesTheEngineForGood) {
    PutCarThatSounds(1);
    car->fuel = 1;
    car->nextFuelMark = -100;  // the next tenth of a gallon is due
    driver.throttle = 100;
    // The bound keeps a car that never runs dry from looping for ever, and the assertion below
    // then reports it.
    for (int step = 0; step < 100 && car->fuel > 0; ++step) Heard();
    ASSERT_EQ(car->fuel, 0);
    for (int step = 0; step < 10; ++step) EXPECT_NEAR(Heard(), 0, 2);
    car->fuel = 50;
    EXPECT_GT(Heard(), 4000);
}

TEST_F(CarSoundsTest, NoLoopOutlivesItsCause) {
    using Deed = void (*)(CCar&);
    // Without captures these lambdas turn into plain function pointers, so the table can hold
    // them.
    Deed const lastFuel = [](CCar& car) { car.fuel = 1; };
    Deed const wreck = [](CCar& car) {
        car.life = Life::kDying;
        car.GetDriver()->OnVehicleDestroyed();
    };
    struct {
        char const* what;
        int sound;
        Deed begin, end;
    } const cases[] = {
        {"fuel is found", CarSound::kFuelLow, lastFuel, [](CCar& car) { car.fuel = 50; }},
        {"a garage is reached", CarSound::kFuelLow, lastFuel, [](CCar& car) { car.SetEngineRunning(false); }},
        {"the driver gives up", CarSound::kFuelLow, lastFuel, [](CCar& car) { car.Respawn(); }},
        {"wrecked without fuel", CarSound::kFuelLow, lastFuel, wreck},
        {"wrecked in flight", CarSound::kAirfoil, [](CCar& car) { car.airfoil.Activate(); }, wreck},
    };
    for (auto const& c : cases) {
        // The file is set before the cause of the loop begins. The loop then has ten steps to
        // start, but only one to end.
        SetSoundFile(c.sound, folder.Make("loop.wav", WaveBytes(Steady(4410, 100))));
        PutCarThatSounds(1);
        car->InstallModById(Catalogue().FindItemIdByName("airfoil"));
        c.begin(*car);
        for (int step = 0; step < 10; ++step) Heard();
        EXPECT_TRUE(IsSoundPlaying(c.sound)) << c.what;
        c.end(*car);
        Heard();
        EXPECT_FALSE(IsSoundPlaying(c.sound)) << c.what;
    }
}

}  // namespace
}  // namespace tarmavox
