// Rooms: engine_street
// How long the frame of a dense city street takes at 640 x 480, and how many times a memset over the same
// picture. Wanted: less than 4 ms.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstring>

#include "bench/seconds.h"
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
    // Both take turns and the best time of each counts, so that a busy machine disturbs the ratio little.
    double frameTime = 1, memsetTime = 1;
    for (auto _ : state) {
        double const seconds =
            Seconds([&] { street.Look(frame, place.position, place.heading, place.pitch); });
        state.SetIterationTime(seconds);
        frameTime = std::min(frameTime, seconds);
        memsetTime =
            std::min(memsetTime, Seconds([&] { std::memset(frame.pixels.data(), 1, frame.pixels.size()); }));
    }
    state.counters["best ms"] = frameTime * 1000;
    state.counters["memsets"] = frameTime / memsetTime;
    state.counters["polygons"] = PolygonQueueCounters().queued;
    state.counters["drawn"] = PolygonQueueCounters().drawn;
}
BENCHMARK(DrawStreet)->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
