// Rooms: game_vehicles
// A step of the world with twenty computer drivers at work in a city (under 2 ms).
#include <benchmark/benchmark.h>

#include "tests/vehicles/traffic_school.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// The cars leave before the city's models do.
class Rivals : private TestModels, private TrafficSchool {
public:
    Rivals() {
        track.checkpoints = {{10, 10}, {40, 10}, {40, 40}, {10, 30}};
        Enter(*SampleCity());
        PutPlayer({60, 60});
        constexpr StrategyType kKinds[] = {StrategyType::kCop, StrategyType::kHunter, StrategyType::kRacer,
                                           StrategyType::kSpeeder};
        for (int i = 0; i < 20; ++i) Put(kKinds[i % 4], *Course().PickRandomRoadTile());
    }
    void Step() { Drive(1); }
};

void StepTwentyComputerDrivers(benchmark::State& state) {
    Rivals rivals;
    for (auto _ : state) rivals.Step();
}
BENCHMARK(StepTwentyComputerDrivers)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
