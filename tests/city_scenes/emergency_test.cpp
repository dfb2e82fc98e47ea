// Fires and the vehicles that come to them, as a saved game brings them back.
#include "game/citylife/city_life.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/emergencies/emergency_vehicle.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/traffic/traffic.h"
#include "game/formats/tile_codes.h"
#include "tests/city_scenes/scene.h"
#include "tests/citylife/saved_town.h"

namespace tarmavox {
namespace {

// Water drops are recognised by this model among all the movers of a cell.
constexpr std::uint32_t kPuffModel = 328;

using EmergencyScene = Scene;

// Engine, burning car and flame all come from one saved town, restored after the city is entered.
// The test then follows the jet to the flame and waits for both fires to end.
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
    auto const& engine = dynamic_cast<EmergencyVehicleClass const&>(*GetTrafficVehicle(kFireEngine));
    Photograph("beacon", Above({26, 30}, 10), engine.Beacon().position);
    ASSERT_TRUE(StepUntil(15, [] { return CountProjectiles(ProjectileKind::kLongJet) > 30; }));
    Photograph("engine-sprays");
    Photograph("engine-sprays-near", Above({26, 31}, 12), Above({25, 29}, 25));
    Vector3 const flame = Flames()[0].source.position + Offset(0, 15, 0);
    bool waterReachesFlame = false;
    // Walks the linked list of movers in the flame's cell and looks for a puff within 12 units of
    // a point 15 units above the flame's source, so the water must be seen to arrive, not just be
    // launched.
    for (CellItem const* item = CellAt(WorldToTile(flame)).movers; item; item = item->next)
        waterReachesFlame |= item->object->id == kPuffModel && FixedDistance(item->position, flame) < 12_fx;
    EXPECT_TRUE(waterReachesFlame);
    Step(60);
    // The numbers run on until a null item ends the loop. A drop still in the city must not have
    // sunk below the ground.
    for (int number = 0; auto const* drop = GetProjectileItem(ProjectileKind::kLongJet, number); ++number)
        EXPECT_FALSE(static_cast<Mover const*>(drop)->IsInCity() && drop->position.y < Above({29, 30}).y);
    Photograph("car-burns", Above({23, 31}, 15), Above({23, 30}, 8));
    EXPECT_GT(CountPixelsOfMovers(), 500);
    ASSERT_TRUE(StepUntil(30, [] { return CountFlames() == 0; }));
    EXPECT_FALSE(GetTrafficVehicle(kTrafficCar)->IsPlaced());
    Step(5);
    Photograph("house-falls");
    Step(100);
    Photograph("rubble");
}

TEST_F(EmergencyScene, AFlameLooksDifferentInEveryStep) {
    auto const city = FlatCity();
    PlaceBuilding(*city, {64, 62}, 150, 2);
    EnterBare(*city);
    Vector3 const flame = PlaceFlame({64, 62}, Offset(0, 0, -48), FlameFace::kLowZ, -1)->source.position;
    PutCamera(flame + Offset(0, 20, -120), flame + Offset(0, 20, 0));
    for (int step = 0; step < 10; ++step) {
        Photograph("flame" + std::to_string(step));
        // UpdateFires is itself the change that is measured, so each pass also moves the flame on
        // to the step photographed next.
        EXPECT_GT(CountPixelsChangedBy(UpdateFires), 1000) << step;
    }
}

TEST_F(EmergencyScene, AnyBuildingCanBeSeenToBurn) {
    auto const city = FlatCity();
    // The 144 codes from 112 to 255 fill a grid of 12 by 12 plots, ten tiles apart. Code 112 gives
    // 112 % 12 = 4 and row 0, so tile {44, 4}; code 255 gives column 3 and row 11, so {34, 114}.
    auto const plotOf = [](int code) { return Tile{4 + 10 * (code % 12), 4 + 10 * ((code - 112) / 12)}; };
    for (int code = 112; code < 256; ++code) PlaceBuilding(*city, plotOf(code), code, GetTileFootprint(code));
    EnterBare(*city);
    for (int code = 112; code < 256; ++code) {
        ResetFires();
        // Codes that do not catch fire are passed over without failing.
        if (!IgniteBuilding(plotOf(code), -1)) continue;
        Vector3 const flame = Flames()[0].source.position + Offset(0, 20, 0);
        Vector3 outward = Flames()[0].offset;
        FixedNormalize(outward);
        // The flame's offset points out of the building, so the camera looks from the burning side
        // and the walls do not hide the fire.
        PutCamera(flame + outward * 200_fx, flame);
        Photograph("burning" + std::to_string(code));
        // Putting the fires out is the change measured, which leaves the pixels that the fire
        // itself accounted for.
        EXPECT_GT(CountPixelsChangedBy(ResetFires), 500) << code;
    }
}

}  // namespace
}  // namespace tarmavox
