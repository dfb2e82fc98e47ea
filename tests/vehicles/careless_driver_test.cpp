/*
 * Drives a car for 72,000 steps with throttle and steering thrown by dice, and checks at each step
 * that it is near the ground and gets away from where it was. The dice start from 1, so each run
 * makes the same journey. Fuel and life are renewed at every step, so that neither can end the
 * ride. Near the city's edge the car is put back on a street.
 */
#include "game/base/random.h"
#include "tests/vehicles/proving_ground.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// An hour behind the wheel of someone who steers by dice, through streets, houses, hills and a lake.
TEST(CarelessDriverTest, NeverFallsOutOfTheWorldOrStaysStuckForGood) {
    TestModels const models;
    SetCity(*SampleCity(kLowHill));
    BuildTerrain();
    BuildCellGrid();
    if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
    ClassicRandom dice(1);

    TestDriver driver;
    auto const car = std::make_unique<CCar>();
    car->SetDriver(&driver);
    driver.SetVehicle(car.get());
    car->EquipStockParts(1);
    car->SetBodyType(1);
    car->SetEngineType(3);
    auto const putOnAStreet = [&] {
        GroundPoint const place = TileCentre({10 + dice.Next() % 50, 10 * (1 + dice.Next() % 6)});
        car->SetPosition({place.x, GetSurfaceHeightAt(place.x, place.z), place.z});
        car->restart = true;
    };
    putOnAStreet();

    Vector3 anchor = car->Position();
    int sinceAnchor = 0;
    for (int step = 0; step < 72'000; ++step) {
        // A new whim every 40 steps: throttle from 20 to 79, steering at -300, 0 or 300.
        if (step % 40 == 0) {
            driver.throttle = 20 + dice.Next() % 60;
            driver.steering = (dice.Next() % 3 - 1) * 300;
        }
        car->fuel = 100;
        car->life = Life::kDriving;
        driver.Drive();
        Vector3 const place = car->Position();
        ASSERT_GT(place.y, GetTerrainHeight(place.x, place.z) - 40_fx) << "step " << step;
        ASSERT_LT(place.y, 1000_fx) << "step " << step;

        // Getting more than 8 units from the anchor starts the count again. Otherwise a rescue
        // comes at 200, 400, 600 and 800 steps, and at 1000 the test fails.
        if (FixedDistance(place, anchor) > 8_fx) {
            anchor = place;
            sinceAnchor = 0;
        } else if (++sinceAnchor % 200 == 0) {
            // What anyone would try: onto the wheels again, and the other gear.
            ASSERT_LT(sinceAnchor, 1000) << "stuck at " << place.x.ToDouble() << ", " << place.z.ToDouble();
            car->HandleRollover(false);
            car->speed = 0;
            car->SelectGear();
        }
        Tile const tile = car->GetTile();
        if (tile.x < 5 || tile.y < 5 || tile.x > 65 || tile.y > 100) putOnAStreet();
    }
}

}  // namespace
}  // namespace tarmavox
