// Rooms: trovane_course
// The course editor in the densest city, as multiples of colouring its map once: reading the city, and the
// route check of 100 checkpoints strewn over all its roads. Each has 50 ms. Build "data" first.
#include <benchmark/benchmark.h>

#include <random>

#include "bench/seconds.h"
#include "trovane/course/city_map.h"
#include "trovane/course/race_files.h"

namespace trovane {
namespace {

Path DensestCity() {
    return platform::ProgramFolder() / "../data/cities/fivebars.pvx";
}

void DrawMap(CityGrids const& city, RouteMarks const& route) {
    for (int x = 0; x < kCitySide; ++x)
        for (int y = 0; y < kCitySide; ++y) benchmark::DoNotOptimize(TileColor(city, route, {x, y}));
}

void Measure(benchmark::State& state, CityGrids const& city, auto work) {
    double drawing = 0, working = 0;
    for (auto _ : state) {
        drawing += Seconds([&] { DrawMap(city, {}); });
        working += Seconds(work);
    }
    state.counters["maps"] = working / drawing;
}

void CityToMap(benchmark::State& state) {
    Measure(state, *LoadCity(DensestCity()), [] { DrawMap(*LoadCity(DensestCity()), {}); });
}

void HundredCheckpoints(benchmark::State& state) {
    auto const city = LoadCity(DensestCity());
    std::vector<Tile> checkpoints;
    for (std::mt19937 random; checkpoints.size() < 100;)
        if (Tile const tile{int(random() % kCitySide), int(random() % kCitySide)};
            TakesCheckpoint(*city, tile))
            checkpoints.push_back(tile);
    Measure(state, *city, [&] { DrawMap(*city, MarkRoute(*city, checkpoints, 2)); });
}

BENCHMARK(CityToMap)->Unit(benchmark::kMillisecond);
BENCHMARK(HundredCheckpoints)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace trovane

BENCHMARK_MAIN();
