/*
 * Runs city scenes at 20 steps a second and checks how boats cruise, sink, return and load from a
 * save. Boats 1 and 2 set out by themselves, while the drifting boat 0 comes from CreateBoats or
 * LoadBoats. GetBoatItem gives the drifting boat's item, or null while there is none.
 */
#include "game/citylife/transit/boats.h"

#include <set>

#include "game/citylife/cell_effects.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/world/world_settings.h"
#include "tests/city_scenes/saved_records.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

class BoatScene : public Scene {
protected:
    void EnterLake() {
        auto const city = FlatCity();
        Flood(*city, {50, 40}, {80, 62});
        EnterBare(*city);
    }
};

TEST_F(BoatScene, TwoBoatsCruiseWithWakesAndNeverLeaveTheWater) {
    EnterShippedCity("zezediza");
    PutCamera(Above({59, 60}, 12), Above({59, 50}, 12));  // on a bridge
    ASSERT_TRUE(StepUntil(11, [] { return GetBoat(1)->IsRunning() && GetBoat(2)->IsRunning(); }));
    std::set<std::pair<int, int>> visited;
    int wakes = 0;
    for (int step = 0; step < 10 * 60 * 20; ++step) {
        Step();
        // The comparison adds 0 or 1, so this counts steps that show a wake, not wakes.
        wakes += CountProjectiles(ProjectileKind::kWake) > 0;
        ASSERT_FALSE(GetBoatItem());
        for (BoatClass const* const boat : {GetBoat(1), GetBoat(2)}) {
            if (!boat->IsRunning()) continue;
            Tile const tile = boat->Item().GetTile();
            ASSERT_TRUE(IsWaterTerrain(City().TerrainMap[tile.x][tile.y]));
            ASSERT_EQ(City().BuildMap[tile.x][tile.y], 0);
            visited.insert({tile.x, tile.y});
        }
        Vector3 const boat = GetBoat(1)->Item().position;
        if (step == 200) Photograph("boat", boat + Offset(70, 20, -70), boat);
    }
    EXPECT_GT(visited.size(), 60u);
    // 10800 of the 12000 steps, so a wake must be in sight nine tenths of the time.
    EXPECT_GT(wakes, 9 * 60 * 20);
}

TEST_F(BoatScene, ABlastSinksABoatAndAnotherComes) {
    EnterLake();
    BoatClass& boat = *GetBoat(1);
    ASSERT_TRUE(boat.SpawnNearTile({64, 55}));
    auto& item = const_cast<Mover&>(boat.Item());
    DispatchCellItemEffect(CellEffect::kAttention, nullptr, item);
    EXPECT_TRUE(boat.IsRunning());
    DispatchCellItemEffect(CellEffect::kBlast, nullptr, item);
    EXPECT_FALSE(boat.IsRunning());
    EXPECT_EQ(CountSmokePuffs(), 2);
    // Together the two waits place the return between 9.5 and 10.5 seconds after the sinking.
    EXPECT_FALSE(StepUntil(9.5, [&] { return boat.IsRunning(); }));
    EXPECT_TRUE(StepUntil(1, [&] { return boat.IsRunning(); }));
}

TEST_F(BoatScene, TheDriftingOneIsFourTimesAsFastInTheBusiestCity) {
    EnterLake();
    struct {
        int activityLevel;
        // Four times 2.5 is 10 and four times 4.25 is 17. Twenty steps make a second, so the
        // distance covered is the speed itself.
        double slowest, fastest;
    } const cases[] = {{1, 2.5, 4.25}, {4, 10, 17}};
    for (auto const& c : cases) {
        CitySettings().activityLevel = c.activityLevel;
        ASSERT_TRUE(CreateBoats(0));
        ASSERT_TRUE(GetBoat(0)->SpawnNearTile({64, 55}));
        Step();
        Vector3 const from = GetBoatItem()->position;
        Step(20);
        double const speed = FixedDistance(GetBoatItem()->position, from).ToDouble();
        EXPECT_GT(speed, c.slowest - .1) << c.activityLevel;
        EXPECT_LT(speed, c.fastest + .1) << c.activityLevel;
        // The boat must be gone before the next case creates its own.
        EXPECT_TRUE(StepUntil(60, [] { return !GetBoatItem(); }));
    }
}

TEST_F(BoatScene, ASavedBoatDriftsUntilItSinksAndOneOnLandIsLeftOut) {
    EnterLake();
    SavedRecord afloat(227);
    afloat.Flag(4)
        .Flag(5)
        .Put(43, 4_fx)
        .Put(47, 4_fx)
        .Put(51, Tile{64, 55})
        .Put(67, Tile{65, 55})
        .Put(87, 5_fx);
    afloat.Item(127, Above({64, 55}));
    // Tile {64, 70} lies south of the flooded area, though the tile at byte 51 still names the
    // lake. The other copy gets -9 in the tile at byte 67, which is off the map.
    SavedRecord const stranded = SavedRecord(afloat).Item(127, Above({64, 70})),
                      lost = SavedRecord(afloat).Put(67, -9);
    EXPECT_TRUE(LoadBoats(SavedGame({{"BOAT"_tag, afloat}, {"BOAT"_tag, stranded}, {"BOAT"_tag, lost}})));
    EXPECT_EQ(CountMovers(), 1);
    Step(99);
    ASSERT_TRUE(GetBoatItem());
    // 4 units a second for 99 twentieths of a second make 19.8.
    EXPECT_NEAR((GetBoatItem()->position.x - Above({64, 55}).x).ToDouble(), 19.8, .1);
    // The 5 seconds at byte 87 are 100 steps, so the boat is still there after 99 and gone after
    // 101.
    Step(2);
    EXPECT_FALSE(StepUntil(30, GetBoatItem));
}

}  // namespace
}  // namespace tarmavox
