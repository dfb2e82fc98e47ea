/*
 * Sends console lines to the vehicle command and reads the result from the player's car and from
 * the global rules.
 */
#include "game/vehicles/vehicle_command.h"

#include "game/base/debug.h"
#include "game/vehicles/drivers/player_driver.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

TEST_F(ProvingGround, TheConsoleDamagesTheCarOfTheMoment) {
    RegisterVehicleCommand();
    DebugWindow::RunCommand("vehicle damage engine 5");  // without a car nothing happens
    Build();
    PutCar({40, kRoadRow}, 0);
    CPlayerDriver player;
    player.SetVehicle(car.get());
    // PutCar has given the car to the fixture's TestDriver; here it gets a CPlayerDriver instead.
    car->SetDriver(&player);
    struct {
        char const* line;
        int engine, frame, zone3;
    } const cases[] = {
        {"vehicle damage engine 5", 5, 0, 0},
        {"vehicle damage frame 3 20", 5, 10, 10},
        {"vehicle damage frame 9 20", 5, 10, 10},
        {"vehicle damage frame 6", 5, 16, 11},
        {"vehicle damage engine -9", 5, 16, 11},
        {"vehicle damage", 5, 16, 11},
        {"vehicle stuff", 5, 16, 11},
    };
    // The cases build on each other, as nothing is mended between them: frame damage 10 and then 6
    // more makes 16, of which zone 3 takes 1. Bad zones, negative amounts and unfinished lines
    // change nothing.
    for (auto const& c : cases) {
        DebugWindow::RunCommand(c.line);
        EXPECT_EQ(car->engine.GetDamage(), c.engine) << c.line;
        EXPECT_EQ(car->frame.GetDamage(), c.frame) << c.line;
        EXPECT_EQ(car->frame.ZoneDamage(3), c.zone3) << c.line;
    }
    car->SetMaxDamage(100);
    DebugWindow::RunCommand("vehicle damage 7");
    EXPECT_EQ(car->GetDamage(), 7);

    DebugWindow::RunCommand("vehicle gravity 33");
    DebugWindow::RunCommand("vehicle damage off");
    // The console's 33 arrives as half, 16.5.
    EXPECT_EQ(Rules().gravity, 16.5_fx);
    EXPECT_FALSE(Rules().playerDamage);
    // The rules are global and would otherwise reach later tests.
    ResetDriveSwitches();
    EXPECT_EQ(Rules().gravity, 16_fx);
    EXPECT_TRUE(Rules().playerDamage);
}

}  // namespace
}  // namespace tarmavox
