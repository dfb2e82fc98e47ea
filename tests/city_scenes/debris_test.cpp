// Debris, and the city's objects.
#include <map>

#include "game/citylife/effects/city_objects.h"
#include "game/citylife/effects/smoke.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

// 504 and 510 are debris types, the other three are sounds.
constexpr int kCone = 504, kMoo = 93, kCowLands = 94, kConeHit = 91, kSplinter = 510;

class DebrisScene : public Scene {
protected:
    // The result of CreateDebris is dereferenced at once, so this needs a type that can be created
    // and room for one more object.
    DebrisObject& Put(int type, Vector3 const& place, Vector3 const& velocity = {}) {
        DebrisObject& object = *CreateDebris(type);
        object.SetPosition(place);
        object.SetVelocity(velocity);
        return object;
    }
    DebrisObject& PutCow(Vector3 const& place) {
        DebrisObject& cow = Put(kCow, place);
        // ChooseDebrisType can return null, so {5, 5} has to be a tile that yields a kind, as the
        // bare meadow does here.
        cow.SetKind(*ChooseDebrisType({5, 5}));
        cow.SetBounceDamping(1.5);
        return cow;
    }
};

TEST_F(DebrisScene, ARammedCowFliesMoosLandsAndStandsElsewhere) {
    EnterBare(*FlatCity());
    Vector3 const meadow = Above({64, 63});
    DebrisObject const& cow = PutCow(meadow);
    PutCar(Above({64, 64}), 0);
    Photograph("cow_stands");
    // The comma sets the speed anew at each step before the cow is looked at, so the car cannot
    // slow down on its way.
    ASSERT_TRUE(StepUntil(5, [&] { return car->speed = 60, cow.IsFlying(); }));
    EXPECT_TRUE(IsSoundPlaying(kMoo));
    Step(5);
    Photograph("cow_flies");
    EXPECT_GT(cow.Position().y, meadow.y + 1_fx);
    // The count does not rise while the cow is in the air; it is 1 once the cow has landed and
    // stood for a while.
    EXPECT_EQ(GetCowsFragged(), 0);

    ASSERT_TRUE(StepUntil(5, [&] { return !cow.IsFlying(); }));
    EXPECT_TRUE(IsSoundPlaying(kCowLands));
    Vector3 const elsewhere = cow.Position();
    Step(100);
    EXPECT_EQ(GetCowsFragged(), 1);
    EXPECT_GT(FixedDistance(elsewhere, meadow), 500_fx);
    // Five seconds after landing the cow must be at exactly the same place, with no creeping or
    // sinking.
    EXPECT_EQ(cow.Position(), elsewhere);
    EXPECT_EQ(elsewhere.y, GetSurfaceTopAt(elsewhere.x, elsewhere.z));

    // The cow is exactly 20 units from the centre. A radius of 20 leaves it alone and 21 throws
    // it, so the distance must be less than the radius.
    BlastDebrisInRadius(elsewhere + Offset(20, 0, 0), 20);
    EXPECT_FALSE(cow.IsFlying());
    BlastDebrisInRadius(elsewhere + Offset(20, 0, 0), 21);
    EXPECT_TRUE(StepUntil(5, [] { return GetCowsFragged() == 2; }));
}

// A demolition goes on for seconds, and so does a car on a slick beside a meadow.
TEST_F(DebrisScene, ABlastThatLastsThrowsACowOnce) {
    EnterBare(*FlatCity());
    Vector3 const meadow = Above({64, 63});
    PutCamera(meadow + Offset(0, 20, -80), meadow);
    PutCow(meadow);
    // The blast is repeated at every step. If each one threw the cow afresh, it would not come
    // down and be counted within the five seconds.
    EXPECT_TRUE(StepUntil(5, [&] {
        BlastDebrisInRadius(meadow + Offset(10, 0, 0), 2000);
        return GetCowsFragged() == 1;
    }));
}

// A wreck lies about for two minutes, and there are only a hundred puffs for all.
TEST_F(DebrisScene, AWreckThatWasHitSmokesUntilItLiesStill) {
    EnterBare(*FlatCity());
    DebrisObject const& wreck = Put(kSplinter, Above({64, 63}));
    PutCamera(wreck.Position() + Offset(0, 20, -80), wreck.Position());
    BlastDebrisInRadius(wreck.Position() + Offset(10, 0, 0), 20);
    Step(20);
    EXPECT_GT(CountSmokePuffs(), 10);
    // The smoke has to end within 20 seconds, long before the wreck itself goes, so that the puffs
    // are free for others.
    EXPECT_TRUE(StepUntil(20, [] { return CountSmokePuffs() == 0; }));
}

TEST_F(DebrisScene, ACarParkedAgainstAConeIsSilent) {
    auto const city = FlatCity();
    // The road runs through {64, 64}, the tile asked for a kind below; the loop there repeats
    // until the answer is a cone, passing over null and other types.
    LayRoad(*city, {64, 50}, {64, 70});
    EnterBare(*city);
    CityObjectKind const* kind = nullptr;
    while (!kind || kind->type != kCone) kind = ChooseDebrisType({64, 64});
    PutCar(Above({64, 64}), 0);
    DebrisObject& cone = Put(kCone, car->Position() + Offset(0, 0, 8));
    cone.SetKind(*kind);
    Vector3 const place = cone.Position();
    // Two seconds of standing against the cone must neither sound a hit nor shift it by 2 units.
    Step(40);
    EXPECT_FALSE(IsSoundPlaying(kConeHit));
    EXPECT_LT(FixedDistance(cone.Position(), place), 2_fx);
    EXPECT_TRUE(StepUntil(1, [&] { return car->speed = 20, IsSoundPlaying(kConeHit); }));
}

TEST_F(DebrisScene, AWreckIsPushedByAnyCarButTheHiddenOneThatItIsLeftOf) {
    EnterBare(*FlatCity());
    PutCar(Above({64, 64}), 0);
    DebrisObject const& wreck = Put(kSplinter, car->Position() + Offset(0, 0, 8));
    // Gives the wreck a second to settle, so that its own fall is not taken for a push.
    Step(20);
    Vector3 const place = wreck.Position();
    // The dead car comes first because the driving one moves the wreck away from the place that
    // both are compared with.
    for (Life const life : {Life::kDead, Life::kDriving}) {
        car->life = life;
        car->speed = 60;
        Step(5);
        // One check serves both cases: the wreck has moved more than 2 units exactly when the car
        // is driving.
        EXPECT_EQ(FixedDistance(wreck.Position(), place) > 2_fx, life == Life::kDriving);
    }
}

TEST_F(DebrisScene, EachKindStandsWhereItBelongs) {
    EnterShippedCity("zezediza");
    std::map<int, int> counts;
    for (DebrisObject const* const object : Debris(501, 530)) {
        ++counts[object->Type()];
        Tile const tile = WorldToTile(object->Position());
        int const code = City().BuildMap[tile.x][tile.y];
        EXPECT_TRUE(object->Type() != kCow || code == 0 || IsRoadTile(code));
        // This holds both ways: types from 528 up stand on codes 238 and 239 alone, and nothing of
        // a lower type stands there.
        EXPECT_EQ(object->Type() >= 528, code == 238 || code == 239) << object->Type();
        // Photographs the second object of each type, so each type gets one picture at most.
        if (counts[object->Type()] == 2)
            Photograph("object" + std::to_string(object->Type()), object->Position() + Offset(10, 9, -20),
                       object->Position() + Offset(0, 3, 0));
    }
    EXPECT_GT(counts.size(), 9u);
    EXPECT_GT(counts[kCow], 10);
    EXPECT_GT(counts[kCone], 10);
    // Cones are set out in fours.
    EXPECT_EQ(counts[kCone] % 4, 0);

    Step(100);
    for (DebrisObject const* const object : Debris(501, 530)) EXPECT_EQ(object->Velocity(), Vector3());
}

TEST_F(DebrisScene, ANetworkGameHasNoCityObjects) {
    EnterShippedCity("zezediza");
    ASSERT_FALSE(Debris(501, 530).empty());
    SetSinglePlayer(false);
    // The objects go at the next step after the switch, and entering the city again does not bring
    // them back.
    Step();
    EXPECT_TRUE(Debris(501, 530).empty());
    EnterShippedCity("zezediza");
    EXPECT_TRUE(Debris(501, 530).empty());
}

TEST_F(DebrisScene, WhatShattersLeavesTwoToSixSmokingPieces) {
    EnterBare(*FlatCity());
    for (int round = 0; round < 20; ++round) {
        // Clears the pieces of the round before, which live for seconds and would be counted
        // again.
        InitDebris();
        Put(kSplinter, Above({64, 63}, 30)).SetShatters(true);
        ASSERT_TRUE(StepUntil(2, [] { return Debris(kSplinter).empty(); }));
        EXPECT_GE(Debris(347, 350).size(), 2u);
        EXPECT_LE(Debris(347, 350).size(), 6u);
    }
    // 121 steps, just over the six seconds within which the last pieces must vanish.
    Step(6 * 20 + 1);
    EXPECT_TRUE(Debris(347, 350).empty());
}

TEST_F(DebrisScene, APieceBouncesAsHighAsItsRestitutionLetsIt) {
    EnterBare(*FlatCity());
    DebrisObject &rubber = Put(kSplinter, Above({64, 62}, 40)), &clay = Put(kSplinter, Above({65, 62}, 40));
    clay.SetRestitution(-.1);
    ASSERT_TRUE(StepUntil(2, [&] { return rubber.Velocity().y > 0_fx; }));
    // Both fall 40 units onto flat ground and bounce in the same step, so their upward speeds
    // compare as their restitutions do. A ratio of 7 to clay's -0.1 means -0.7 for a piece left at
    // its default.
    EXPECT_NEAR((rubber.Velocity().y / clay.Velocity().y).ToDouble(), 7, .1);
}

TEST_F(DebrisScene, WaterTakesWhatTouchesIt) {
    auto const city = FlatCity();
    Flood(*city, {50, 40}, {80, 62});
    EnterBare(*city);
    Put(kSplinter, Above({64, 58}, 30));
    DebrisObject const& cow = PutCow(Above({64, 58}, 30));
    // After half a second both are still in the air; the next 20 steps take them to the water.
    Step(10);
    EXPECT_EQ(Debris(kSplinter).size(), 1u);
    Step(20);
    EXPECT_TRUE(Debris(kSplinter).empty());
    // The cow is not removed like the splinter but must turn up on a tile that is not water.
    Tile const tile = WorldToTile(cow.Position());
    EXPECT_FALSE(IsWaterTerrain(City().TerrainMap[tile.x][tile.y]));
}

TEST_F(DebrisScene, AWreckStaysInItsTunnelBelowTheHighwayAndInTheDriveThrough) {
    EnterShippedCity("zezediza");
    for (Tile const tile : {Tile{98, 25}, Tile{84, 74}, Tile{25, 59}}) {
        Vector3 place = Above(tile);
        // Above gives a height at least 20 units over the road here, so the road's own height has
        // to be looked up. Only the first tile, the one with y 25, takes it from the overpass
        // deck.
        Fixed const road = tile.y == 25 ? GetOverpassDeckHeight(tile) : GetTerrainHeight(place.x, place.z);
        ASSERT_LT(road + 20_fx, place.y);
        // Starting 8 units above the road puts the wreck below whatever covers it; a wreck lifted
        // to the upper surface would fail the check.
        place.y = road + 8_fx;
        PutCamera(place + Offset(30, 0, 0), place);
        DebrisObject const& wreck = Put(kSplinter, place);
        Step(60);
        EXPECT_NEAR((wreck.Position().y - road).ToDouble(), .5, 1) << tile.x;
    }
}

TEST_F(DebrisScene, BurstsAreThrownOnlyNearTheCameraAndCannotBeBlasted) {
    EnterBare(*FlatCity());
    // Too far from the camera at 600 units, and below it a negative count: neither may throw
    // anything.
    BurstDebris(View().cameraPosition + Offset(0, 0, 600), 10, 20);
    BurstDebris(View().cameraPosition, -1, 20);
    EXPECT_EQ(CountRandomDebris(), 0);

    BurstDebrisAlong(Above({64, 63}), Offset(1, 0, -1), 30, 20);
    BlastDebrisInRadius(Above({64, 63}), 100);
    // None of these serials may disturb the 30 scraps or fail.
    for (int const serial : {-1, 30, 40000}) BlastDebrisObject(serial, {});
    ASSERT_EQ(CountRandomDebris(), 30);
    for (DebrisObject const* const scrap : Debris(kRandomDebris)) {
        // The x part of the direction spreads the speeds from 0 to 40, while the negative z part
        // gives exactly 0.
        EXPECT_TRUE(scrap->Velocity().x >= 0_fx && scrap->Velocity().x <= 40_fx &&
                    scrap->Velocity().z == 0_fx);
        EXPECT_TRUE(scrap->Item().flags & MoverFlag::kUntouchable);
    }
    Step(20);
    EXPECT_EQ(CountRandomDebris(), 30);
    // The scraps last through 20 steps and are gone at the 21st, a life of about one second.
    Step();
    EXPECT_EQ(CountRandomDebris(), 0);
}

}  // namespace
}  // namespace tarmavox
