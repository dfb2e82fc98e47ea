// Rooms: game_world
// Reading a city and building its world (under 150 ms), and a way across the map (under 0.3 ms).
#include <benchmark/benchmark.h>

#include <filesystem>

#include "game/world/city_world.h"
#include "game/world/roads/roads.h"
#include "platform/files.h"
#include "tests/stand_ins/quiet_world.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

struct BenchHost : QuietCityHost {
    std::filesystem::path file = std::filesystem::temp_directory_path() / "tarmavox-bench.pvx";
    std::filesystem::path GetCityFileName() const override { return file; }
};

void EnterCity(benchmark::State& state) {
    TestModels const models;
    BenchHost host;
    SetCityHost(&host);
    platform::WriteFile(host.file, WriteCityImage(*SampleCity()));
    for (auto _ : state) benchmark::DoNotOptimize(LoadCityWorld());
    // The host is a local that was registered by its address, so another must take its place
    // before this function returns.
    SetCityHost(&quietCityHost);
    std::filesystem::remove(host.file);
}
BENCHMARK(EnterCity)->Unit(benchmark::kMillisecond);

void CrossTheMap(benchmark::State& state) {
    auto const city = FlatCity();
    // Roads lie on every fourth row and column: 0, 4, 8 and so on. The goal is on row 124 = 31 x 4
    // for that reason; 127 is no multiple of 4, so the corner {127, 127} has no road. The grid
    // offers the search many ways of equal length.
    for (int k = 0; k < kCitySide; k += 4) {
        LayRoad(*city, {0, k}, {127, k});
        LayRoad(*city, {k, 0}, {k, 127});
    }
    SetCity(*city);
    for (auto _ : state) benchmark::DoNotOptimize(FindRoadRoute({0, 0}, {127, 124}));
}
BENCHMARK(CrossTheMap)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
