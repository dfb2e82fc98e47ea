#include "content/sound/engines.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "content/sound/drums.h"
#include "content/sound/levels.h"

namespace content::sound {
namespace {

constexpr int kCycle = 2646;    // samples of two turns at 1000 a minute: every cylinder fires once in them
constexpr int kCycles = 16;     // of slightly different ones make a loop, or the ear hears the copy
constexpr double kLevel = -22;  // LUFS at 2.5 times the idle speed, where the player hears it most

std::vector<Blow> Even(std::vector<double> const& strengths) {
    std::vector<Blow> blows;
    for (double const strength : strengths)
        blows.push_back(
            {static_cast<double>(blows.size()) / static_cast<double>(strengths.size()), strength});
    return blows;
}

std::vector<Engine> const kEngines = {
    // a sewing machine: two light blows, a needle that never rests
    {"ghiastrt.wav",
     "ghiamid.wav",
     "ghiaoff.wav",
     {{0, 1}, {0.46, 0.8}},
     {{150, 0.012, 1}, {290, 0.007, 0.6}},
     {620, 0.004, 0.5},
     0.08,
     1.0},
    // a tight rasp: four even blows into a short pipe, overdriven
    {"muststrt.wav",
     "mustmid.wav",
     "mustend.wav",
     Even({1, 0.92, 1, 0.9}),
     {{170, 0.006, 1}, {380, 0.005, 0.8}},
     {750, 0.003, 0.15},
     0.05,
     2.5},
    // a lazy burble: eight cylinders whose two pipes take turns unevenly
    {"camstrt.wav",
     "cammid.wav",
     "camoff.wav",
     Even({1, 0.35, 0.9, 1, 0.3, 1, 0.4, 0.35}),
     {{105, 0.016, 1}, {230, 0.009, 0.9}, {410, 0.004, 0.5}},
     {600, 0.003, 0.1},
     0.12,
     1.6},
    // a diesel's clatter: heavy blows, each with a hammer behind it
    {"396strt.wav",
     "396mid.wav",
     "396end.wav",
     Even({1, 0.85, 0.95, 0.8}),
     {{85, 0.018, 1}, {190, 0.008, 0.7}},
     {640, 0.006, 1.0},
     0.2,
     1.3},
    // a howl: ten cylinders are a tone, not blows
    {"cbrastrt.wav",
     "cobramid.wav",
     "cbraoff.wav",
     Even({1, 0.95, 1, 0.95, 1, 0.95, 1, 0.95, 1, 0.95}),
     {{250, 0.010, 1}, {420, 0.012, 0.9}},
     {800, 0.003, 0.05},
     0.03,
     2.0},
};

// Everything is laid around a circle, so it has no seam.
void Strike(Wave& loop, int at, Ringing const& ringing, double strength) {
    int const length = Length(12 * ringing.halfLife);
    for (int i = 0; i < length; ++i) {
        double const second = static_cast<double>(i) / kRate;
        loop[static_cast<std::size_t>(at + i) % loop.size()] += static_cast<float>(
            strength * ringing.strength * std::sin(2 * std::numbers::pi * ringing.hertz * second) *
            std::exp2(-second / ringing.halfLife));
    }
}

// The running engine at twice the idle rate.
Wave Turning(Engine const& engine) {
    constexpr int kHammerDelay = 40;
    Wave loop(kCycle * kCycles);
    Random luck = Dice(engine.loopFile);
    for (int cycle = 0; cycle < kCycles; ++cycle)
        for (Blow const& blow : engine.blows) {
            double const late = luck.Bell(0.04 * engine.rough);
            int const at = kCycle * kCycles + static_cast<int>((cycle + blow.angle + late) * kCycle);
            double const strength = blow.strength * (1 + luck.Bell(engine.rough));
            for (Ringing const& ringing : engine.pipe) Strike(loop, at, ringing, strength);
            Strike(loop, at + kHammerDelay, engine.metal, blow.strength * (1 + luck.Bell(2 * engine.rough)));
        }
    double const full = engine.growl * 1.5 / loop.Peak();
    for (float& sample : loop) sample = std::tanh(sample * static_cast<float>(full));
    return Around(std::move(loop),
                  {High(30), Low(1000), Low(1300)});  // five times 1300 is where hiss would begin
}

// Plays a loop at a changing speed, as the game does: times idle, one for each sample.
Wave AtSpeed(Wave loop, Wave const& speeds, double place = 0) {
    auto const length = static_cast<double>(loop.size());
    loop.push_back(loop.front());
    Wave out(speeds.size());
    for (std::size_t i = 0; i < out.size(); ++i) {
        place += speeds[i];
        place -= length * std::floor(place / length);
        out[i] = ReadAt(loop, place);
    }
    return out;
}

Wave Leveled(Engine const& engine) {
    Wave const loop = Turning(engine);
    return loop * Factor(kLevel - Loudness(AtSpeed(loop, Steady(Length(2.0), 2.5))));
}

}  // namespace

std::span<Engine const> Engines() {
    return kEngines;
}

Wave EngineLoop(Engine const& engine) {
    Wave const turning = Leveled(engine);
    Wave loop(turning.size() / 2);
    for (std::size_t i = 0; i < loop.size(); ++i) loop[i] = turning[2 * i];
    return loop;
}

// The starter turns, the engine catches, roars and calms down. The game starts the loop under it at the same
// moment, so the roar ends at idle speed, on the very wave that the loop has then reached.
Wave EngineStart(Engine const& engine) {
    constexpr double kCrank = 0.55, kWhole = 1.7;
    int const length = Length(kWhole);
    Wave const speeds = Line(length, {{0, 0.3}, {kCrank, 0.5}, {kCrank + 0.2, 2.6}, {1.3, 1.1}, {1.5, 1.0}});
    double turned = 0;
    for (float const speed : speeds) turned += speed;
    Wave const roar = Shaped(AtSpeed(Leveled(engine), speeds, length - turned),
                             {{0, 0}, {kCrank - 0.05, 0.1}, {kCrank + 0.08, 1.3}, {1.25, 0.9}, {kWhole, 0}});

    int const crank = Length(kCrank);
    Wave const teeth =
        Harmonic(Line(crank, {{0, 210}, {0.1, 330}, {kCrank, 300}}), {FallingSpectrum(8, 0.7)});
    Wave const strain = Steady(crank, 0.55) + Tone(Line(crank, {{0, 7}, {kCrank, 12}})) * 0.45;
    double const level = Factor(kLevel);
    return roar + Shaped(teeth * strain, {{0, 0}, {0.02, 1}, {kCrank - 0.05, 1}, {kCrank, 0}}) * level;
}

// It runs down, thinks again, coughs, and ticks while it cools.
Wave EngineStop(Engine const& engine) {
    Wave const speeds = Line(Length(0.9), {{0, 1.25}, {0.5, 0.7}, {0.9, 0.3}});
    double const level = Factor(kLevel);
    std::vector<Layer> layers = {
        Shaped(AtSpeed(Leveled(engine), speeds), {{0, 0}, {0.004, 1}, {0.5, 0.8}, {0.9, 0}}),
        {1.02, Skin(150, 60, 0.04, 0.05, 0.3) * (2 * level)}};
    for (double const at : {1.5, 1.72, 2.1})
        layers.push_back(
            {at, Hiss(engine.stopFile + std::to_string(at), 0.04, 0.003, {Band(1900, 6)}) * (3 * level)});
    return Mix(layers);
}

}  // namespace content::sound
