// Waves, noise and envelopes: what every sound of the game is made of. Nothing here knows notes or cars.
#pragma once

#include <string_view>
#include <vector>

#include "content/paint/random.h"
#include "game/base/bytes.h"

namespace content::sound {

inline constexpr int kRate = 22050;  // samples a second of everything but the engine loops

// Samples between -1 and 1; also an envelope, or a pitch in Hz, with a value for each sample.
struct Wave : std::vector<float> {
    using std::vector<float>::vector;

    double Seconds() const { return static_cast<double>(size()) / kRate; }
    float Peak() const;

    Wave& operator*=(double factor);
    Wave& operator*=(Wave const& other);
    // The longer one goes on alone.
    Wave& operator+=(Wave const& other);
    friend Wave operator*(Wave a, double factor) { return a *= factor; }
    friend Wave operator*(Wave a, Wave const& b) { return a *= b; }
    friend Wave operator+(Wave a, Wave const& b) { return a += b; }
};

int Length(double seconds);
Wave Steady(int length, double value);

// A line through (second, value) points, flat after the last one.
struct Corner {
    double second, value;
};
using Corners = std::vector<Corner>;
Wave Line(int length, Corners const& corners);
Wave Shaped(Wave sound, Corners const& envelope);

// What rings and dies: loses half its strength every `halfLife` seconds, and ends at zero.
Wave Fade(int length, double halfLife);
// A pitch that falls (or climbs) fast at first and then settles.
Wave Glide(int length, double start, double end, double halfLife);

// Random numbers that belong to a sound's name, so that every build makes the same one.
Random Dice(std::string_view name);
Wave Noise(int length, std::string_view name);

// A pure tone. `turn` is the place in the wave where it begins, 0 to 1.
Wave Tone(Wave const& pitch, double turn = 0);
Wave Tone(double pitch, int length, double turn = 0);
Wave Square(double pitch, int length);
Wave Square(Wave const& pitch);

// The strengths of the overtones 1, 2, 3...
using Spectrum = std::vector<float>;
Spectrum FallingSpectrum(int overtones, double power);  // 1 / k ^ power

// A periodic wave whose overtones may change while it sounds: the voice of all instruments.
//
// Each spectrum, evenly spread over the sound, becomes one drawn period; the sound reads along the periods
// and blends from one to the next. No overtone above half the rate is ever drawn, so nothing folds back as a
// false whistle, however high the note.
Wave Harmonic(Wave const& pitch, std::vector<Spectrum> const& spectra);

// --- Putting sounds together ---

struct Layer {
    Layer(Wave wave) : sound(std::move(wave)) {}  // starts at once
    Layer(double second, Wave wave) : at(second), sound(std::move(wave)) {}
    double at = 0;
    Wave sound;
};
Wave Mix(std::vector<Layer> const& layers);
// Adds a sound from that sample on, as far as there is room.
void AddAt(Wave& out, int start, Wave const& sound);

// --- Loops ---

// What sounds beyond the loop's end is laid over its start.
Wave Seamless(Wave const& sound, int length);
// Bends a loop's pitch so slightly that it ends on a full wave and starts again unheard.
Wave WholeTurns(Wave pitch);

// A sound at another speed: the place to read at each moment, in samples.
float ReadAt(Wave const& sound, double place);

// A WAV file: 16 bits, one channel.
tarmavox::Bytes WaveFileBytes(Wave const& sound, int rate = kRate);

}  // namespace content::sound
