// Rooms: game_sound
// What it costs the frame to start, place and change a sound that is loaded.
#include <benchmark/benchmark.h>

#include "game/sound/digital_sound.h"

namespace {

using tarmavox::DigitalSound, tarmavox::PlayFlags;

// A second of silence.
DigitalSound LoadedSound() {
    // The length 44 is given because the header holds zero bytes, and a string made from the bare
    // literal would end at the first.
    std::string file(
        "RIFF....WAVEfmt \x10\0\0\0\x01\0\x01\0\x22\x56\0\0\x44\xAC\0\0\x02\0\x10\0data\x44\xAC\0\0", 44);
    file.resize(44 + 44100);
    std::string const path = "bench_sound.wav";
    platform::WriteFile(path, std::as_bytes(std::span(file)));
    DigitalSound sound(path, tarmavox::LoadMode::kWhole);
    sound.Load();
    std::filesystem::remove(path);
    return sound;
}

void StartLoadedSound(benchmark::State& state) {
    platform::OpenSoundDevice();
    DigitalSound sound = LoadedSound();
    for (auto _ : state) {
        if (!sound.Play(PlayFlags::kRestart)) state.SkipWithError("no sound");
        // Stopping stays out of the measured time, but it must happen, so that each Play starts a
        // stopped sound.
        state.PauseTiming();
        sound.Stop();
        state.ResumeTiming();
    }
    platform::CloseSoundDevice();
}
BENCHMARK(StartLoadedSound)->Iterations(20'000)->Unit(benchmark::kMicrosecond);

void ChangeEnginePitch(benchmark::State& state) {
    platform::OpenSoundDevice();
    DigitalSound sound = LoadedSound();
    // Looped, because a second of sound would run out during the 20,000 changes.
    sound.Play(PlayFlags::kLoop);
    int hertz = 11025;
    // From 11025 this sets 16025, 21025 and so on to 51025, then 6025 and 11025, so no call
    // repeats the frequency before it.
    for (auto _ : state) sound.SetFrequency(hertz = hertz % 50000 + 5000);
    platform::CloseSoundDevice();
}
BENCHMARK(ChangeEnginePitch)->Iterations(20'000)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
