// The players of the bands. Each takes the pitch of one note, which may bend, and how hard it is played.
#pragma once

#include <string_view>

#include "content/sound/wave.h"

namespace content::sound {

// Middle C is 60.
double PitchOf(double note);
Wave Note(double note, double seconds);

// The instrument that a score calls by that name, or null.
using Instrument = Wave (*)(Wave const& pitch, double strength);
Instrument FindInstrument(std::string_view name);

// Those that other sounds use too.
Wave Vibraphone(Wave const& pitch, double strength);
Wave MusicBox(Wave const& pitch, double strength);
// A small bell: the one on a counter, a bicycle, a garage wall.
Wave Ding(int note, double halfLife = 0.15);
// Three saw waves, slightly apart, behind a filter that moves. `cutoff`: Hz for each moment.
Wave Saws(Wave const& pitch, double strength, std::vector<double> const& cutoff, double peak = 1,
          double spread = 0.006, double attack = 0.004, double release = 0.03);

}  // namespace content::sound
