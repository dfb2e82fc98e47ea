// Rooms: engine_street
// How long the frame of a dense city street takes at 640 x 480, and how many times a memset of the same
// picture that is. Wanted: less than 4 ms.
#include <benchmark/benchmark.h>

#include <cstring>

#include "game/engine/polygon_queue.h"
#include "tests/engine/shapes.h"
#include "tests/engine_viewer/street.h"

namespace tarmavox {
namespace {

struct Place {
    Vector3 position;
    int heading, pitch;
};
constexpr Place kPlaces[] = {
    {shapes::At(26, 12, -300), 0, 0},       // driving along a street
    {shapes::At(26, 150, -500), 100, 200},  // above the roofs
};

void DrawStreet(benchmark::State& state) {
    Street street(Daytime::Day);
    Street::Frame frame{640, 480, {}};
    Place const& place = kPlaces[state.range(0)];
    for (auto _ : state) street.Look(frame, place.position, place.heading, place.pitch);
    state.counters["polygons"] = PolygonQueueCounters().queued;
    state.counters["drawn"] = PolygonQueueCounters().drawn;
}
BENCHMARK(DrawStreet)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void Memset(benchmark::State& state) {
    std::vector<std::uint8_t> picture(640 * 480);
    for (auto _ : state) {
        std::memset(picture.data(), 7, picture.size());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(Memset)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
