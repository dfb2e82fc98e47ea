// Rooms: winkivra_engine tile_diagrams
// The tile kit's city: reading a file (under 20 ms), writing it (under 50 ms), the whole view at the middle
// zoom (under 30 ms), and one piece of road drawn anew (under 1 ms).
#include <benchmark/benchmark.h>

#include <filesystem>

#include "content/kit/diagrams.h"
#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/city_files.h"
#include "winkivra/engine/city_view.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

// Builds a city in memory from a regular pattern of roads and buildings, anew for each of the four
// benchmarks. Two of them take it through a file in the temporary folder, and two draw it through
// a CityView, once whole and once for a single tile. The setup stands before the loops and isn't
// timed.
std::unique_ptr<City> BuiltCity() {
    auto city = FlatCity();
    TestBuilder builder;
    for (int k = 4; k < kCitySide; k += 4) AddLine(*city, Network::kRoad, {k, 0}, {k, 127}, builder);
    // Buildings stand in columns 3, 7, 11 and so on, each just before a road column. As x grows by
    // four, x % 12 is 2, 6 or 10, so the building numbers are 176, 180 and 184 in turn.
    for (int x = 2; x < kCitySide; x += 4) {
        for (int y = 2; y < kCitySide - 3; y += 3) MakeBuilding(*city, {x + 1, y}, 174 + x % 12);
    }
    return city;
}

platform::Path TestFile() {
    return std::filesystem::temp_directory_path() / "winkivra-bench.pvx";
}

void WriteCity(benchmark::State& state) {
    auto const city = BuiltCity();
    for (auto _ : state) benchmark::DoNotOptimize(SaveCityToFile(*city, TestFile(), "", 0));
    std::filesystem::remove(TestFile());
}
BENCHMARK(WriteCity)->Unit(benchmark::kMillisecond);

void ReadCity(benchmark::State& state) {
    auto const city = BuiltCity();
    // Written here and not left over from WriteCity, which removes its file, so that either
    // benchmark can run alone.
    SaveCityToFile(*city, TestFile(), "", 0);
    for (auto _ : state) benchmark::DoNotOptimize(DoLoad(*city, TestFile(), ""));
    std::filesystem::remove(TestFile());
}
BENCHMARK(ReadCity)->Unit(benchmark::kMillisecond);

void DrawCity(benchmark::State& state) {
    auto const city = BuiltCity();
    auto const shapes = content::Diagrams();
    CityView view(*city, *shapes, 2100, 1300);
    view.ScaleIn();
    view.CenterWorld();
    for (auto _ : state) view.DrawHouse();
}
BENCHMARK(DrawCity)->Unit(benchmark::kMillisecond);

void DrawOneRoad(benchmark::State& state) {
    auto const city = BuiltCity();
    auto const shapes = content::Diagrams();
    CityView view(*city, *shapes, 1024, 768);
    view.ScaleIn();
    for (auto _ : state) {
        // Marked again in each pass, since an update leaves nothing to draw anew. The tile lies on
        // the road in column 64.
        view.DirtyTile({64, 64});
        benchmark::DoNotOptimize(view.UpdateHouse());
    }
}
BENCHMARK(DrawOneRoad)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace winkivra

BENCHMARK_MAIN();
