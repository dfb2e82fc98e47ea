// Rooms: tile_city
// How long a frame of the densest street of the shipped cities takes at 640 x 480, by the software drawers
// and by OpenGL without a graphics card. Wanted: under 4 ms, and the software drawers faster than OpenGL.
#include <benchmark/benchmark.h>
#include <GL/gl.h>

#include <algorithm>
#include <cstring>

#include "bench/densest_street.h"
#include "bench/seconds.h"
#include "game/engine/polygon_queue.h"
#include "platform/window.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/platform/virtual_display.h"

namespace tarmavox {
namespace {

void DrawStreet(benchmark::State& state, Hour hour, bool withOpenGl) {
    static Street const street = FindDensestStreet();
    if (!street.city) return state.SkipWithError("the game's data must have been made");
    std::unique_ptr<platform::Window> window;
    if (withOpenGl && platform::VirtualDisplay::Get().IsOpen())
        window = std::make_unique<platform::Window>("Street", 640, 480, false);
    platform::HardwareDrawing* const device = window ? window->Hardware() : nullptr;
    if (withOpenGl && !device) return state.SkipWithError("no OpenGL here");

    CityFlight flight(hour, device);
    flight.Enter(*street.city);
    std::vector<std::uint8_t> picture(640 * 480);
    // Both take turns and the best time of each counts, so that a busy machine disturbs the ratio little.
    double frameTime = 1, memsetTime = 1;
    for (auto _ : state) {
        double const seconds = Seconds([&] {
            flight.Draw(street.view);
            if (device) glFinish();
        });
        if (device) device->EndFrame();
        state.SetIterationTime(seconds);
        frameTime = std::min(frameTime, seconds);
        memsetTime = std::min(memsetTime, Seconds([&] { std::memset(picture.data(), 1, picture.size()); }));
    }
    state.counters["best ms"] = frameTime * 1000;
    state.counters["memsets"] = frameTime / memsetTime;
    state.counters["polygons"] = PolygonQueueCounters().queued;
    state.counters["drawn"] = PolygonQueueCounters().drawn;
}

#define BENCHMARK_STREET(name, ...) \
    BENCHMARK_CAPTURE(DrawStreet, name, __VA_ARGS__)->UseManualTime()->Unit(benchmark::kMillisecond)

BENCHMARK_STREET(Software, Hour::kDay, false);
BENCHMARK_STREET(SoftwareByNight, Hour::kNight, false);
BENCHMARK_STREET(OpenGl, Hour::kDay, true);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
