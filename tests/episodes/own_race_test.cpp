// What the course editor makes can be driven to its end.
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "tests/episodes/blind_game.h"
#include "tests/episodes/test_driver.h"
#include "trovane/course/race.h"

namespace tarmavox {
namespace {

using OwnRaceTest = BlindGame;

TEST_F(OwnRaceTest, ItStartsOnItsFirstCheckpointAndIsWonAfterItsLaps) {
    CScenario made, race;
    made.m_city = "mowerdale.pvx";
    made.m_checkpoints = {{50, 66}, {74, 69}, {60, 72}};
    trovane::RaceSettings{.title = "Cut & Thrust", .laps = 2, .racers = 1}.ApplyTo(made);
    // Goes through the file format and plays what was read back, so a setting lost on the way
    // shows up in the race.
    ASSERT_TRUE(race.Read(made.Write()));
    ASSERT_TRUE(Select(0, race));
    TestDriver driver(120);
    LeaveGarage();
    EXPECT_EQ(PlayerVehicle()->GetTile(), made.m_checkpoints[0]);

    int passes = 0;
    // Ten minutes at most, so a driver who gets stuck fails the test instead of hanging it.
    for (int step = 0; step < 10 * 60 * kStepsPerSecond && IsUndecided(); ++step) {
        Tile const before = PlayerVehicle()->GetTile();
        driver.TakeWheel();
        Step();
        // Counts entries to the last checkpoint's tile, not the steps spent on it, so two laps
        // give 2.
        passes += before != made.m_checkpoints[2] && PlayerVehicle()->GetTile() == made.m_checkpoints[2];
    }
    EXPECT_EQ(RunningScenario().GetRunState(), ScenarioRunState::kWon);
    EXPECT_EQ(passes, 2);
}

// The editor saves these too.
TEST_F(OwnRaceTest, ACourseThatCannotBeDrivenRunsOutOfTime) {
    // The first course has nowhere to go from its start, and the second asks for a tile in the far
    // corner.
    std::vector<Tile> const courses[] = {{{50, 66}}, {{50, 66}, {2, 2}}};
    for (auto const& course : courses) {
        CScenario made, race;
        made.m_city = "mowerdale.pvx";
        made.m_checkpoints = course;
        trovane::RaceSettings{.title = "Astray", .limitSeconds = 5, .laps = 2, .racers = 8}.ApplyTo(made);
        // Both are made anew for each course, and a race that can't be read is not started.
        ASSERT_TRUE(race.Read(made.Write()) && Select(0, race));
        LeaveGarage();
        // Nobody takes the wheel. The limit is 5 seconds, and the loop allows 60 for the loss to
        // come.
        for (int step = 0; step < 60 * kStepsPerSecond && IsUndecided(); ++step) Step();
        EXPECT_EQ(RunningScenario().GetRunState(), ScenarioRunState::kLost) << course.size();
        LeaveCity();
    }
}

}  // namespace
}  // namespace tarmavox
