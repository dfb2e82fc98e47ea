/*
 * Runs the real game server on a small sample city and checks levels, damage, console commands,
 * kills, the countdown and deliveries. The fixture builds the world and puts the player's car on
 * it; a test then restarts play at a level, causes something and calls Step to let it take effect.
 * Server, course and player are shared by all tests, so the destructor has to clear what a test
 * has left behind.
 */
#include "game/net/game_server.h"

#include <gtest/gtest.h>

#include "game/app/program_commands.h"
#include "game/app/wiring.h"
#include "game/base/debug.h"
#include "game/career/player.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/world/cells.h"
#include "game/world/course/course.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

constexpr int kStepsPerSecond = 20;

// Messages pile up in order, while only the latest big character is kept; 0 means that none is on
// show.
struct Dashboard : QuietDashboard {
    void ShowMessageText(int, std::string const& text) override { messages.push_back(text); }
    void ShowBigCharacter(char character) override { shown = character; }

    std::vector<std::string> messages;
    char shown = 0;
};

// A whole game without a picture: the player's car on a road of the sample city.
class GameServerTest : public testing::Test {
protected:
    GameServerTest() {
        // The same seed each time makes the random choices repeat from run to run.
        GameRandom().Seed(3);
        server.InitSession();
        WireGame(dashboard);
        SetCity(*SampleCity());
        BuildTerrain();
        BuildCellGrid();
        Course().Build();
        Player().CreateCareer("Kim", GameKind::kSundayDrive);
        PlacePlayerAtStart();
    }
    // This body runs while dashboard and models still exist, so the game can be taken down before
    // they go.
    ~GameServerTest() override {
        server.ResetGameState();
        DestroyVehicle(PlayerVehicle());
        server.HandleMessages();
        Course().RemoveAllPickups();
        Above() = QuietFloors();
    }

    // Messages are handled before the server updates, so whatever a test posts between two steps
    // has arrived when the next one returns.
    void Step(int steps = 1) {
        for (int i = 0; i < steps; ++i) {
            server.HandleMessages();
            Course().UpdatePickups();
            server.Update();
        }
    }
    // Counts the living computer drivers, not the vehicles, so the player's car is left out.
    static int CountComputerCars() { return static_cast<int>(ComputerDriverFactory().Live().size()); }

    CGameServer& server = GameServer();
    TestModels models;
    Dashboard dashboard;
};

TEST_F(GameServerTest, EachLevelHasItsOpponentsPackagesAndMoney) {
    struct {
        PlayLevel level;
        int opponents, packages, money;
    } const cases[] = {{PlayLevel::kBadHairDay, 10, 6, 45'000},
                       {PlayLevel::kCommutersRevenge, 11, 2, 30'000},
                       {PlayLevel::kCrushHour, 15, 1, 10'000},
                       {PlayLevel::kSundayDriver, 0, 0, 100'000}};
    // The levels follow one another on the same server, so the counts also show that a restart
    // clears the rivals before: 15 of them are followed by none.
    for (auto const& c : cases) {
        server.RestartPlay(c.level);
        EXPECT_EQ(CountComputerCars(), c.opponents);
        EXPECT_EQ(server.GetPackageDensity(), c.packages);
        EXPECT_EQ(Player().GetCash(), c.money);
        // Five seconds of play, so that the next restart meets a game in motion.
        Step(5 * kStepsPerSecond);
    }
    EXPECT_EQ(PlayerVehicle()->name, "Kim3");
}

TEST_F(GameServerTest, AHitOnACarArrivesWithTheNextStep) {
    server.RestartPlay(PlayLevel::kSundayDriver);
    IVehicle& car = *PlayerVehicle();
    car.ReportDamage({DamageClass::kPlain, 5, DamageCause::kNone, kOwnDriver, kNoDriver, {}, {}});
    // Still 0, because ReportDamage only queues the hit; the car takes it when the messages are
    // handled.
    EXPECT_EQ(car.frame.GetDamage(), 0);
    Step();
    EXPECT_EQ(car.frame.GetDamage(), 5);
}

// Numbers 1 to 6 change the car, while 0 and 7 are refused. The refused ones come first, while the
// car still bears the name from the start.
TEST_F(GameServerTest, TheConsoleChangesTheCarByItsNumber) {
    server.RestartPlay(PlayLevel::kSundayDriver);
    RegisterProgramCommands();
    struct {
        char const *line, *name;
    } const cases[] = {{"tarmavox car 0", "Kim3"},
                       {"tarmavox car 7", "Kim3"},
                       {"tarmavox car 1", "Vehicle #1"},
                       {"tarmavox car 6", "Vehicle #6"}};
    for (auto const& c : cases) {
        DebugWindow::RunCommand(c.line);
        Step();
        EXPECT_EQ(PlayerVehicle()->name, c.name) << c.line;
    }
}

// The expected kills are a running total, so the order of the cases matters. The first kill makes
// it 1, the next three leave it there, and giving up takes one away, back to 0.
TEST_F(GameServerTest, ThePlayersKillsAreCounted) {
    server.RestartPlay(PlayLevel::kCrushHour);
    CPlayerDriver& player = *PlayerDriver();
    IDriver const& rival = *ComputerDriverFactory().Live().front();
    struct {
        char const* what;
        KillKind kind;
        int victim, killer, kills;
    } const cases[] = {
        {"a rival", KillKind::kByOther, rival.driverId, player.driverId, 1},
        {"a rival by another", KillKind::kByOther, rival.driverId, rival.driverId + 1, 1},
        {"the player by a rival", KillKind::kByOther, player.driverId, rival.driverId, 1},
        {"a crash", KillKind::kOwnHit, player.driverId, 0, 1},
        {"given up", KillKind::kSelfDestruction, player.driverId, 0, 0},
    };
    for (auto const& c : cases) {
        PostKillEvent(c.kind, c.victim, c.killer);
        Step();
        EXPECT_EQ(player.GetAuxValue(), c.kills) << c.what;
    }
}

TEST_F(GameServerTest, NobodySteersWhileTheStartIsCountedDown) {
    server.RestartPlay(PlayLevel::kBadHairDay);
    server.SetStartCountdown(2);
    std::string digits;
    for (Step(); !server.IsScenarioTimeUp(); Step()) {
        // A character stays up for several steps, so it is added only when it differs from the
        // last one: 3, 3, 2, 2, 1 becomes 321.
        if (dashboard.shown && (digits.empty() || digits.back() != dashboard.shown))
            digits += dashboard.shown;
        for (auto const& driver : ComputerDriverFactory().Live()) ASSERT_EQ(driver->GetVehicle()->speed, 0);
    }
    // A countdown set to 2 shows three digits, from 3 down to 1.
    EXPECT_EQ(digits, "321");
    // One more step takes the digit away.
    Step();
    EXPECT_EQ(dashboard.shown, 0);
    EXPECT_EQ(dashboard.messages, std::vector<std::string>{"go"});
    Step(kStepsPerSecond);
    EXPECT_GT(ComputerDriverFactory().Live().front()->GetVehicle()->speed, 0);
}

TEST_F(GameServerTest, APackageIsPickedUpAndPaidForWhereItBelongs) {
    // This level has no rivals and no packages of its own, so only the one added below can be
    // picked up, and the cash starts at 100'000.
    server.RestartPlay(PlayLevel::kSundayDriver);
    IVehicle& car = *PlayerVehicle();
    Course().AddPickupAt(car.GetTile());
    Step(3);
    ASSERT_EQ(car.GetDriver()->GetPackageCount(), 1);
    EXPECT_FALSE(Course().HasPickupAt(car.GetTile()));
    // A copy, because the driver's list is empty after the delivery, when the value is still
    // needed.
    CoursePickup const package = PlayerDriver()->Packages().front();
    EXPECT_NE(package.destination, package.tile);
    EXPECT_EQ(package.timeLimitMs, DeliveryTimeMs(package));

    // The car leaves its old cell before it is moved, so that the cell doesn't go on listing it.
    car.UnlinkFromCell();
    PlaceVehicleOnTile(car, package.destination);
    Step(3);
    EXPECT_EQ(car.GetDriver()->GetPackageCount(), 0);
    EXPECT_EQ(Player().GetCash(), 100'000 + package.value);
}

// The distance is the straight line: 3 tiles across and 4 along make 5, and 5 times 3 seconds is
// 15'000 ms. Counted along the streets it would be 7 tiles and 21'000 ms.
TEST_F(GameServerTest, ABombMustBeGoneInThreeSecondsForEachTile) {
    CoursePickup package;
    package.tile = {10, 10};
    package.destination = {13, 14};
    EXPECT_EQ(DeliveryTimeMs(package), 15'000u);
}

}  // namespace
}  // namespace tarmavox
