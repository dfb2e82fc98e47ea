// How loud a sound is to an ear, and the last step of every sound: the same loudness for all.
#pragma once

#include "content/sound/wave.h"

namespace content::sound {

inline constexpr double kMusicLevel = -18;  // LUFS of everything that lasts: music, speech, jingles

double Decibels(double factor);
double Factor(double decibels);

// LUFS of a whole piece. Pauses don't count, so a talker who breathes isn't made louder.
double Loudness(Wave const& sound);
// LUFS of the loudest 0.4 seconds: the measure for short effects.
double Loudest(Wave const& sound);

// Brings a sound to its loudness. Peaks are turned down a moment before they come, so that none is cut off.
Wave Settle(Wave sound, double level = kMusicLevel, double (*measure)(Wave const&) = Loudness);

}  // namespace content::sound
