// The rules of scenarios, in the sample city: a grid of streets from 10 to 60.
#include <gtest/gtest.h>

#include <limits>

#include "game/app/modes/episodes.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/citylife/effects/debris.h"
#include "game/dashboard/writing/scenario_panel.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/vehicle.h"
#include "game/world/cells.h"
#include "game/world/course/course.h"
#include "game/world/land/terrain.h"
#include "tests/app/scenario_stage.h"
#include "tests/base/temporary_folder.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

using Event = ScenarioEvent;
using Lines = std::vector<std::string>;
using Report = ScenarioReport;
using enum ScenarioRunState;

// Indexes into the record's event groups. Add takes kGoal away to get the kind, so 1, 2 and 3
// become the kinds 0, 1 and 2.
constexpr int kGoal = 1, kFail = 2, kOther = 3;
// One numbering for two uses: the strategy type of a car group and the second argument of a kill
// event.
constexpr int kCop = 0, kHunter = 1, kRacer = 2, kSpeeder = 4, kBoss = 6;
constexpr int kMost = std::numeric_limits<int>::max();

// A test fills record, starts it, then sends reports or lets time pass, and reads the outcome from
// running, the panel and the stage. Server and player outlive the fixture, so the destructor has
// to clear them.
class ScenarioTest : public testing::Test {
protected:
    ScenarioTest() {
        SetDataRoots(folder / "player", folder / "shipped");
        GameRandom().Seed(3);
        server.InitSession();
        SetCity(*SampleCity());
        BuildTerrain();
        BuildCellGrid();
        Player().CreateCareer("Kim", GameKind::kCareer);
        record.m_name = "Test";
        record.m_city = "sample.pvx";
        record.m_startX = 15, record.m_startY = 10;
        record.m_completionAward = 1000;
    }
    ~ScenarioTest() override {
        server.ResetGameState();
        DestroyVehicle(PlayerVehicle());
        server.HandleMessages();
        InitDebris();  // what lies in the city must leave before it does
        Player().Reset();
    }

    // It fires once, and says its name.
    Event& Add(int group, Event::Trigger trigger, std::vector<int> arguments, std::string name = "") {
        // The kind is overwritten at each call, so a group that needs another one, like
        // kOtherFail, must be written after its events are added.
        record.m_eventGroups[group].m_kind = static_cast<ScenarioEventGroup::Kind>(group - kGoal);
        return record.m_events.emplace_back(Event{group, trigger, 0, 0, arguments, 1, name, "", "", ""});
    }
    Event& AddPlace(int group, Tile tile, std::string name = "") {
        return Add(group, Event::kArea, {0, tile.x, tile.y}, name);
    }
    ScenarioAIGroup& AddCars(std::uint32_t count, std::uint32_t type, std::int16_t x = 50,
                             std::int16_t y = 50) {
        return record.m_aiGroups.emplace_back(
            ScenarioAIGroup{.m_count = count, .m_strategyType = type, .m_startX = x, .m_startY = y});
    }
    // The first checkpoint is also the fixture's start tile, so the first one left to reach is
    // number 1 at 25,10.
    void MakeRace(std::uint32_t laps) {
        record.m_laps = laps;
        record.m_checkpoints = {{15, 10}, {25, 10}, {30, 15}, {15, 20}};
    }

    void Start() {
        stage.messages.clear();
        // A failed ASSERT leaves only this helper, not the test that called it.
        ASSERT_TRUE(server.StartScenario(record));
    }
    // Counts steps of a twentieth of a second, not real time: Wait(0.05) is one step, Wait(2.9) is
    // 58.
    void Wait(double seconds) {
        for (int step = 0; step < seconds * 20; ++step) {
            server.HandleMessages();
            server.Update();
        }
    }
    void Tell(std::initializer_list<Report> reports) {
        for (Report const& report : reports) server.ReportScenarioEvent(report);
    }
    // Only reports the tiles; the player's car stays where it is.
    void Visit(std::initializer_list<Tile> tiles) {
        for (Tile const tile : tiles) Tell({Report::NewTile(tile)});
    }
    // Numbers follow the list of living drivers, so they shift when an earlier car is destroyed.
    static IVehicle& Car(std::size_t number) {
        return *ComputerDriverFactory().Live().at(number)->GetVehicle();
    }
    static std::size_t CarCount() { return ComputerDriverFactory().Live().size(); }
    static Lines PanelLines() {
        ScenarioPanel panel;
        panel.Collect();
        return panel.Lines();
    }

    TemporaryFolder folder;
    TestModels models;
    ScenarioStage stage{[](std::filesystem::path const& file) { return file.filename() == "sample.pvx"; }};
    CGameServer& server = GameServer();
    CRunningScenario const& running = RunningScenario();
    CScenario record;
};

// --- Start and end ---

TEST_F(ScenarioTest, WithoutItsCityNothingStarts) {
    // The stage looks at the file name alone and would accept the second and third of these, so
    // they must be refused by their path before it is asked.
    for (char const* const city :
         {"missing.pvx", "../cities/sample.pvx", "/sample.pvx", "c:sample.pvx", ""}) {
        record.m_city = city;
        EXPECT_FALSE(server.StartScenario(record)) << city;
        EXPECT_FALSE(server.IsScenarioRunning());
        EXPECT_FALSE(Player().Channel().IsEpisodeRunning());
    }
}

TEST_F(ScenarioTest, AChannelWithAnAmpersandInATitleCanBeFinished) {
    record.m_name = "Cut && Thrust";
    AddPlace(kGoal, {20, 10});
    ASSERT_TRUE(record.Save(GetSavePath(DirRoot, "scenarios/Doofus/only.scn")));
    (ScenarioRegistry() = {}).Build();
    Player().SelectChannel(1);
    Start();
    Visit({{20, 10}});
    EXPECT_EQ(ConcludeEpisode(), (Lines{"mix_zippywin.smk", "paperzippy.smk"}));
    ScenarioRegistry() = {};
}

// The three rounds see 0, 1 and 2 dead hunters, and two are wanted; the boss keeps the scenario
// going. The cop belongs to a fail group and so is no target.
TEST_F(ScenarioTest, OnlyThoseWhomTheGoalStillAsksForAreTargets) {
    Add(kGoal, Event::kKills, {2, kHunter});
    Add(kGoal, Event::kKills, {1, kBoss});
    Add(kFail, Event::kKills, {1, kCop});
    Start();
    for (bool const wanted : {true, true, false}) {
        EXPECT_EQ(running.IsKillTarget(kHunter), wanted);
        EXPECT_FALSE(running.IsKillTarget(kCop));
        Tell({{Report::kKill, kHunter, 0}});
    }
}

// The package of group 7 waits for that group, which leaves two pickups. The one at 15,10 lies
// under the player's car and is picked up during the Wait.
TEST_F(ScenarioTest, WhatTheStartHasPlacedOutlastsTheGarageButNotTheEpisode) {
    AddCars(2, kHunter);
    record.m_packages = {
        {0, 50, 15, 10, 40, 40, -1, {}}, {0, 50, 20, 20, 40, 40, -1, {}}, {0, 50, 30, 30, 40, 40, 7, {}}};
    Start();
    server.SetupSession();
    EXPECT_EQ(PlayerVehicle()->GetTile(), (Tile{15, 10}));
    EXPECT_EQ(CarCount(), 2u);
    EXPECT_EQ(Course().Pickups().size(), 2u);
    Wait(1);
    EXPECT_EQ(PlayerDriver()->GetPackageCount(), 1);

    server.ResetGameState();
    EXPECT_EQ(CarCount(), 0u);
    EXPECT_EQ(PlayerDriver()->GetPackageCount(), 0);
    EXPECT_TRUE(Course().Pickups().empty());
}

// Fifty updates make 2.5 seconds: enough for three parcels at an interval of 1, for a single one
// at 3600. A countdown kept from the first start would leave one the second time too.
TEST_F(ScenarioTest, StreetParcelsDontWaitForTheLastScenariosInterval) {
    record.m_packagePercent = 2;
    for (std::uint32_t const seconds : {3600, 1}) {
        record.m_packageInterval = seconds;
        Start();
        for (int step = 0; step < 50; ++step) Course().UpdatePickups();
        EXPECT_EQ(Course().Pickups().size(), seconds == 1 ? 3u : 1u);
    }
}

// The clock stands at 2.9 after 58 steps and at 3.1 after 62, beyond the limit of 3. At 7.8 the
// five seconds are not over yet; the long last Wait shows that the box comes only once.
TEST_F(ScenarioTest, TheClockLosesAndTheBoxComesFiveSecondsLater) {
    record.m_timeLimit = 3;
    Start();
    Wait(2.9);
    EXPECT_EQ(running.GetRunState(), kRunning);
    Wait(0.2);
    EXPECT_EQ(running.GetRunState(), kLost);
    Wait(4.7);
    EXPECT_EQ(stage.boxes, Lines{});
    Wait(10);
    EXPECT_EQ(stage.boxes, Lines{"YOU LOST!"});
    EXPECT_EQ(stage.messages, Lines{"time is up"});
    ConcludeEpisode();
    EXPECT_EQ(Player().Channel().GetEpisodeInfo("Test"), EpisodeResult::kLost);
}

// The drop-off event has no count and can't fire, yet its group's text and sound go with the loss
// by the clock. In the race that clock waits about nine seconds for the countdown, so 12 seconds
// cover both that and the limit of 1.
TEST_F(ScenarioTest, WhoLosesByTheClockHearsTheLastWordToo) {
    constexpr int kOtherFail = 4;
    record.m_timeLimit = 1;
    Add(kFail, Event::kKills, {1, kCop});
    record.m_eventGroups[kFail].m_message0 = "That was a policeman!";
    Add(kOtherFail, Event::kDropOffs, {}).m_sound = "../last word.wav";
    record.m_eventGroups[kOtherFail] = {ScenarioEventGroup::kFail, false, "Too late!", {}, {}};
    for (std::uint32_t const laps : {0, 1}) {
        MakeRace(laps);
        Start();
        Wait(12);
        EXPECT_EQ(stage.boxes.back(), "YOU LOST!\n\nToo late!");
        for (char const* const line :
             {"time is up", "Too late!", "Unable to load scenario sound file ../last word.wav"})
            EXPECT_EQ(stage.Count(line), 1) << line << ", laps: " << laps;
        EXPECT_EQ(stage.Count("That was a policeman!"), 0);
    }
}

// Both reports arrive together and only the first may decide. Six seconds cover the box's delay of
// five and also run past the limit of 2, which must not turn the win into a loss.
TEST_F(ScenarioTest, TheFirstDecisionStands) {
    record.m_timeLimit = 2;
    Add(kGoal, Event::kDropOffs, {1}, "Delivered!");
    Add(kFail, Event::kKills, {1, kCop}, "That was a policeman!");
    Add(kOther, Event::kCash, {0});  // fires inside the check that decides
    for (bool const wins : {false, true}) {
        Start();
        wins ? Tell({Report::DropOff(), Report::Kill(kCop)}) : Tell({Report::Kill(kCop), Report::DropOff()});
        Wait(6);
        EXPECT_EQ(running.GetRunState(), wins ? kWon : kLost);
        EXPECT_EQ(stage.Count("Delivered!"), wins);
        EXPECT_EQ(stage.Count("That was a policeman!"), !wins);
        ConcludeEpisode();
        EXPECT_EQ(Player().GetCash(), wins ? 1000 : 0);
    }
    EXPECT_EQ(stage.boxes, (Lines{"YOU LOST!", "YOU WON!"}));
}

// What is bought there would be lost if the game were closed before the way out.
TEST_F(ScenarioTest, ADecidedEpisodeOpensNoGarage) {
    Add(kGoal, Event::kDropOffs, {1});
    Start();
    EXPECT_TRUE(Above().career->MayEnterGarage());
    // The garage closes with the decision itself, before any box is shown, and opens again after
    // the episode is concluded and the game reset.
    Tell({Report::DropOff()});
    EXPECT_FALSE(Above().career->MayEnterGarage());
    ConcludeEpisode();
    server.ResetGameState();
    EXPECT_TRUE(Above().career->MayEnterGarage());
}

// A limit of 0 means none, so 0 plus 1 stays without one, while 9 minus 9 must lose and not turn
// into that 0. 2 plus 3 gives 5, still running after four seconds. The last limit is beyond the
// range of int and has to be cut to kMost, not wrap round.
TEST_F(ScenarioTest, BonusesMoveALimitButNeitherMakeNorRemoveOne) {
    struct {
        std::uint32_t limit;
        int bonus;
        ScenarioRunState afterFourSeconds;
    } const cases[] = {
        {2, 3, kRunning}, {0, 1, kRunning}, {9, -9, kLost}, {9, -kMost, kLost}, {~0u, kMost, kRunning}};
    Event& event = Add(kOther, Event::kDropOffs, {1});
    for (auto const& c : cases) {
        record.m_timeLimit = c.limit;
        event.m_timeBonus = c.bonus;
        Start();
        Tell({Report::DropOff()});
        Wait(4);
        EXPECT_EQ(running.GetRunState(), c.afterFourSeconds) << c.limit << " " << c.bonus;
        EXPECT_LE(running.GetTimeLimit(), kMost);
    }
}

// --- Events ---

TEST_F(ScenarioTest, ThePlacesOfAGoalCountInOrderAndAfterTheTasksBeforeThem) {
    // The corners come in reverse and span 19 to 22 by 9 to 12, which puts the marker at 20,10.
    // The first two visits to 30,30 count for nothing, because first the area and then the bosses
    // are still open.
    Add(kGoal, Event::kArea, {0, 22, 12, 19, 9}, "first");
    Add(kGoal, Event::kKills, {2, kBoss}, "bosses");
    AddPlace(kGoal, {30, 30}, "last");
    Start();
    Wait(0.1);
    EXPECT_EQ(stage.marker, (Tile{20, 10}));
    Visit({{30, 30}, {19, 12}, {30, 30}});
    Tell({Report::Kill(kBoss), Report::Kill(kHunter)});
    EXPECT_EQ(stage.messages, Lines{"first"});
    Tell({Report::Kill(kBoss)});
    Visit({{30, 30}});
    EXPECT_EQ(stage.messages, (Lines{"first", "bosses", "last"}));
    EXPECT_EQ(running.GetRunState(), kWon);
    Wait(0.1);
    EXPECT_EQ(stage.marker, std::nullopt);
}

// The zoo is told once over two tiles, and the dead hunter changes nothing while the zoo comes
// first. Reaching it moves the hunters up, with 2 minus 1 left; the cash is earned behind them and
// so gets no message.
TEST_F(ScenarioTest, TheFirstThingThatIsAskedIsToldWheneverItChanges) {
    AddPlace(kGoal, {20, 10}).m_label = "See the zoo";
    Add(kGoal, Event::kKills, {2, kHunter});
    Add(kGoal, Event::kCash, {100});
    Start();
    Visit({{15, 10}, {16, 10}});
    Tell({Report::Kill(kHunter)});
    Visit({{20, 10}});
    Tell({Report::Cash(100), Report::Kill(kHunter)});
    EXPECT_EQ(stage.messages, (Lines{"See the zoo", "Neutralize 1 Hunters"}));
    EXPECT_EQ(running.GetRunState(), kWon);
}

// A count of 0 sets no limit on firings. At 20,10 only a fires, so b has to wait for 21,10; 23,10
// leaves a, and going back to 22,10 fires it again. The last event means tile 5,5 alone, so 6,5
// misses it.
TEST_F(ScenarioTest, AnAreaFiresAgainOnlyAfterItWasLeftAndOnlyOneForEachTile) {
    Add(kOther, Event::kArea, {0, 20, 10, 22, 10}, "a").m_firingCount = 0;
    Add(kOther, Event::kArea, {0, 20, 10, 500, 500}, "b");
    Add(kOther, Event::kArea, {0, 5, 5, 9}, "four values are one tile");
    Start();
    Visit({{20, 10}, {21, 10}, {22, 10}, {23, 10}, {22, 10}, {6, 5}});
    EXPECT_EQ(stage.messages, (Lines{"a", "b", "a"}));
}

// Missing are the type of a kill, the second coordinate of an area and the counts; 8 is no valid
// type. A goal without its sum is left off the panel too, where only the line for earned cash
// remains.
TEST_F(ScenarioTest, AnEventThatLacksItsNumbersNeverFires) {
    Add(kOther, Event::kKills, {1}, "x");
    Add(kOther, Event::kKills, {1, 8}, "x");
    Add(kOther, Event::kArea, {0, 0}, "x");
    Add(kOther, Event::kDropOffs, {}, "x");
    Add(kGoal, Event::kCash, {}, "x");
    Start();
    Tell({Report::Kill(0), Report::Kill(8), Report::NewTile({0, 0}), Report::DropOff(), Report::Cash(5)});
    EXPECT_EQ(stage.messages, Lines{});
    EXPECT_EQ(PanelLines().size(), 1u);
}

// The total reaches 100 with the second report. A reward adds to it and may fire the event again;
// with a huge count and reward the chain ends after 256 firings, and the total stops at kMost
// instead of overflowing.
TEST_F(ScenarioTest, RewardsFireCashEventsButNotWithoutEnd) {
    struct {
        int count, reward, firings;
    } const cases[] = {{1, 0, 1}, {2, 0, 2}, {0, 10, 1}, {kMost, kMost, 256}};
    Event& event = Add(kOther, Event::kCash, {100}, "paid");
    for (auto const& c : cases) {
        event.m_firingCount = c.count;
        event.m_cashReward = c.reward;
        Start();
        Tell({Report::Cash(99), Report::Cash(1)});
        EXPECT_EQ(stage.Count("paid"), c.firings) << c.count;
    }
    EXPECT_EQ(running.GetCashTotal(), kMost);
}

TEST_F(ScenarioTest, AFineArmsAgainWhatMayFireSeveralTimesAndLeavesTheAccountAlone) {
    // The total runs 100, -150, 100. Falling below 100 arms the event with two firings for one
    // more, while the single one stays spent. This is the scenario's own tally, so the player's
    // cash is still 0.
    Add(kOther, Event::kCash, {100}, "once");
    Add(kOther, Event::kCash, {100}, "twice").m_firingCount = 2;
    Start();
    Tell({Report::Cash(100), Report::Cash(-250), Report::Cash(250)});
    EXPECT_EQ(stage.messages, (Lines{"once", "twice", "twice", "twice"}));
    EXPECT_EQ(Player().GetCash(), 0);
}

// The rogue's return is half the group; the first drop-off completes it and the second must not
// repeat it. The text with %s has to come through as written, not be used as a format.
TEST_F(ScenarioTest, ACompletedGroupBringsItsBlastCarsAndPackages) {
    Add(kOther, Event::kRogueHome, {});
    Add(kOther, Event::kDropOffs, {1}).m_sound = "../blast.wav";
    record.m_eventGroups[kOther] = {ScenarioEventGroup::kUndecisive, 1, "100%s", "banner", ""};
    ScenarioAIGroup& cars = AddCars(3, kCop, -1);
    cars.m_trigger = ScenarioAIGroup::kByEventGroup;
    cars.m_timeOrGroup = kOther;
    record.m_packages = {{1, 50, 30, 30, 30, 30, kOther, {}}};
    Start();
    Tell({Report::RogueHome()});
    EXPECT_EQ(CarCount(), 0u);
    Tell({Report::DropOff(), Report::DropOff()});
    EXPECT_EQ(stage.messages, (Lines{"Unable to load scenario sound file ../blast.wav", "banner", "100%s"}));
    EXPECT_EQ(stage.blasts, 1);
    EXPECT_EQ(CarCount(), 3u);
    EXPECT_TRUE(Course().HasPickupAt({30, 30}));
    EXPECT_EQ(running.GetRunState(), kRunning);
}

// A bomb that goes off in the car, too.
TEST_F(ScenarioTest, WhatTheGoalWantsFetchedIsAskedForWheneverItLiesThere) {
    constexpr int kBomb = 22;
    constexpr Tile kShop{20, 10}, kDepot{20, 20}, kAddress{22, 20};
    record.m_packages = {{0, 50, 20, 10, 40, 40, -1, {}}, {2, kBomb, 20, 20, 22, 20, -1, {}}};
    AddPlace(kGoal, kShop).m_label = "To the shop";
    AddPlace(kGoal, kDepot).m_label = "To the depot";
    Add(kGoal, Event::kDropOffs, {1});
    Start();
    server.SetupSession();
    auto const standAt = [&](Tile tile) {
        PlaceVehicleOnTile(*PlayerVehicle(), tile);
        Wait(0.5);
    };
    // This ticks off the shop without the car, so its parcel still lies there and the shop is
    // asked for again, due north of the depot. The bomb is fetched at the depot; once it has gone
    // off in the car, the goal leads back south to it.
    Visit({kShop});
    standAt(kDepot);
    EXPECT_EQ(PanelLines().at(1), "To the shop Due North");
    standAt(kShop);
    EXPECT_EQ(PanelLines().at(1), "Deliver 1 Packages");
    Wait(7);
    EXPECT_FALSE(PlayerVehicle()->IsAlive());
    EXPECT_EQ(PanelLines().at(1), "To the depot Due South");
    PlayerVehicle()->Respawn();
    standAt(kDepot);
    standAt(kAddress);
    EXPECT_EQ(running.GetRunState(), kWon);
}

// --- Cars ---

TEST_F(ScenarioTest, WhoeverDrivesIntoThePlayerWrecksHimself) {
    constexpr int kAhead = 15, kBehind = -15, kAway = 0, kToward = 1800;  // the player looks north
    // Headings are tenths of a degree. A player at 60 who rams a cop doing 20 is to blame,
    // whichever way the cop faces; a cop at 60 who comes head-on or from behind at a slower player
    // is to blame himself. In reverse, the player answers for the cop standing behind him.
    struct {
        int speed, place, heading, playersSpeed;
        bool inReverse, blamesThePlayer;
    } const cases[] = {{20, kAhead, kAway, 60, false, true},
                       {60, kAhead, kToward, 20, false, false},
                       {60, kBehind, kAway, 40, false, false},
                       {0, kBehind, kAway, 20, true, true},
                       {20, kAhead, kToward, 60, false, true}};
    Add(kFail, Event::kKills, {1, kCop});
    AddCars(1, kCop);
    // Up to 1000 contacts follow, which could otherwise wreck the player before the cop.
    Rules().playerDamage = false;
    for (auto const& c : cases) {
        Start();
        IVehicle &player = *PlayerVehicle(), &cop = Car(0);
        for (int contact = 0; contact < 1000 && cop.IsAlive(); ++contact) {
            // Each contact starts from the same placing, as a collision may change it. The cop
            // leaves its cell before it is moved and then joins the one for its new position.
            cop.UnlinkFromCell();
            cop.SetPosition(player.Position() + Vector3{0_fx, 0_fx, Fixed::FromInt(c.place)});
            cop.LinkToCell();
            cop.heading = c.heading, cop.speed = c.speed;
            player.heading = 0, player.speed = c.playersSpeed, player.inReverse = c.inReverse;
            player.Collide();
            server.HandleMessages();
        }
        EXPECT_FALSE(cop.IsAlive());
        EXPECT_EQ(running.GetRunState(), c.blamesThePlayer ? kLost : kRunning) << &c - cases;
    }
    Rules().playerDamage = true;
}

TEST_F(ScenarioTest, AnAccidentCountsOnlyForWhoIsToBeWrecked) {
    Add(kGoal, Event::kKills, {1, kBoss});
    Add(kFail, Event::kKills, {1, kCop});
    Start();
    Tell({Report::Accident(kCop)});
    EXPECT_EQ(running.GetRunState(), kRunning);
    Tell({Report::Accident(kBoss)});
    EXPECT_EQ(running.GetRunState(), kWon);
}

// Due at 2 seconds, the car is still missing at 2.9; at 5.9 it is there, with no second one.
TEST_F(ScenarioTest, CarsThatAreDueComeASecondLaterAndOnlyOnce) {
    AddCars(1, kHunter).m_timeOrGroup = 2;
    Start();
    Wait(2.9);
    EXPECT_EQ(CarCount(), 0u);
    Wait(3);
    EXPECT_EQ(CarCount(), 1u);
}

// The count is cut to 64 cars, and the Wait has to get through 20 steps with the extreme speeds
// and skill.
TEST_F(ScenarioTest, AGroupsNumbersAreNotTrusted) {
    ScenarioAIGroup& cars = AddCars(~0u, ~0u);
    cars.m_cruiseSpeed = cars.m_secondSpeed = kMost;
    cars.m_chaseDelta = cars.m_skillLevel = kMost;
    cars.m_bodyModel = 201;
    Start();
    EXPECT_EQ(CarCount(), 64u);
    EXPECT_EQ(Car(0).GetModel()->ModelId(), 418);
    Wait(1);
}

// --- Races ---

TEST_F(ScenarioTest, RacersStandOnTheGridAndTheClockWaitsForTheCountdown) {
    // There are eight places around the player, so the ninth racer shares the first. The next
    // checkpoint lies east, hence heading 900. The countdown takes about 9 seconds: the clock
    // shows 0 after 8.9 and about 1.9 after 10.9.
    MakeRace(1);
    AddCars(9, kRacer);
    Start();
    Vector3 const middle = PlayerVehicle()->Position();
    EXPECT_EQ(Car(0).Position() - middle, (Vector3{24_fx, 0_fx, 16_fx}));
    EXPECT_EQ(Car(7).Position() - middle, (Vector3{-24_fx, 0_fx, -16_fx}));
    EXPECT_EQ(Car(8).Position(), Car(0).Position());
    EXPECT_EQ(Car(0).heading, 900);
    record.m_aiGroups.clear();
    Start();
    Wait(8.9);
    EXPECT_EQ(PlayerVehicle()->heading, 900);
    EXPECT_EQ(running.GetElapsedTime(), 0);
    EXPECT_TRUE(Course().MapMarks()[20][10]) << "the way to the next checkpoint";
    Wait(2);
    EXPECT_NEAR(running.GetElapsedTime(), 1.9, 0.11);
}

// 15,20 is the last checkpoint and comes too early, and 25,10 counts once though visited twice.
// Two bonuses of 10 lift the limit from 100 to 120. With two laps the last checkpoint doesn't win;
// the one at index 0 must be reached a final time.
TEST_F(ScenarioTest, OneLapEndsAtTheLastCheckpointAndSeveralAtTheFirst) {
    record.m_timeLimit = 100;
    record.m_checkpointBonus = 10;
    Add(kFail, Event::kDropOffs, {1});
    for (std::uint32_t const laps : {1, 2}) {
        MakeRace(laps);
        Start();
        Tell({Report::DropOff()});
        Visit({{15, 10}, {15, 20}, {25, 10}, {25, 10}, {30, 15}});
        EXPECT_EQ(stage.messages, (Lines{"Wrong Checkpoint", "checkpoint", "You Have Reached Checkpoint 1",
                                         "checkpoint", "You Have Reached Checkpoint 2"}));
        EXPECT_EQ(running.GetTimeLimit(), 120);
        EXPECT_EQ(running.PickTargetTile(), (Tile{30, 15}));
        if (laps == 2) Visit({{15, 20}, {15, 10}, {25, 10}, {30, 15}, {15, 20}});
        EXPECT_EQ(running.GetRunState(), kRunning);
        Visit({record.m_checkpoints[laps == 1 ? 3 : 0]});
        EXPECT_EQ(running.GetRunState(), kWon);
        EXPECT_EQ(stage.Count("lap 2"), laps == 2);
    }
}

// The visit to 15,20 ends the race and fulfils the goal at once, and the goal's text must still
// get into the box.
TEST_F(ScenarioTest, WhoWinsARaceReadsTheLastWordToo) {
    MakeRace(1);
    AddPlace(kGoal, {15, 20});
    record.m_eventGroups[kGoal].m_message0 = "Round!";
    Start();
    Visit({{25, 10}, {30, 15}, {15, 20}});
    Wait(6);
    EXPECT_EQ(stage.boxes, Lines{"YOU WON!\n\nRound!"});
}

TEST_F(ScenarioTest, ARaceOfOneCheckpointKnowsNothingOfTheRaceBefore) {
    MakeRace(1);
    Start();
    Visit({{25, 10}, {30, 15}});
    record.m_checkpoints = {{40, 10}};
    record.m_startX = 40;
    AddCars(1, kRacer);
    Start();
    EXPECT_TRUE(server.IsScenarioTimeUp());
    EXPECT_EQ(Car(0).GetTile(), (Tile{40, 10}));
    Visit({{15, 20}, {40, 10}});
    Wait(1);
    EXPECT_EQ(running.GetRunState(), kRunning);
    EXPECT_EQ(stage.messages, Lines{});
}

// --- The panel ---

TEST_F(ScenarioTest, ThePanelListsWhatIsLeftUpToTheNextPlace) {
    // The fail event and the rogue's return get no line. Hunters show 3 minus 1, cash 500 minus
    // 120, and the tasks stop at the first place, so 20,20 is missing. The bomb has 15 seconds
    // less 2.5, and the 12.5 are rounded up to 13.
    record.m_timeLimit = 90;
    Add(kFail, Event::kKills, {1, kCop});
    Add(kGoal, Event::kKills, {3, kHunter});
    Add(kGoal, Event::kRogueHome, {});
    Add(kGoal, Event::kDropOffs, {2}).m_label = "Bring %d";
    Add(kGoal, Event::kCash, {500});
    AddPlace(kGoal, {16, 9}).m_label = "Drive to the zoo that lies to the";
    AddPlace(kGoal, {20, 20});
    Start();
    Tell({Report::Kill(kHunter), Report::Cash(120)});
    PlayerDriver()->AddPackage({{}, {}, 0_fx, 0, 0, 150, {}});
    PlayerDriver()->AddPackage({{}, {}, 2.5_fx, 15'000, kSpecialPickup, 22, {}});
    ScenarioPanel panel;
    panel.Collect();
    EXPECT_EQ(panel.Lines(),
              (Lines{"You've earned $120 so far", "Time Left: 01:30", "Neutralize 2 Hunters", "Bring %d",
                     "Earn $380", "Drive to the zoo that lies to the Northeast",
                     "Package #1: Value: $150 (no time limit)", "Bomb will explode in 13 seconds."}));
    EXPECT_EQ(panel.Box(), (Rect{95, 128, 545, 272}));
}

// The cop two tiles away is nearer but not wanted. Of the speeders, 20 tiles south beats 35 east;
// when the first is destroyed, the other moves up to number 1. Removing a car is no kill, so the
// count stays at 2.
TEST_F(ScenarioTest, PanelAndMapLeadToTheNearestOfThoseToBeWrecked) {
    Add(kGoal, Event::kKills, {2, kSpeeder});
    Add(kGoal, Event::kKills, {1, kHunter});
    AddCars(1, kCop, 15, 12);
    AddCars(1, kSpeeder, 15, 30);
    AddCars(1, kSpeeder, 50, 10);
    Start();
    struct {
        char const* line;
        Tile marker;
    } const cases[] = {{"Neutralize 2 Speeders Due South", {15, 30}},
                       {"Neutralize 2 Speeders Due East", {50, 10}}};
    for (auto const& c : cases) {
        Wait(0.05);
        EXPECT_EQ(PanelLines(), (Lines{"You've earned $0 so far", c.line, "Neutralize 1 Hunters"}));
        EXPECT_EQ(stage.marker, c.marker);
        DestroyVehicle(&Car(1));
    }
}

TEST_F(ScenarioTest, InAFreeDriveThePanelShowsCashAndFrags) {
    Start();
    Player().CreateCareer("Kim", GameKind::kSundayDrive);
    server.RestartPlay(PlayLevel::kSundayDriver);
    PlayerDriver()->SetAuxValue(3);
    EXPECT_EQ(PanelLines(), (Lines{"Your Cash: $100000", "Player Frags: 3"}));
}

// Only the exact row or column gives a Due; one tile aside makes a diagonal, as with 0,4, five
// tiles west and one north. The same tile counts as south.
TEST(DirectionWordsTest, TileRowsGrowToTheSouth) {
    struct {
        Tile to;
        char const* words;
    } const cases[] = {{{5, 5}, " Due South"}, {{5, 4}, " Due North"}, {{4, 5}, " Due West"},
                       {{9, 5}, " Due East"},  {{6, 4}, " Northeast"}, {{0, 4}, " Northwest"},
                       {{6, 9}, " Southeast"}, {{4, 6}, " Southwest"}};
    for (auto const& c : cases) EXPECT_STREQ(DirectionWords({5, 5}, c.to), c.words);
}

}  // namespace
}  // namespace tarmavox
