// Five engines: each starts, runs and stops.
//
// The game plays the running loop at 11,025 samples a second when the engine idles at 1000 turns a minute,
// and up to five times faster when it screams, so everything in it comes out five times higher.
#pragma once

#include <span>

#include "content/sound/wave.h"

namespace content::sound {

inline constexpr int kIdleRate = kRate / 2;

struct Engine;
std::span<Engine const> Engines();

struct Blow {
    double angle, strength;  // angle: when in a cycle of two turns, 0 to 1
};
struct Ringing {
    double hertz, halfLife, strength;
};
struct Engine {
    char const *startFile, *loopFile, *stopFile;
    std::vector<Blow> blows;
    std::vector<Ringing> pipe;  // what rings at each blow
    Ringing metal;              // and what knocks
    double rough;               // how much one blow differs from the next
    double growl;               // overdrive
};

Wave EngineStart(Engine const& engine);
Wave EngineLoop(Engine const& engine);  // at kIdleRate
Wave EngineStop(Engine const& engine);

}  // namespace content::sound
