// Rooms: game_engine
// How fast the drawers fill a 640 x 480 picture, as shares of the speed of memset over the same picture.
// Wanted: perspective textures 0.01 or more, flat rows of 100 pixels 0.33 or more.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstring>
#include <vector>

#include "bench/seconds.h"
#include "game/engine/drawers/drawers.h"

namespace tarmavox {
namespace {

constexpr int kWidth = 640, kHeight = 480;

struct Scene {
    std::vector<std::uint8_t> picture = std::vector<std::uint8_t>(kWidth * kHeight);
    std::vector<std::uint8_t> texels = std::vector<std::uint8_t>(256 * 256, 7);
    TextureView texture{texels.data(), 256, 256, 256, 0};
    DrawView view;

    Scene() {
        view.frameBuffer = picture.data();
        view.rowPitch = view.viewWidth = kWidth;
        view.viewHeight = kHeight;
        view.fogStart = 10_fx;
        view.fogRange = 100_fx;
    }
};

// Covers the picture with upright strips, each a quarter as far away on its right side as on its left.
void DrawStrips(benchmark::State& state, Drawer drawer, int stripWidth) {
    Scene scene;
    int const strips = kWidth / stripWidth;
    auto const draw = [&] {
        for (int i = 0; i < strips; ++i) {
            std::int32_t const left = i * stripWidth * kPixel, right = left + stripWidth * kPixel;
            std::int32_t const bottom = kHeight * kPixel;
            ScreenVertex const corners[] = {{left, 0, 80_fx, 0_fx, 10_fx},
                                            {right, 0, 20_fx, 250_fx, 10_fx},
                                            {right, bottom, 20_fx, 250_fx, 250_fx},
                                            {left, bottom, 80_fx, 0_fx, 250_fx}};
            drawer(scene.view, {corners, &scene.texture, 5, false});
        }
    };
    // Both take turns and the best time of each counts, so that a busy machine disturbs the ratio little.
    double drawTime = 1, memsetTime = 1;
    for (auto _ : state) {
        double const seconds = Seconds(draw);
        state.SetIterationTime(seconds);
        drawTime = std::min(drawTime, seconds);
        memsetTime = std::min(memsetTime,
                              Seconds([&] { std::memset(scene.picture.data(), 1, scene.picture.size()); }));
    }
    double const drawn = double(strips) * stripWidth * kHeight;
    state.counters["Mpixels/s"] = drawn / drawTime / 1e6;
    state.counters["of memset"] = (drawn / drawTime) / (scene.picture.size() / memsetTime);
}

#define BENCHMARK_DRAWER(name, drawer, stripWidth) \
    BENCHMARK_CAPTURE(DrawStrips, name, drawer, stripWidth)->UseManualTime()->MinTime(0.2)

BENCHMARK_DRAWER(Flat100, FlatDrawer, 100);
BENCHMARK_DRAWER(FinePerspectiveTexture, FinePerspectiveTextureDrawer, 640);
BENCHMARK_DRAWER(FinePerspectiveTexture100, FinePerspectiveTextureDrawer, 100);
BENCHMARK_DRAWER(FinePerspectiveTiled, FinePerspectiveTiledDrawer, 640);
BENCHMARK_DRAWER(PerspectiveTiled, PerspectiveTiledDrawer, 640);
BENCHMARK_DRAWER(EdgePerspectiveTexture, EdgePerspectiveTextureDrawer, 640);
BENCHMARK_DRAWER(AffineTexture, AffineTextureDrawer, 640);
BENCHMARK_DRAWER(TiledTexture, TiledTextureDrawer, 640);
BENCHMARK_DRAWER(FoggedTexture, FoggedTextureDrawer, 640);
BENCHMARK_DRAWER(FoggedFlat, FoggedFlatDrawer, 640);
BENCHMARK_DRAWER(DitheredGouraud, DitheredGouraudDrawer, 640);
BENCHMARK_DRAWER(ColumnQuad, ColumnQuadDrawer, 640);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
