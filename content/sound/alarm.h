// The pips of the station's test tone: alarms and countdowns.
#pragma once

#include "content/sound/wave.h"

namespace content::sound {

inline Wave Pip(double hertz, double seconds) {
    return Shaped(Tone(hertz, Length(seconds)), {{0, 0}, {0.004, 1}, {seconds - 0.01, 1}, {seconds, 0}});
}

// So many pips, and a pause as long as one more. It can loop.
inline Wave Alarm(double hertz, int times, double gap) {
    std::vector<Layer> pips;
    for (int i = 0; i < times; ++i) pips.push_back({i * gap, Pip(hertz, gap / 2)});
    return Seamless(Mix(pips), Length((times + 1) * gap));
}

}  // namespace content::sound
