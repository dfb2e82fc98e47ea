// Rooms: game_vehicles
// A step of the world with twenty cars that drive and turn in a city (under 2 ms).
#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "game/vehicles/car.h"
#include "game/vehicles/driver.h"
#include "game/world/cells.h"
#include "game/world/terrain.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class RoundAndRound : public IDriver {
public:
    DriverKind Kind() const override { return DriverKind::kComputer; }
    void Drive() override {
        throttle = 40;
        steering = 120;
        GetVehicle()->Update();
    }
    void OnVehicleDestroyed() override {}
    char const* GetName() override { return "Round"; }
};

void StepTwentyCars(benchmark::State& state) {
    TestModels const models;
    SetCity(*SampleCity());
    BuildTerrain();
    BuildCellGrid();
    std::vector<std::unique_ptr<RoundAndRound>> drivers;
    std::vector<std::unique_ptr<CCar>> cars;
    for (int i = 0; i < 20; ++i) {
        CCar& car = *cars.emplace_back(std::make_unique<CCar>());
        IDriver& driver = *drivers.emplace_back(std::make_unique<RoundAndRound>());
        car.SetDriver(&driver);
        driver.SetVehicle(&car);
        car.fuel = 100;
        GroundPoint const place = TileCentre({12 + 2 * i, 20});
        car.SetPosition({place.x, GetSurfaceHeightAt(place.x, Fixed(), place.z), place.z});
    }
    for (auto _ : state) {
        for (auto const& driver : drivers) driver->Drive();
        for (auto const& car : cars) car->Collide();
    }
}
BENCHMARK(StepTwentyCars)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
