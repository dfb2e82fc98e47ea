/*
 * Puts road vehicles into the small town through hand-made records, runs the city in steps and
 * checks where the vehicles end up and what state they are in. The fixture has entered the town
 * before a test begins, which matters because filling a record looks up the road graph. Tests then
 * restore the whole saved game, or hand one record straight to one vehicle where many repetitions
 * are needed. References to vehicles stay in use while the city runs, so a starting position has
 * to be copied out first.
 */
#include "game/citylife/cell_effects.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/equipment_effect.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/world/mover_flags.h"
#include "tests/citylife/road_graph_checks.h"
#include "tests/citylife/small_town.h"

namespace tarmavox {
namespace {

using namespace CarFlag;
using namespace SavedCar;

constexpr Direction kEast = 1, kWest = 3;

class TrafficTest : public SmallTownTest {
protected:
    // Right in front of a car.
    void Block(AutomobileClass const& car) {
        crate_.SetModel(288);
        crate_.Appear(car.Item().position + car.State().heading * 15_fx);
    }
    // The 5 passed on here is what a car that catches fire reports as its incident. The cast is
    // needed because the vehicle hands out its item as const.
    static void Send(int kind, int index, int argument = 0, CellItem const* source = nullptr) {
        DispatchCellItemEffect(kind, source, const_cast<CellItem&>(Car(index).Item()), 5, argument);
    }

    SavedTown saved_;
    Mover crate_;
};
INSTANTIATE_TEST_SUITE_P(Level, TrafficTest, testing::Values(1, 4));

TEST_P(TrafficTest, ASavedCarDrivesOnInItsLane) {
    saved_.Car(kTrafficCar, {23, 30}, kEast);
    Restore(saved_);
    AutomobileClass const& car = Car(kTrafficCar);
    GroundPoint const centre = TileCentre({23, 30});
    EXPECT_EQ(car.Model(), 125);
    // The lane lies 8 units to one side of the middle of the street; the lane for the other
    // direction lies 8 units to the other side.
    EXPECT_EQ(car.Item().position, (Vector3{centre.x, 160_fx, centre.z - 8_fx}));
    // Four seconds at 40 units make 160, or two and a half tiles of 64. That ends well before the
    // junction at x = 30.
    Run(4);
    EXPECT_NEAR((car.Item().position.x - centre.x).ToDouble(), 160, 0.1);
    EXPECT_FALSE(Car(kPoliceCar).IsPlaced());

    SetTrafficNightMode(true);
    EXPECT_TRUE(Shows(car, TownModels::kLamp));
    SetTrafficNightMode(false);
    EXPECT_FALSE(Shows(car, TownModels::kLamp));
}

TEST_P(TrafficTest, ABlockedCarTurnsRoundOrStartsAJamThatThePoliceClear) {
    int turned = 0, jams = 0;
    // Chance decides between the two outcomes, so rounds go on until both have been seen, 200 at
    // the most.
    for (int round = 0; round < 200 && (!turned || !jams); ++round) {
        saved_.Car(kTrafficCar, {25, 30}, kEast);
        Restore(saved_);
        AutomobileClass const& car = Car(kTrafficCar);
        Block(car);
        Vector3 const start = car.Item().position;
        // The car has to stand still for 19.9 seconds and act within the next one, which sets its
        // patience at about 20 seconds.
        Run(19.9);
        ASSERT_EQ(car.Item().position, start);
        Run(1);
        if (car.Has(kHalted)) {
            ++jams;
            EXPECT_TRUE(IsMissionOfKinds(car.State().incident, MissionKind::kTrafficJam));
            Run(200);
            ASSERT_EQ(car.Item().position, start);
            SavedTown police;
            // The police start three tiles behind, 192 units. At 40 units a second that is under
            // five seconds of driving, so ten leave time for the rest.
            police.Car(kPoliceCar, {22, 30}, kEast).Word(kState, 2).At(kHome, kPoliceExit);
            LoadAutomobiles(*KIFF::FromBytes(police.ToBytes()));
            EXPECT_TRUE(RunUntil(10, [&] { return !car.IsPlaced(); }));
            ResetAllTraffic();
        } else {
            ++turned;
            EXPECT_LT(car.Item().position.x, start.x - 20_fx);
            // From 8 units on one side of the middle to 8 on the other.
            EXPECT_EQ(car.Item().position.z, start.z + 16_fx);
        }
    }
    EXPECT_GT(turned, 0);
    EXPECT_GT(jams, 0);
}

TEST_P(TrafficTest, ACarWaitsBehindAnotherButNotForOneThatComesTowardIt) {
    saved_.Car(kTrafficCar, {22, 30}, kEast);
    saved_.Car(kAmbulance, {24, 30}, kWest).Word(kState, 3);
    saved_.Car(kFireEngine, {26, 30}, kEast).Word(kState, 3);
    Restore(saved_);
    Run(15);
    // The car starts four tiles, or 256 units, behind the fire engine. A gap below 32 shows that
    // it drove on past the place where the ambulance started, and one above 14 that it stopped
    // short of the fire engine.
    Fixed const gap = Car(kFireEngine).Item().position.x - Car(kTrafficCar).Item().position.x;
    EXPECT_GT(gap, 14_fx);
    EXPECT_LT(gap, 32_fx);
}

TEST_P(TrafficTest, OfTwoCarsThatCollideOneBurnsExplodesAndMayLightAHouse) {
    auto const town = SmallTown();
    // Two rows of houses on either side of the street give a falling piece something to set
    // alight.
    for (int x = 21; x < 30; ++x) {
        for (int const y : {28, 29, 31, 32}) town->BuildMap[x][y] = 112;
    }
    Enter(*town);
    saved_.Car(kTrafficCar, {25, 30}, kEast);
    // Two units of distance apart, the cars overlap from the first step.
    saved_.Car(kCriminalCar, {25, 30}, kEast).Word(kDistance, 30_fx);
    AutomobileClass const& car = Car(kTrafficCar);
    int crashes = 0, fires = 0;
    for (; crashes < 30000 && CountFlames() == 0; ++crashes) {
        ResetMissions();
        // Each round puts both cars back from their records alone, which spares the loop a whole
        // saved game. One step is then enough for the collision.
        for (int const index : {kTrafficCar, kCriminalCar}) Car(index).RestoreState(saved_.cars[index].bytes);
        Step();
        ASSERT_TRUE(Car(kCriminalCar).IsPlaced());
        ASSERT_EQ(car.IsPlaced(), car.Has(kBurning)) << "it burns or is gone";
        if (!car.IsPlaced()) continue;
        ++fires;
        // With the other car gone, no second collision can disturb the fire while it is timed.
        Car(kCriminalCar).RemoveFromWorld();
        EXPECT_EQ(GetSelectedMission()->name, "Burning Car 0");
        EXPECT_TRUE(car.Item().flags & MoverFlag::kHot);
        // Still there after 119 seconds and gone within two more: a car burns for about 120.
        Run(119);
        ASSERT_TRUE(car.IsPlaced());
        ASSERT_TRUE(RunUntil(2, [&] { return !car.IsPlaced(); }));
        EXPECT_EQ(CountExplosions(), 1);
        EXPECT_EQ(CountProjectiles(ProjectileKind::kFallingPiece), 1);
        // The piece has to come down before the loop condition looks for flames, since a house can
        // catch fire from it only then.
        ASSERT_TRUE(RunUntil(200, [] { return CountProjectiles(ProjectileKind::kFallingPiece) == 0; }));
    }
    EXPECT_GT(CountFlames(), 0) << "after " << fires << " fires in " << crashes << " crashes";
    // Fewer than one crash in five may end in a fire.
    EXPECT_GT(crashes, 5 * fires);
}

TEST_P(TrafficTest, EachEventDoesWhatItShould) {
    struct {
        std::vector<int> kinds;
        int index;
        std::uint32_t before, after;
    } const cases[] = {
        {{0, 4, 5, 14}, kTrafficCar, 0, kPullingOver},
        {{3, 6, 7, 9, 10, 12, 15, 17, 19}, kTrafficCar, 0, kBurning},
        {{1, 2, 8, 11, 13, 16, 20, -1}, kTrafficCar, 0, 0},
        {{0, 3, 5, 6, 7, 9, 10, 18}, kTrafficCar, kHalted, kHalted},
        {{2}, kTrafficCar, kHalted, kReleased},
        {{4}, kTrafficCar, kHalted, 0},
        {{0, 3, 6, 10}, kTrafficCar, kOnCall, kOnCall},
        {{4, 5, 7, 12, 14, 17}, kTrafficCar, kOnCall, kOnCall | kPullingOver},
        {{0, 3, 5, 6, 7, 9, 10, 19}, kAmbulance, 0, 0},
        {{4, 5, 7, 12, 14, 17}, kCriminalCar, 0, kParked},
    };
    for (auto const& c : cases) {
        for (int const kind : c.kinds) {
            ResetAllTraffic();
            ASSERT_TRUE(Car(c.index).RestoreState(saved_.Car(c.index, {25, 30}, kEast, c.before).bytes));
            Send(kind, c.index);
            // The 3 that Car adds to the saved flags does not show up here, so a car saved with 0
            // is expected to have 0.
            EXPECT_EQ(Car(c.index).State().flags, c.after) << "event " << kind << " to " << c.index;
            if (c.after != kBurning) continue;
            EXPECT_EQ(Car(c.index).State().incident, 5);
            Step();
            // Event 10 takes the burning car away at the first step. After the others it is still
            // there and needs a release. Either way its item must be out of every cell.
            EXPECT_EQ(Car(c.index).IsPlaced(), kind != 10);
            if (kind != 10) Send(CellEffect::kRelease, c.index);
            EXPECT_EQ(CountCellsWith(Car(c.index).Item()), 0);
        }
    }
    int lit = 0;
    for (int hit = 0; hit < 1600; ++hit) {
        Car(kTrafficCar).RestoreState(saved_.Car(kTrafficCar, {25, 30}, kEast).bytes);
        Send(18, kTrafficCar);
        lit += Car(kTrafficCar).Has(kBurning);
    }
    // One hit in sixteen should light the car: 1600 / 16 = 100. The spread of such a count is
    // about 10, so 35 either way leaves ample room for chance.
    EXPECT_NEAR(lit, 100, 35);
}

TEST_P(TrafficTest, AHelicopterIsHeededOnlyFromNearAndNeverFromTheCityView) {
    saved_.Car(kTrafficCar, {25, 30}, kEast).Word(kBlockedTime, 11_fx);
    Restore(saved_);
    AutomobileClass const& car = Car(kTrafficCar);
    CurrentVehicleRecord().mode = 1;
    CellItem light;
    for (Fixed const distance : {71_fx, 73_fx}) {
        light.position = car.Item().position + Vector3{distance, 300_fx, 0_fx};
        Send(CellEffect::kAttention, kTrafficCar, 0, &light);
        EXPECT_EQ(car.State().attention, 2);
    }
    SetViewMode(ViewMode::kCity);
    Send(CellEffect::kAttention, kTrafficCar, 0, &light);
    // Equipment works from where the cabin is, so the cabin is moved onto the car.
    CurrentVehicleRecord().parts[VehicleRecord::kCabin].position = car.Item().position;
    UseEquipmentAround(0);  // it reaches the car only in this view, in which no car makes way
    EXPECT_EQ(car.State().attention, 0);
    EXPECT_EQ(car.State().cursor.direction, kEast);

    SetViewMode(ViewMode::kCar);
    CurrentCampaign() = {.kind = CampaignKind::kSingleCity, .cityFile = {}, .levels = {}, .player = {}};
    Send(CellEffect::kMakeWay, kTrafficCar);
    EXPECT_EQ(car.State().cursor.direction, kWest);
    EXPECT_EQ(CurrentCampaign().player.money, 1);
    // With argument 1 the car pulls over instead of turning. It now drives west, 8 units from the
    // middle, and ends up at 21 on the same side.
    Send(CellEffect::kMakeWay, kTrafficCar, 1);
    Run(5);
    EXPECT_TRUE(car.Has(kPulledOver));
    EXPECT_EQ(car.Item().position.z, TileCentre({25, 30}).z + 21_fx);
}

TEST_P(TrafficTest, ADamagedRecordLeavesOnlyItsVehicleOut) {
    struct {
        std::size_t place;
        // Each value is written as a whole word over a good record. So 5 at kNode names tile (5,
        // 0), where there is no street, and 200 at kHome also clears the target behind it. A route
        // length of 256 is refused, and so is model 125, which belongs to another vehicle.
        int value;
    } const faults[] = {
        {kNode, 5},          {kRun, 9},           {kStepInRun, 300},       {kExit, 4},  {kDirection, -1},
        {kSegmentLength, 0}, {kSlope, 3},         {kEntered, 4},           {kTurn, 4},  {kStep, 11},
        {kModel, 125},       {kRouteLength, 256}, {kRoutePosition, -1},    {kState, 7}, {kStation, 1},
        {kHome, 200},        {kFlags, 1},         {kFlags, 3 | kOnHighway}};
    for (auto const& fault : faults) {
        ResetAllTraffic();
        // A fresh town each time, because Car would not undo an earlier fault in a field that it
        // leaves alone.
        SavedTown saved;
        saved.Car(kFireEngine, {25, 30}, kEast).Word(fault.place, fault.value);
        saved.Car(kAmbulance, {25, 20}, kEast);
        Restore(saved);
        EXPECT_FALSE(Car(kFireEngine).IsPlaced()) << "at " << fault.place;
        EXPECT_TRUE(Car(kAmbulance).IsPlaced());
    }
    // The first 700 of the 918 bytes break off before kRouted, at 715.
    EXPECT_FALSE(
        Car(kFireEngine).RestoreState(std::span(saved_.Car(kFireEngine, {25, 30}, kEast).bytes).first(700)));
}

TEST_P(TrafficTest, WhateverASavedGameSaysTheCityRunsForAMinute) {
    ClassicRandom random(GetParam());
    int placed = 0;
    for (int round = 0; round < 150; ++round) {
        ClearCityLife();
        PopulateCity();
        SavedTown saved;
        for (int index = 0; index < kRoadVehicles; ++index) {
            // The highway flag is masked out because it alone would get the record refused, as the
            // test above shows.
            RecordBytes& car = saved.Car(index, {23 + index, 30}, kEast, random.Next() & ~kOnHighway);
            car.Word(kState, 1 + random.Next() % 6)
                .Word(kMood, random.Next() % 6)
                .Word(kJob, random.Next() % 4);
            car.At(kHome, kFireExit).At(kTarget, {random.Next() % 60, 30}).Word(kRouted, random.Next() % 2);
            car.Word(kRouteLength, random.Next() % 4).Byte(kRoute, random.Next() % 4);
        }
        // It has 100 seconds left, so it outlasts the minute that is run.
        saved.Flame(0, kHouse, 100_fx);
        saved.others = {{"MSSN"_tag, RecordBytes(6420)}, {"FSTN"_tag, RecordBytes(4)}};
        auto const damage = [&](RecordBytes& record, int bytes) {
            // As the top byte of a word, 7F makes it huge and 80 or FF make it negative.
            constexpr int kNasty[] = {0x7F, 0x80, 0xFF, 1};
            while (bytes-- > 0) record.Byte(random.Next() % record.bytes.size(), kNasty[random.Next() % 4]);
        };
        for (RecordBytes& car : saved.cars) damage(car, 12);
        damage(saved.flames[0], 4);
        damage(saved.others[0].second, 2000);
        damage(saved.others[1].second, 2);
        Restore(saved);
        // Counted before the run, since a vehicle may leave the city during it.
        for (int index = 0; index < kRoadVehicles; ++index) placed += Car(index).IsPlaced();
        Run(60);
        SelectNextMission();
        for (int index = 0; index < kRoadVehicles; ++index) {
            AutomobileClass const& car = Car(index);
            ASSERT_TRUE(!car.IsPlaced() ||
                        TileDistance(WorldToTile(car.Item().position), car.GetTile()) <= 1);
        }
    }
    // Five vehicles in 150 rounds make 750. Were nearly all of them refused, the test would prove
    // little.
    EXPECT_GT(placed, 200);
}

}  // namespace
}  // namespace tarmavox
