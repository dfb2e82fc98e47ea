// What a car shows when it comes to harm.
#include <set>

#include "game/citylife/city_life.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/vehicles/car/car_model.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

constexpr int kWheel = 408;

struct Place {
    char const* name;
    Tile tile;
    int heading;
};

// Each test here runs once for every Place listed at the instantiation, which also gives the run
// its name.
class WreckScene : public Scene, public testing::WithParamInterface<Place> {};

TEST_P(WreckScene, ADestroyedCarExplodesAndLeavesItsShell) {
    EnterShippedCity("zezediza");
    InitDebris();
    Vector3 const place = Above(GetParam().tile);
    PutCar(place, GetParam().heading);
    Step(10);
    // Setting the state directly skips the damage that would lead to it; the explosion must then
    // follow within a second.
    car->life = Life::kDying;
    ASSERT_TRUE(StepUntil(1, CountExplosions));

    ASSERT_EQ(Debris(kWheel).size(), 4u);
    ASSERT_EQ(CountRandomDebris(), 160);
    DebrisObject const* const shell = FindDebris(0);
    // Keeps the shell whole so that its flight and rest can be followed to the end. FindDebris
    // gives only a const pointer, hence the cast.
    const_cast<DebrisObject*>(shell)->SetShatters(false);
    int pictures = 0, mostSparks = 0;
    // One round is one step, so the 9 expected below is how many steps the explosions last.
    // Pictures are taken in rounds 1, 4 and 7.
    for (; CountExplosions() > 0; ++pictures, Step()) {
        ASSERT_TRUE(GetNearbyExplosion());
        EXPECT_LT(GetNearbyExplosion()->distance, 256_fx);
        mostSparks = std::max(mostSparks, CountProjectiles(ProjectileKind::kSpark));
        if (pictures % 3 == 1) Photograph(std::string(GetParam().name) + std::to_string(pictures));
    }
    EXPECT_EQ(pictures, 9);
    EXPECT_EQ(mostSparks, 14);
    EXPECT_GT(shell->Position().y, place.y + 2_fx);
    EXPECT_GT(CountSmokePuffs(), 4 * 8);
    Step(10);
    Photograph(std::string(GetParam().name) + "_after");

    // After eight more seconds the wheels, loose pieces and smoke must be gone, while the same
    // shell lies still within 6 units of where the car stood.
    Step(8 * 20);
    ASSERT_EQ(FindDebris(0), shell);
    EXPECT_LT(FixedDistance(shell->Position(), place), 6_fx);
    EXPECT_EQ(shell->Velocity(), Vector3());
    EXPECT_TRUE(Debris(kWheel).empty());
    EXPECT_EQ(CountRandomDebris() + CountSmokePuffs(), 0);
    EXPECT_FALSE(GetNearbyExplosion());
    Photograph(std::string(GetParam().name) + "_shell");
}

INSTANTIATE_TEST_SUITE_P(Places, WreckScene,
                         testing::Values(Place{"street", {74, 69}, 0}, Place{"bridge", {59, 60}, 900}),
                         [](auto const& info) { return info.param.name; });

using HarmScene = Scene;

TEST_F(HarmScene, AnExplosionShakesTheCamera) {
    EnterBare(*FlatCity());
    PutCar(Above({64, 64}), 0);
    // Gives the follow camera two seconds to come to rest. The check below confirms it, so any
    // later movement is due to the explosion.
    Step(40);
    Vector3 const calm = View().cameraPosition;
    Step();
    ASSERT_LT(FixedDistance(View().cameraPosition, calm), 0.01_fx);
    SpawnExplosion(Above({64, 61}), 64);
    Fixed most;
    // The comma keeps both parts in the loop: step, then keep the greatest distance so far.
    for (int step = 0; step < 9; ++step) Step(), most = Max(most, FixedDistance(View().cameraPosition, calm));
    EXPECT_GT(most, 0.3_fx);
}

TEST_F(HarmScene, ADamagedEngineSmokes) {
    EnterShippedCity("zezediza");
    PutCar(Above({74, 69}), 0);
    Step(40);
    EXPECT_EQ(CountSmokePuffs(), 0);
    // Nine tenths of the limit: badly damaged, but short of the most it can take.
    car->engine.SetDamage(car->engine.GetMaxDamage() * 9 / 10);
    EXPECT_TRUE(StepUntil(30, [] { return CountSmokePuffs() > 0; }));
    Step(10);
    Photograph("engine_smoke");
}

TEST_F(HarmScene, ACarInWaterThrowsSpray) {
    auto const city = FlatCity();
    // The water ends at row 62, so the car starts on dry land three rows away and drives in.
    Flood(*city, {50, 40}, {80, 62});
    EnterBare(*city);
    PutCar(Above({64, 65}), 0);
    EXPECT_TRUE(StepUntil(10, [&] {
        // Renewed before every step, so the water can't bring the car to a halt before it sprays.
        car->speed = 50;
        return CountSmokePuffs() > 3;
    }));
    Photograph("spray");
}

TEST_F(HarmScene, EachKindOfSmokeHasItsLookAndItsRise) {
    EnterBare(*FlatCity());
    PutCamera(Above({64, 65}, 10), Above({64, 64}, 14));
    struct {
        // The rise is in tenths of a unit over two steps: 25 means 2.5.
        int kind, rise;
    } const cases[] = {{0, 10}, {1, 25}, {2, 17}, {3, 13}, {4, 30}, {5, 25}, {7, 15}, {INT32_MIN + 5, 15},
                       {101, 1}};
    std::set<Texture const*> looks;
    for (auto const& c : cases) {
        // The case's index sets the puffs 9 units apart, from -30 to 42, so they stand side by
        // side in the picture.
        Vector3 const start = Above({64, 64}) + Offset(9 * static_cast<int>(&c - cases) - 30, 0, 0);
        SpawnSmokePuff(start, c.kind);
        // Relies on the newest mover being first in its cell's chain.
        CellItem const& puff = *CellAt(start.x, start.z).movers;
        for (VRFace const& face : puff.object->faces)
            if (!face.IsHidden()) looks.insert(face.texture);
        Step(2);
        EXPECT_NEAR((puff.position.y - start.y).ToDouble(), c.rise / 10., .01) << c.kind;
    }
    // Nine kinds share five textures, so some differ only in their rise.
    EXPECT_EQ(looks.size(), 5u);
    Photograph("smoke_kinds");
}

TEST_F(HarmScene, FullPoolsDropWhatComesAndARestartEmptiesTheCells) {
    EnterBare(*FlatCity());
    // The <= asks for one more than the pool holds; the extra one must be dropped, leaving the
    // count at its limit. Only odd rounds ask for sparks.
    for (int i = 0; i <= kMostExplosions; ++i) SpawnExplosion(Above({64, 62}), i % 2 ? 64 : kNoSparks);
    for (int i = 0; i <= kMostPuffs; ++i) SpawnSmokePuff(Above({64, 62}), i);
    EXPECT_EQ(CountExplosions(), kMostExplosions);
    EXPECT_EQ(CountSmokePuffs(), kMostPuffs);
    EXPECT_EQ(CountRandomDebris(), kMostRandomDebris);
    EXPECT_EQ(CreateDebris(kRandomDebris), nullptr);
    Step(2);
    EXPECT_EQ(CountProjectiles(ProjectileKind::kSpark), 70);
    EXPECT_GT(CountPixelsOfMovers(), 2000);
    ClearCityLife();
    // Counts in the cells rather than the pools, so a puff or spark left hanging in a chain would
    // show.
    EXPECT_EQ(CountMovers(), 0);
}

}  // namespace
}  // namespace tarmavox
