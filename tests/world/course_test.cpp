/*
 * Checks the course laid over a city: the route through its checkpoints, packages and special
 * pickups, deliveries, bombs and the marks on the map. The fixture loads the sample city, builds
 * terrain and cells, and installs a FakeHost that supplies the game's settings and records what
 * the course asks for. Most tests call Course().Build() and then drive time with UpdatePickups,
 * where 20 calls make a second. Course(), city and cells are global, so pickups are removed after
 * each test.
 */
#include "game/world/course/course.h"

#include <gtest/gtest.h>

#include "game/world/cells.h"
#include "game/world/course/course_host.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_world.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// Plays both the course's host and the weapons interface, since Weapons() returns the object
// itself. The first group of fields is set by tests and read by the course; the later ones mostly
// record its calls. The overrides that do nothing only satisfy the interface.
struct FakeHost : QuietCourseHost, IWeaponTarmavoxInterface {
    std::vector<Tile> checkpoints;
    int laps = 0, density = 0, interval = 0;
    bool singlePlayer = true, guest = false;

    std::vector<ServerEvent> events;
    std::vector<std::pair<PackItem, int>> packs;
    // Two blank records for HitTest to hand out, so a blast has something to report.
    std::vector<HitRecord> hits{2}, reported;
    std::vector<Tile> demolished;
    int explosions = 0;
    int figuresMoved = 0;
    double multiplier = -1;

    std::vector<Tile> Checkpoints() const override { return checkpoints; }
    int LapCount() const override { return laps; }
    bool IsSinglePlayerGame() const override { return singlePlayer; }
    bool IsGuest() const override { return guest; }
    int GetPackageDensity() const override { return density; }
    int GetPackageInterval() const override { return interval; }
    int GetCoursePackageDensity() const override { return density; }
    void SetPackMultiplier(double percent) override { multiplier = percent; }
    void PostEvent(ServerEvent const& event) override { events.push_back(event); }
    void SpawnAmmoPack(PackItem item, int amount, GroundPoint) override { packs.push_back({item, amount}); }
    void DemolishArea(Tile tile, int) override { demolished.push_back(tile); }
    void MoveFarthestFigureTo(GroundPoint) override { ++figuresMoved; }
    IWeaponTarmavoxInterface* Weapons() override { return this; }

    // The caller gets a pointer into hits, so that vector must not change size while the records
    // are in use.
    int HitTest(ITarmavoxObjectInterface*, HitRecord** records) override {
        *records = hits.data();
        return static_cast<int>(hits.size());
    }
    void ReportHit(HitRecord const* hit) override { reported.push_back(*hit); }
    void PostExplosion(double, double, double, int, int, int) override { ++explosions; }

    ITarmavoxObjectInterface* CreateObject(int) override { return nullptr; }
    void DestroyObject(ITarmavoxObjectInterface*) override {}
    int BlastTest(ITarmavoxObjectInterface*, HitRecord**) override { return 0; }
    void PostSmoke(double, double, double, int) override {}
    void SpawnDebris(double, double, double, int, int) override {}
    void SpawnDebrisAlong(double, double, double, double, double, double, int, int) override {}
    void Reserved(std::int32_t const[15]) override {}
    void PlayWorldSound(int, double, double, double) override {}
    void LoopWorldSound(int, double, double, double) override {}
    void StopWorldSound(int) override {}
    int RegisterItem(UniqueId const*, ItemDesc const*, UniqueId const*) override { return 0; }
    void RegisterAmmoType(AmmoTypeDesc const*) override {}
    char const* GetWeaponsFolder() override { return ""; }
    void SinCosDegrees(double, double*, double*) override {}
    double GetGravityStep() override { return 0; }
    double GetGroundHeight(double, double, double) override { return 0; }
    void CreateFlashPool() override {}
    void ShowFlash(double, double, double, double, double, double) override {}
    void HideFlashes() override {}
    void DestroyFlashPool() override {}
    double GetPlayerFrontDistance() override { return 0; }
    double GetPlayerRearDistance() override { return 0; }
    int GetLanguageStringId(int id) override { return id; }
    double GetInterfaceVersion() override { return 0; }
    int GetTargetPosition(double*, double*, double*) override { return 0; }
    int QueryReserved(std::int32_t, std::int32_t) override { return 0; }
};

class CourseTest : public testing::Test {
protected:
    CourseTest() {
        SetCourseHost(&host_);
        SetCity(*SampleCity());
        BuildTerrain();
        BuildCellGrid();
    }
    ~CourseTest() override {
        // Has to run while the fake host and the models still exist. Otherwise pickups would stay
        // in the shared course and turn up in the next test.
        Course().RemoveAllPickups();
        SetCourseHost(&quietCourseHost);
    }
    static int MoversAt(Tile tile) {
        int count = 0;
        // Counts everything in the cell's list, whatever its kind, so tests use tiles where
        // nothing else stands.
        for (CellItem const* item = CellAt(tile).movers; item; item = item->next) ++count;
        return count;
    }

    TestModels models_;
    FakeHost host_;
};

TEST_F(CourseTest, ARaceGoesThroughItsCheckpointsAndRound) {
    // Each leg is 10 tiles long, so the way through all three has 20 steps and 21 tiles with the
    // start.
    host_.checkpoints = {{10, 10}, {20, 10}, {20, 20}};
    struct {
        int laps;
        bool singlePlayer;
        std::size_t length;
        int markers;
    } const cases[] = {
        {3, true, 41, 2},
        {1, true, 21, 2},
        {0, true, 21, 0},
        {3, false, 21, 0},
    };
    for (auto const& c : cases) {
        host_.laps = c.laps;
        host_.singlePlayer = c.singlePlayer;
        // The same course is built again for each case. The marker count stays at 2 and then drops
        // to 0, so every build must first clear the markers of the one before.
        EXPECT_TRUE(Course().Build());
        EXPECT_EQ(Course().Route().size(), c.length) << c.laps << " laps";
        EXPECT_EQ(MoversAt({20, 20}), c.markers) << c.laps << " laps";
    }
    EXPECT_EQ(Course().Checkpoints()[2], (RouteStep{{20, 20}, 2}));
}

TEST_F(CourseTest, UnreachableCheckpointsStopTheCourse) {
    // The last two tiles lie off the map, which ends at 127.
    for (Tile const tile : {Tile{0, 0}, Tile{5000, 10}, Tile{10, 128}}) {
        host_.checkpoints = {{10, 10}, {20, 10}, tile};
        EXPECT_FALSE(Course().Build());
        // The leg that could be reached remains: 10 steps and the start make 11 tiles.
        EXPECT_EQ(Course().Route().size(), 11u);
    }
    host_.checkpoints = {};
    // No checkpoints at all is a valid course, not a failure.
    EXPECT_TRUE(Course().Build());
}

TEST_F(CourseTest, DirectionsLookAhead) {
    RoadPath path{{{5, 5}}, {{6, 5}}};
    ComputeRouteDirections(path);
    // Each step packs four directions of two bits, the nearest in the lowest bits. Here +x is 1,
    // and 01 four times is 0x55. Past the end the last direction repeats, which also gives the
    // final tile a value.
    EXPECT_EQ(path[0].lookAhead, 0x55u);
    EXPECT_EQ(path[1].lookAhead, 0x55u);
    path = {{{5, 5}}, {{5, 4}}, {{6, 4}}, {{6, 5}}, {{5, 5}}};
    ComputeRouteDirections(path);
    // The loop goes toward lower y, higher x, higher y and lower x, which are 0, 1, 2 and 3.
    // Packed, that is 0 + 4 + 32 + 192 = 0xE4.
    EXPECT_EQ(path[0].lookAhead, 0u | 1 << 2 | 2 << 4 | 3 << 6);
    // From here only the step toward lower x is left, and 3 repeated four times fills all eight
    // bits.
    EXPECT_EQ(path[3].lookAhead, 0xFFu);
}

TEST_F(CourseTest, APackageIsPlacedFoundAndTaken) {
    Course().Build();
    Course().AddPickupAt({15, 10});
    // Column 200 is outside the city, so the call must be ignored and not touch the marks.
    Course().AddPickupAt({200, 10});  // another player's mistake
    EXPECT_EQ(Course().Pickups().size(), 1u);
    EXPECT_EQ(Course().MapMarks()[15][10], 1);
    EXPECT_EQ(MoversAt({15, 10}), 1);
    GroundPoint const centre = TileCentre({15, 10});
    Vector3 const lying{centre.x, CellOrigin(CellAt({15, 10})).y + 1_fx, centre.z};
    // The reach is strictly less than 10 units: 9.9 finds the package, exactly 10 does not.
    EXPECT_TRUE(Course().FindPickupAt({15, 10}, lying + Vector3{9.9_fx, 0_fx, 0_fx}));
    EXPECT_FALSE(Course().FindPickupAt({15, 10}, lying + Vector3{10_fx, 0_fx, 0_fx}));

    CoursePickup const taken = Course().TakePickupAt({15, 10});
    // The amount is not fixed; it may be anything from 100 to 299, and the text has to quote the
    // same number.
    EXPECT_GE(taken.value, 100);
    EXPECT_LT(taken.value, 300);
    EXPECT_EQ(taken.texts[3], std::to_string(taken.value) + " Bucks");
    EXPECT_FALSE(Course().HasPickupAt({15, 10}));
    EXPECT_EQ(Course().MapMarks()[15][10], 0);
    EXPECT_EQ(MoversAt({15, 10}), 0);
    // Taking from an empty tile is allowed and returns a pickup of kind 0.
    EXPECT_EQ(Course().TakePickupAt({15, 10}).kind, 0u);
}

TEST_F(CourseTest, SpecialPickupsAreItemsOrBombs) {
    CoursePickup pickup;
    pickup.tile = {15, 10};
    pickup.kind = kSpecialPickup;
    // All four go on the same tile. Two of them reach the host as ammo packs, and the other two
    // stay in the course's own list.
    for (int const value : {0, 7, 12, 13}) {
        pickup.value = value;
        Course().PlacePickupMarker(pickup);
    }
    EXPECT_EQ(host_.packs, (std::vector<std::pair<PackItem, int>>{{PackItem::kMonkeyWrench, 600},
                                                                  {PackItem::kBatteryPack, 25}}));
    EXPECT_EQ(Course().Pickups().size(), 2u);
}

TEST_F(CourseTest, PackagesAppearUntilThereAreEnough) {
    Course().Build();
    host_.density = 2;
    host_.interval = 1;
    // Two packages for every hundred road tiles, rounded down. It must exceed 5, or the first
    // check below would meet the limit instead of the pace.
    std::size_t const most = Course().RoadTileCount() * 2 / 100;
    ASSERT_GT(most, 5u);
    // With an interval of 1 a package appears every 20 steps, so 100 steps give 5.
    for (int step = 0; step < 5 * 20; ++step) Course().UpdatePickups();
    EXPECT_EQ(Course().Pickups().size(), 5u);
    for (int step = 0; step < 100 * 20; ++step) Course().UpdatePickups();
    EXPECT_EQ(Course().Pickups().size(), most);
    // Each package placed is announced by one event, which is how other players learn of it.
    EXPECT_EQ(host_.events.size(), most);
    EXPECT_EQ(host_.events[0].data[1], static_cast<std::uint32_t>(Course().Pickups().front().tile.x));

    // A guest places none by itself: after 100 steps, time enough for five, the gap left by the
    // taken package is still open.
    host_.guest = true;
    Course().TakePickupAt(Course().Pickups().front().tile);
    for (int step = 0; step < 100; ++step) Course().UpdatePickups();
    EXPECT_EQ(Course().Pickups().size(), most - 1);
}

TEST_F(CourseTest, ACityOfPowerLinesStillHasARoadToPick) {
    SetCity(*FlatCity());
    // Thirty tiles of code 69 against a single 29. The pick must pass over all of them and find
    // the one road tile every time.
    for (int x = 10; x < 40; ++x) City().BuildMap[x][20] = 69;
    City().BuildMap[50][20] = 29;
    Course().Build();
    for (int pick = 0; pick < 20; ++pick) EXPECT_EQ(Course().PickRandomRoadTile(), (Tile{50, 20}));
    SetCity(*FlatCity());
    // Without any road the search has to end with nothing instead of going on. The course is not
    // built again here, so the pick must look at the present map.
    EXPECT_EQ(Course().PickRandomRoadTile(), std::nullopt);
}

TEST_F(CourseTest, ADeliveredBombGoesOffAfterFiveSeconds) {
    Course().Build();
    CoursePickup bomb;
    bomb.kind = kSpecialPickup;
    // Density is 0 in this test, so no packages appear and the only mover on the tile is the
    // waiting figure.
    bomb.destination = Course().SpawnDropOff();
    EXPECT_EQ(MoversAt(bomb.destination), 1);
    Course().FinishDelivery(bomb);
    EXPECT_EQ(host_.figuresMoved, 1);
    EXPECT_EQ(MoversAt(bomb.destination), 1);  // now the bomb
    // Five seconds are 100 steps. The bomb is still there after the hundredth and goes off in the
    // one after it.
    for (int step = 0; step < 100; ++step) Course().UpdatePickups();
    EXPECT_TRUE(host_.demolished.empty());
    Course().UpdatePickups();
    EXPECT_EQ(host_.demolished, std::vector{bomb.destination});
    EXPECT_EQ(host_.explosions, 8);
    // One for each record from HitTest, with the points filled in by the course.
    ASSERT_EQ(host_.reported.size(), 2u);
    EXPECT_EQ(host_.reported[0].points, 1500);
    EXPECT_EQ(MoversAt(bomb.destination), 0);
}

// On the deck of a highway, not on the street below.
TEST_F(CourseTest, WhoWaitsForAPackageStandsOnTheRoad) {
    SetCity(*FlatCity());
    City().BuildMap[50][20] = 73;
    // The fixture built its cells from the sample city. They have to be built again to take in the
    // new map, or the height below would come from an old cell.
    BuildCellGrid();
    Course().Build();
    // The only road in the city, so the random choice has just this result.
    ASSERT_EQ(Course().SpawnDropOff(), (Tile{50, 20}));
    CityCell const& cell = CellAt(Tile{50, 20});
    ASSERT_NE(cell.movers, nullptr);
    EXPECT_EQ(cell.movers->position.y, CellOrigin(cell).y + 60_fx);
}

TEST_F(CourseTest, TheMapShowsARoute) {
    Course().Build();
    Course().AddPickupAt({30, 10});
    Course().MarkRouteTiles({10, 10}, {14, 10}, StartLevel::kGround);
    EXPECT_EQ(Course().MapMarks()[14][10], 1);
    // Marking a route must leave the marks of packages alone.
    EXPECT_EQ(Course().MapMarks()[30][10], 1);
    // No route leads from {0, 0}, and the failed search keeps the earlier route on the map.
    Course().MarkRouteTiles({0, 0}, {14, 10}, StartLevel::kGround);
    EXPECT_EQ(Course().MapMarks()[14][10], 1);
    Course().ResetMapMarks();
    EXPECT_EQ(Course().MapMarks()[14][10], 0);
}

TEST_F(CourseTest, BombsAndDropOffsStayBehindWithTheirCourse) {
    Course().Build();
    CoursePickup bomb;
    bomb.kind = kSpecialPickup;
    bomb.destination = Course().SpawnDropOff();
    // Starts the bomb's five seconds. The second drop-off is then still open when the course is
    // built anew.
    Course().FinishDelivery(bomb);
    Tile const dropOff = Course().SpawnDropOff();
    Course().Build();
    EXPECT_EQ(MoversAt(dropOff), 0);
    // More than the 101 steps after which the bomb would have gone off, so an empty list shows
    // that Build dropped it.
    for (int step = 0; step < 120; ++step) Course().UpdatePickups();
    EXPECT_TRUE(host_.demolished.empty());
}

}  // namespace
}  // namespace tarmavox
