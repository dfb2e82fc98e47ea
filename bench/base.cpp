// Rooms: game_formats
// Packing a city (under 50 ms for 200 KB), and finding a file (under 20 microseconds).
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "game/base/directories.h"
#include "game/base/random.h"
#include "game/formats/lzari.h"

namespace tarmavox {
namespace {

Bytes const& City() {
    static Bytes const city = [] {
        ClassicRandom random;
        Bytes bytes(200'000);
        for (std::size_t i = 0; i < bytes.size(); ++i)
            bytes[i] =
                static_cast<std::byte>(random.Next() % 16 ? i % 128 / 9 * 7 + i / 1664 : random.Next() >> 4);
        return bytes;
    }();
    return city;
}

void PackCity(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(LzariCompress(City()));
}
BENCHMARK(PackCity)->Unit(benchmark::kMillisecond);

void ExpandCity(benchmark::State& state) {
    Bytes const packed = LzariCompress(City());
    for (auto _ : state) benchmark::DoNotOptimize(LzariExpand(packed, City().size()));
}
BENCHMARK(ExpandCity)->Unit(benchmark::kMillisecond);

// The file stands among 500 others in the shipped data, in other letters than it is asked for.
void FindFile(benchmark::State& state) {
    auto const folder = std::filesystem::temp_directory_path() / "tarmavox-bench-base";
    for (char const* root : {"player", "shipped"}) {
        std::filesystem::create_directories(folder / root / "sound");
        for (int i = 0; i < 500; ++i) std::ofstream(folder / root / "sound" / (std::to_string(i) + ".wav"));
    }
    std::ofstream(folder / "shipped/sound/Horn.wav");
    SetDataRoots(folder / "player", folder / "shipped");
    for (auto _ : state) benchmark::DoNotOptimize(GetPath(DirSounds, "HORN.WAV"));
    std::filesystem::remove_all(folder);
}
BENCHMARK(FindFile)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace tarmavox

BENCHMARK_MAIN();
