// Rooms: platform
// What a frame costs on its way from palette indices to the window: see the column CPU. Needs a display.
#include <benchmark/benchmark.h>

#include "platform/window.h"

namespace {

void PresentFrame(benchmark::State& state) {
    platform::Window window("Present", 640, 480, false);
    if (!window.IsOpen()) state.SkipWithError("no display");
    platform::Surface picture(640, 480);
    for (int y = 0; y < 480; ++y)
        for (int x = 0; x < 640; ++x) picture.Row(y)[x] = static_cast<std::uint8_t>(x * y / 64);
    for (auto _ : state) window.Present(picture, platform::SystemPalette());
}
BENCHMARK(PresentFrame)->Iterations(300)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
