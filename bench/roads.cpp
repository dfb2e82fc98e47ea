// Rooms: game_citylife content
// In Five Bars: what the road graph, the stations and the lanes add to loading (under 20 ms), and a route
// from corner to corner (under 1 ms).
#include <benchmark/benchmark.h>

#include "content/cities/cities.h"
#include "game/citylife/emergencies/stations.h"
#include "game/citylife/roads/route_search.h"
#include "game/citylife/roads/turn_paths.h"
#include "game/formats/city_file.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"

namespace tarmavox {
namespace {

void EnterFiveBars() {
    for (content::CityFile const& file : content::CityFiles()) {
        if (std::string_view(file.file).find("fivebars") != std::string_view::npos)
            SetCity(*ReadCityImage(file.make(), ""));
    }
    BuildTerrain();
    BuildCellGrid();
}

void BuildRoads(benchmark::State& state) {
    EnterFiveBars();
    for (auto _ : state) {
        BuildRoadGraph();
        CreateDispatchStations();
        BuildTurnPaths();
    }
    state.counters["junctions"] = RoadNodes().size();
}
BENCHMARK(BuildRoads)->Unit(benchmark::kMillisecond);

void CrossTheCity(benchmark::State& state) {
    EnterFiveBars();
    BuildRoadGraph();
    RoadNode const &from = RoadNodes().front(), &to = RoadNodes().back();
    for (auto _ : state) {
        if (FindShortestRoute(from, to)) state.counters["junctions"] = BuildRoute(to).length;
    }
}
BENCHMARK(CrossTheCity)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
