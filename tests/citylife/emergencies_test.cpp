/*
 * Drives police cars, fire engines, ambulances and the criminal's car through a small town, once
 * for each of two levels. Most tests write a moment of play into the records of saved_, load it
 * with Restore and let time pass with Step, Run or RunUntil, so they can begin in the middle of a
 * call or a chase. They then read the cars, their beacons, the map markers, the sound queue and
 * the stations' counts. A test that needs other buildings or roads enters its own town before it
 * restores any cars.
 */
#include "game/citylife/cell_effects.h"
#include "game/citylife/emergencies/criminal_car.h"
#include "game/citylife/emergencies/police_car.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/engine/view.h"
#include "game/sound/sound_effects.h"
#include "tests/citylife/road_graph_checks.h"
#include "tests/citylife/small_town.h"

namespace tarmavox {
namespace {

using namespace CarFlag;
using namespace SavedCar;
using Mood = CriminalEvaderCarClass::Mood;

constexpr Direction kNorth = 0, kEast = 1, kSouth = 2, kWest = 3;

// GoogleTest makes a new fixture for every test, so the records in saved_ never pass from one test
// to the next. Within a test they stay, and a loop can change them and call Restore again.
class EmergenciesTest : public SmallTownTest {
protected:
    static EmergencyVehicleClass& Vehicle(int index) { return Car<EmergencyVehicleClass>(index); }
    static bool IsIn(int index, DispatchState state) { return Vehicle(index).GetDispatch().state == state; }
    // Writes the cabin's place straight into the player's vehicle record, without any flight, so
    // it holds only until something else moves the vehicle.
    static void HoverAbove(Vector3 const& place) {
        CurrentVehicleRecord().parts[VehicleRecord::kCabin].position = place;
    }

    SavedTown saved_;
};
INSTANTIATE_TEST_SUITE_P(Level, EmergenciesTest, testing::Values(1, 4));

TEST_P(EmergenciesTest, StationsHaveTheirExitsAndCounts) {
    auto const town = SmallTown();
    PlaceBuilding(*town, {36, 41}, 209, 3);    // wall to wall with the other
    PlaceBuilding(*town, {125, 125}, 209, 3);  // far from any street
    Enter(*town);
    // Two hospitals are placed beside the town's own, yet there are two stations in all: the one
    // that touches its neighbour counts by itself, and the one without a street has no exit to
    // send anything from.
    ASSERT_EQ(GetStations(Service::kMedical).size(), 2u);
    EXPECT_EQ(GetStations(Service::kMedical)[0].exit.tile, kHospitalExit);
    EXPECT_EQ(GetStations(Service::kFire)[0].exit.tile, kFireExit);
    EXPECT_EQ(GetStations(Service::kPolice)[0].exit.direction, kEast);

    RecordBytes const one = RecordBytes(4).Word(0, 1);
    // The two HSTN records belong to the hospitals in their order: the first leaves hospital 0
    // with nothing out, the second gives hospital 1 one vehicle.
    saved_.others = {{"FSTN"_tag, one}, {"PSTN"_tag, one}, {"HSTN"_tag, RecordBytes(4)}, {"HSTN"_tag, one}};
    Restore(saved_);
    EXPECT_EQ(GetStations(Service::kMedical)[1].vehiclesOut, 1);
    // The first release takes hospital 1 from one vehicle to none. A second one, a hospital with
    // nothing out and the indices -1 and 2 outside the list must give 0 as well, and never a
    // negative count.
    for (int const station : {1, 1, 0, -1, 2})
        EXPECT_EQ(ReleaseStationVehicle(Service::kMedical, station), 0);
}

TEST_P(EmergenciesTest, TheFireEngineArrivesSpraysAndGoesHome) {
    saved_.Flame(0, kHouse, 500_fx);
    // One engine is already counted as out, so the 0 at the end of the test shows that the
    // returning engine was counted in again.
    saved_.others = {{"FSTN"_tag, RecordBytes(4).Word(0, 1)}};
    RecordBytes& record = saved_.Car(kFireEngine, {30, 26}, kSouth);
    // The engine is on its way with one step of its route left. Home and station are needed for
    // the second half of the test, when it drives back and leaves the street.
    record.Word(kState, 4).At(kTarget, {25, 30}).At(kHome, kFireExit).Word(kStation, 0);
    record.Word(kRouteLength, 1).Byte(kRoute, kWest);
    // This slow car is on the street between the corner at {30, 30} and the fire, where the engine
    // has to pass it.
    saved_.Car(kTrafficCar, {28, 30}, kWest).Word(kSpeed, 5_fx).Word(kCruiseSpeed, 5_fx);
    Restore(saved_);
    EmergencyVehicleClass const& engine = Vehicle(kFireEngine);
    EXPECT_EQ(engine.Beacon().GetTile(), (Tile{25, 30}));
    EXPECT_EQ(CountCellsWith(engine.Beacon()), 1);

    ASSERT_TRUE(RunUntil(30, [] { return IsIn(kFireEngine, DispatchState::kAtTarget); }));
    EXPECT_TRUE(Car(kTrafficCar).Has(kAside)) << "for the siren";
    EXPECT_LT(TileDistance(engine.GetTile(), {25, 30}), 5);
    // The engine works for about a minute: it still sprays after 55 seconds and must turn for home
    // within 6 more. The flame burns on, so the end of the fire is not what sends it back.
    Run(55);
    EXPECT_GT(CountProjectiles(ProjectileKind::kLongJet), 20);
    EXPECT_EQ(CountFlames(), 1) << "water puts nothing out";
    EXPECT_TRUE(Shows(engine, TownModels::kFlashingLight));

    ASSERT_TRUE(RunUntil(6, [] { return IsIn(kFireEngine, DispatchState::kReturning); }));
    EXPECT_FALSE(Shows(engine, TownModels::kFlashingLight));
    EXPECT_EQ(FindMapMarker(kFireEngine)->to, kFireExit);
    // A vehicle that reaches home is taken out of the world but keeps its last tile, which is why
    // GetTile can still be compared with the exit.
    ASSERT_TRUE(RunUntil(90, [&] { return !engine.IsPlaced(); }));
    EXPECT_EQ(engine.GetTile(), kFireExit);
    EXPECT_EQ(GetStations(Service::kFire)[0].vehiclesOut, 0);
    EXPECT_EQ(FindMapMarker(kFireEngine), nullptr);
    EXPECT_EQ(CountCellsWith(engine.Beacon()), 0);
}

TEST_P(EmergenciesTest, TheAmbulanceHurriesHomeFromAnywhereWithItsLightsOn) {
    struct {
        Tile tile;
        Direction heading;
    } const starts[] = {{{22, 20}, kWest}, {{33, 40}, kEast}, {{35, 40}, kEast},
                        {{33, 40}, kWest}, {{44, 30}, kEast}, {{30, 35}, kNorth}};
    for (Tile const home : {kHospitalExit, kFireExit, Tile{30, 30}}) {
        // Each of the three homes is tried from six starts, with a new Restore every time. {33,
        // 40} comes with both headings, so getting home can't depend on facing the right way at
        // the start.
        for (auto const& start : starts) {
            saved_.Car(kAmbulance, start.tile, start.heading).Word(kRouted, 1).At(kHome, home);
            Restore(saved_);
            EmergencyVehicleClass const& ambulance = Vehicle(kAmbulance);
            Step();
            EXPECT_NEAR(ambulance.State().speed.ToDouble(), 56, 0.01);
            EXPECT_TRUE(Shows(ambulance, TownModels::kFlashingLight));
            EXPECT_TRUE(RunUntil(65, [&] { return !ambulance.IsPlaced(); }));
            EXPECT_EQ(ambulance.GetTile(), home) << "from " << start.tile.x << ", " << start.tile.y;
        }
    }
}

TEST_P(EmergenciesTest, AVehicleThatCannotGetHomeLeavesTheWorld) {
    // The first car has no home at all, the second one that no route leads to.
    for (Tile const home : {Dispatch::kNoTile, Tile{3, 3}}) {
        saved_.Car(kPoliceCar, {25, 30}, kEast).At(kHome, home);
        Restore(saved_);
        // Both cars are still there after 59 seconds and gone after 61, so a car without a way
        // home lasts for about a minute.
        Run(59);
        EXPECT_TRUE(Car(kPoliceCar).IsPlaced());
        Run(2);
        EXPECT_FALSE(Car(kPoliceCar).IsPlaced());
    }
}

TEST_P(EmergenciesTest, ThePoliceChaseTheCriminalAndStopHim) {
    saved_.Car(kPoliceCar, {20, 36}, kSouth)
        .Word(kState, 3)
        .Word(kJob, 3)
        .At(kTarget, {30, 25})
        .At(kHome, kPoliceExit);
    saved_.Car(kCriminalCar, {30, 25}, kNorth).Word(kMood, 1);
    Restore(saved_);
    AutomobileClass const& criminal = Car(kCriminalCar);
    // The condition also acts: whenever it is asked, it first puts the player's vehicle over the
    // criminal, so that he stays in sight however far he drives. Without this the vehicle would
    // stay behind at one place.
    ASSERT_TRUE(RunUntil(300, [&] {
        HoverAbove(criminal.Item().position);
        return criminal.Has(kPulledOver);
    }));
    EXPECT_LE(TileDistance(Car(kPoliceCar).GetTile(), criminal.GetTile()), 2);
    Run(5);
    EXPECT_EQ(Car<PoliceCarClass>(kPoliceCar).Pursued(), &criminal);
    EXPECT_LE(TileDistance(Vehicle(kPoliceCar).Beacon().GetTile(), criminal.GetTile()), 1);
    // The chase ends with a car at rest: ten more seconds must leave it at exactly this position,
    // not just near it.
    Vector3 const caught = criminal.Item().position;
    Run(10);
    EXPECT_EQ(criminal.Item().position, caught);
}

TEST_P(EmergenciesTest, ThePoliceGiveUpOnSomebodyTheyCannotReach) {
    auto const town = SmallTown();
    // A short road by itself, away from the town's streets. The hovering place is beside it, so
    // there is a road close to the target but no route that leads there.
    LayRoad(*town, {60, 60}, {66, 60});
    town->BuildMap[60][60] = 43;
    Enter(*town);
    saved_.Car(kPoliceCar, {28, 30}, kEast)
        .Word(kState, 3)
        .Word(kJob, 3)
        .Word(kRouted, 1)
        .At(kHome, kPoliceExit);
    Restore(saved_);
    HoverAbove(CellOrigin(CellAt({63, 61})));
    ASSERT_TRUE(RunUntil(5, [] { return IsIn(kPoliceCar, DispatchState::kReturning); }));
    // Giving up is reported once; a report for every failed attempt would queue more.
    EXPECT_EQ(GetSoundQueue(0).GetCount(), 1u);
}

TEST_P(EmergenciesTest, TheCriminalHeedsThePoliceOnlyWhenHeIsWatchedOrCareless) {
    // For a fleeing criminal the attention decides: with 0 he drives on, with 2 he stops. A
    // cruising one with 0 drives on, a free one stops even with 0, and a waiting one doesn't react
    // even with 2.
    struct {
        Mood mood;
        int attention;
        bool stops;
    } const cases[] = {{Mood::kCruising, 0, false},
                       {Mood::kFleeing, 0, false},
                       {Mood::kFleeing, 2, true},
                       {Mood::kFree, 0, true},
                       {Mood::kWaiting, 2, false}};
    for (auto const& c : cases) {
        saved_.Car(kCriminalCar, {25, 30}, kEast)
            .Word(kMood, static_cast<int>(c.mood))
            .Word(kAttention, c.attention);
        Restore(saved_);
        Car(kCriminalCar).Stop(CarModel::kPoliceCar);
        // No time passes after Stop, so the flag to look for is the one for a car that is pulling
        // over, not kPulledOver for one that has done so.
        EXPECT_EQ(Car(kCriminalCar).Has(kPullingOver), c.stops) << static_cast<int>(c.mood);
    }
}

TEST_P(EmergenciesTest, AWatchedCriminalFleesForTwentySeconds) {
    // The cruise timer of 100 seconds outlasts the 23 seconds of this test, so it can't be what
    // changes his mood.
    saved_.Car(kCriminalCar, {25, 30}, kEast).Word(kAttention, 4).Word(kCruiseTimer, 100_fx);
    Restore(saved_);
    auto const& criminal = Car<CriminalEvaderCarClass>(kCriminalCar);
    Run(19);
    EXPECT_EQ(criminal.GetMood(), Mood::kFleeing);
    EXPECT_EQ(criminal.State().speed, 80_fx);
    // This brings the time to 23 seconds: the flight has ended after the check at 19, and he has
    // had time to slow down from 80 to 40.
    Run(4);
    EXPECT_EQ(criminal.GetMood(), Mood::kCruising);
    EXPECT_EQ(criminal.State().speed, 40_fx);
}

TEST_P(EmergenciesTest, ACallFromTheMapIsAnswered) {
    saved_.Car(kAmbulance, {25, 30}, kEast)
        .Word(kState, 4)
        .Word(kRouted, 1)
        .At(kTarget, {40, 22})
        .At(kHome, kHospitalExit);
    saved_.Car(kTrafficCar, {25, 20}, kEast);
    Restore(saved_);
    EXPECT_FALSE(HandleTrafficCommand(kTrafficCar, kUndispatch, 0));
    EXPECT_FALSE(HandleTrafficCommand(kFireEngine, kUndispatch, 0)) << "it isn't out";
    // The nearest vehicle is looked for from the camera, which now stands next to the ambulance.
    // Asking for a police car must still fail, since a near vehicle of another model doesn't
    // count.
    SetCamera(CellOrigin(CellAt({26, 31})), Matrix4::Identity());
    EXPECT_FALSE(HandleTrafficCommand(kNearestVehicle, kUndispatch, CarModel::kPoliceCar));
    EXPECT_EQ(GetSoundQueue(0).GetCount(), 0u);

    EXPECT_TRUE(HandleTrafficCommand(kNearestVehicle, kUndispatch, CarModel::kAmbulance));
    EXPECT_EQ(GetSoundQueue(0).GetCount(), 1u);
    // The beacon leaves the cells as soon as the command is accepted, while the new state is
    // looked at only after a step.
    EXPECT_EQ(CountCellsWith(Vehicle(kAmbulance).Beacon()), 0);
    Step();
    EXPECT_TRUE(IsIn(kAmbulance, DispatchState::kReturning));
    // The ambulance is already returning, so there is no call left to take back.
    EXPECT_FALSE(HandleTrafficCommand(kAmbulance, kUndispatch, 0));
}

TEST_P(EmergenciesTest, ARestartLeavesNothingOfThemInTheCells) {
    saved_.Flame(0, kHouse, 500_fx);
    // Fire, a burning car, two vehicles with targets and a mission are all under way, so that many
    // kinds of things have entered the cells before they are cleared.
    saved_.Car(kTrafficCar, {22, 20}, kEast, kBurning).Word(kBurnTimer, 100_fx);
    saved_.Car(kFireEngine, {26, 30}, kWest).Word(kState, 5).At(kTarget, {25, 30});
    saved_.Car(kAmbulance, {25, 40}, kEast).Word(kState, 4).At(kTarget, {40, 22});
    Restore(saved_);
    CreateMission(MissionKind::kMedevac);
    Run(3);
    ClearCityLife();
    for (int x = 0; x < kCitySide; ++x) {
        // Movers hang in a chain from their cell, so a null head in every cell means that nothing
        // is left linked anywhere in the city.
        for (int y = 0; y < kCitySide; ++y) ASSERT_EQ(CellAt({x, y}).movers, nullptr) << x << ", " << y;
    }
    EXPECT_EQ(CellAt(kHouse).objects->next->next, nullptr) << "the house and its plot";
    EXPECT_FALSE(CellAt(kHouse).flags & CellFlag::kBurning);
    EXPECT_EQ(FindMapMarker(kAmbulance), nullptr);
    PopulateCity();
    EXPECT_EQ(GetSelectedMission(), nullptr);
}

}  // namespace
}  // namespace tarmavox
