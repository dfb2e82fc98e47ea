// Fires and the vehicles that come to them, as a saved game brings them back.
#include "game/citylife/city_life.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/traffic/traffic.h"
#include "game/formats/tile_codes.h"
#include "tests/city_scenes/scene.h"
#include "tests/citylife/saved_town.h"

namespace tarmavox {
namespace {

using EmergencyScene = Scene;

TEST_F(EmergencyScene, TheFireEngineSpraysAHouseWhileACarBurnsOut) {
    auto const town = SmallTown();
    PlaceBuilding(*town, {24, 28}, 150, 2);
    EnterBare(*town);
    SavedTown saved;
    saved.Car(kFireEngine, {29, 30}, 3).Word(SavedCar::kState, 4).At(SavedCar::kTarget, {25, 30});
    saved.Car(kTrafficCar, {23, 30}, 1, CarFlag::kBurning).Word(SavedCar::kBurnTimer, 20_fx);
    saved.Flame(0, {24, 28}, 30_fx).Word(60, 32_fx).Word(68, -48_fx);
    RestoreCityLife(*KIFF::FromBytes(saved.ToBytes()));
    LightCityLife();
    PutCamera(Above({28, 31}, 30), Above({25, 30}, 15));
    Step(30);
    Photograph("engine-comes");
    ASSERT_TRUE(StepUntil(15, [] { return CountProjectiles(ProjectileKind::kLongJet) > 50; }));
    Photograph("engine-sprays");
    Photograph("car-burns", Above({23, 31}, 15), Above({23, 30}, 8));
    EXPECT_GT(CountPixelsOfMovers(), 500);
    ASSERT_TRUE(StepUntil(30, [] { return CountFlames() == 0; }));
    EXPECT_FALSE(GetTrafficVehicle(kTrafficCar)->IsPlaced());
    Step(5);
    Photograph("house-falls");
    Step(100);
    Photograph("rubble");
}

TEST_F(EmergencyScene, AnyBuildingCanBeSeenToBurn) {
    auto const city = FlatCity();
    auto const plotOf = [](int code) { return Tile{4 + 10 * (code % 12), 4 + 10 * ((code - 112) / 12)}; };
    for (int code = 112; code < 256; ++code) PlaceBuilding(*city, plotOf(code), code, GetTileFootprint(code));
    EnterBare(*city);
    for (int code = 112; code < 256; ++code) {
        ResetFires();
        if (!IgniteBuilding(plotOf(code), -1)) continue;
        Vector3 const flame = Flames()[0].source.position + Offset(0, 20, 0);
        Vector3 outward = Flames()[0].offset;
        FixedNormalize(outward);
        PutCamera(flame + outward * 200_fx, flame);
        Photograph("burning" + std::to_string(code));
        EXPECT_GT(CountPixelsChangedBy(ResetFires), 500) << code;
    }
}

}  // namespace
}  // namespace tarmavox
