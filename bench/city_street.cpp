// Rooms: tile_city
// How long a frame of the densest street of the shipped cities takes at 640 x 480, by the software drawers
// and by OpenGL without a graphics card. Wanted: under 4 ms, and the software drawers faster than OpenGL.
#include <benchmark/benchmark.h>
#include <GL/gl.h>

#include <algorithm>
#include <cstring>

#include "bench/seconds.h"
#include "game/base/directories.h"
#include "game/engine/polygon_queue.h"
#include "game/world/city_import.h"
#include "game/world/roads/roads.h"
#include "platform/window.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/platform/virtual_display.h"

namespace tarmavox {
namespace {

struct Street {
    std::unique_ptr<CityGrids> city;
    Viewpoint view;
};

// The place where a driver has the most polygons before him. Every few tiles are enough: streets are long.
Street FindDensestStreet() {
    platform::Path const data = platform::ProgramFolder().parent_path() / "data";
    SetDataRoots(data, data);
    Street densest;
    int most = 0;
    CityFlight flight(Hour::kDay);
    for (FoundFile const& file : ListFiles(DirCities, "*.pvx")) {
        auto city = LoadCity(file.path);
        if (!city) continue;
        flight.Enter(*city);
        bool isDensest = false;
        for (Tile tile{2, 2}; tile.y < kCitySide;
             tile = tile.x < kCitySide - 6 ? tile + Tile{6, 0} : Tile{2, tile.y + 6}) {
            std::optional<Tile> const road = SnapToRoadTile(tile);
            for (int heading = 0; road && heading < 3600; heading += 900) {
                Viewpoint const view{road->x + .5, road->y + .5, 12, double(heading), 0};
                flight.Draw(view);
                int const polygons = PolygonQueueCounters().queued;
                if (polygons <= most) continue;
                most = polygons;
                densest.view = view;
                isDensest = true;
            }
        }
        if (isDensest) densest.city = std::move(city);
    }
    return densest;
}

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
