// Rooms: city_stage
// What the city's life costs. Wanted: a street's picture with all pools full close in view takes at most 4
// times as long as without them; a step with full pools under 1 ms and a quiet one under 0.1 ms, without an
// allocation; the city's objects, its road graph, stations and paths are built in under 20 ms.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdlib>

#include "bench/seconds.h"
#include "game/citylife/city_life.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/smoke.h"
#include "tests/city_scenes/stage.h"

namespace {
thread_local long allocations = 0;
}
void* operator new(std::size_t size) {
    ++allocations;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

namespace tarmavox {
namespace {

constexpr Tile kStreet{74, 70};

void LookUpTheStreet(Stage& stage) {
    stage.EnterShippedCity("zezediza");
    stage.PutCamera(Stage::Above(kStreet, 12), Stage::Above(kStreet + Tile{0, -5}, 12));
}

// Between one and four tiles ahead.
void FillPools() {
    auto const place = [](int i) {
        return Stage::Above(kStreet + Tile{0, -1 - i % 4}) +
               Vector3{Fixed::FromInt(i * 7 % 41 - 20), 0_fx, Fixed::FromInt(i * 11 % 31 - 15)};
    };
    for (int i = 0; i < kMostExplosions; ++i) {
        BurstDebris(place(i), kMostRandomDebris / kMostExplosions + 1, 40);
    }
    for (int i = 0; i < kMostExplosions; ++i) SpawnExplosion(place(i), 64);
    for (int i = 0; i < kMostPuffs; ++i) SpawnSmokePuff(place(i), i % 12);
}

// The best time of each counts, so that a busy machine disturbs the ratio little.
void Picture(benchmark::State& state) {
    Stage stage;
    LookUpTheStreet(stage);
    double quiet = 1, full = 1;
    for (auto _ : state) {
        ClearCityLife();
        quiet = std::min(quiet, Seconds([&] { stage.Draw(); }));
        FillPools();
        stage.Step(5);
        full = std::min(full, Seconds([&] { stage.Draw(); }));
    }
    stage.Photograph("full_pools");
    state.counters["quiet ms"] = quiet * 1000;
    state.counters["times as long"] = full / quiet;
}

void Step(benchmark::State& state, bool full) {
    Stage stage;
    LookUpTheStreet(stage);
    while (CountDebrisSerials() < 500)
        CreateDebris(504)->SetPosition(Stage::Above({CountDebrisSerials() % 128, 5}));
    // Until the train and the plane have come once, and their sounds are loaded.
    for (int step = 0; step < 3000; ++step) {
        if (full) FillPools();
        stage.Step();
    }
    std::vector<double> times;
    long allocated = 0;
    for (auto _ : state) {
        long const before = allocations;
        if (full) FillPools();
        double const seconds = Seconds([&] { stage.Step(); });
        allocated += allocations - before;
        times.push_back(seconds);
    }
    std::ranges::sort(times);
    state.counters["median ms"] = times[times.size() / 2] * 1000;
    state.counters["allocations"] = static_cast<double>(allocated);
}

void Populate(benchmark::State& state) {
    Stage stage;
    stage.EnterShippedCity("fivebars");
    double best = 1;
    for (auto _ : state) {
        ClearCityLife();
        best = std::min(best, Seconds([] { ResetDebris(), PopulateCity(); }));
    }
    state.counters["best ms"] = best * 1000;
    state.counters["objects"] = CountDebrisSerials();
}

BENCHMARK(Picture)->Iterations(30);
BENCHMARK_CAPTURE(Step, Quiet, false)->Iterations(2000);
BENCHMARK_CAPTURE(Step, FullPools, true)->Iterations(500);
BENCHMARK(Populate)->Iterations(10);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
