#include "content/sound/instruments.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "content/sound/filters.h"

namespace content::sound {
namespace {

// --- Overtones ---

// The strengths of all overtones that a note has room for, from strength(number, Hz).
template <class Strength>
Spectrum Overtones(Wave const& pitch, Strength strength) {
    int const count = std::max(2, static_cast<int>(0.47 * kRate / *std::ranges::max_element(pitch)));
    Spectrum spectrum;
    for (int k = 1; k <= count; ++k) spectrum.push_back(static_cast<float>(strength(k, k * pitch[0])));
    return spectrum;
}

// What a box of wood or brass does to overtones: it lifts those around some frequencies.
struct Bump {
    double hertz, octaves, gain;
};
double Body(double hertz, std::vector<Bump> const& bumps) {
    double gain = 0.3;
    for (Bump const& bump : bumps)
        gain += bump.gain * std::exp(-std::pow(std::log2(hertz / bump.hertz) / bump.octaves, 2));
    return gain;
}

// --- Pitches and envelopes ---

// The same note, sounding on for a moment after it is let go.
Wave Hold(Wave pitch, double seconds) {
    pitch.resize(pitch.size() + static_cast<std::size_t>(Length(seconds)), pitch.back());
    return pitch;
}

// Fades in and out so that no note starts or ends with a click.
Wave Touched(Wave sound, double attack, double release) {
    double const end = sound.Seconds();
    return Shaped(std::move(sound), {{0, 0}, {attack, 1}, {std::max(attack, end - release), 1}, {end, 0}});
}

Wave Vibrato(Wave pitch, double perSecond, double cents, double after = 0.2) {
    for (std::size_t i = 0; i < pitch.size(); ++i) {
        double const second = static_cast<double>(i) / kRate;
        double const depth = std::clamp((second - after) / 0.25, 0.0, 1.0) * cents / 1200;
        pitch[i] *=
            static_cast<float>(std::exp2(depth * std::sin(2 * std::numbers::pi * perSecond * second)));
    }
    return pitch;
}

// Finger, pick or hammer on wood.
Wave Tick(Wave const& note, double hertz, double strength, double halfLife = 0.003) {
    int const length = static_cast<int>(note.size());
    Wave const blow =
        Noise(length, "tick" + std::to_string(static_cast<int>(hertz))) * Fade(length, halfLife);
    return Through(blow, {Band(hertz, 1)}) * strength;
}

// --- Plucked and struck ---

struct String {
    double pick;    // where it is plucked: near its end (0.05) thin and bright, in the middle (0.5) hollow
    double ring;    // the half-life of its lowest overtone
    double bright;  // Hz
    std::vector<Bump> body = {};
    double tail = 0.05;
};
Wave Pluck(Wave const& note, double strength, String const& string) {
    Wave const pitch = Hold(note, string.tail);
    double const bright = string.bright * (0.5 + strength);  // a harder touch is a brighter one
    Spectrum const start = Overtones(pitch, [&](int k, double hertz) {
        return std::sin(std::numbers::pi * k * string.pick) / k / (1 + std::pow(hertz / bright, 2)) *
               Body(hertz, string.body);
    });
    // High overtones die first.
    Spectrum const loss =
        Overtones(pitch, [&](int, double hertz) { return (1 + std::pow(hertz / 1500, 1.2)) / string.ring; });
    std::size_t const moments = pitch.size() / 200 + 2;
    std::vector<Spectrum> spectra(moments, start);
    for (std::size_t i = 0; i < moments; ++i) {
        auto const second =
            static_cast<float>(pitch.Seconds() * static_cast<double>(i) / static_cast<double>(moments - 1));
        for (std::size_t k = 0; k < start.size(); ++k) spectra[i][k] *= std::exp2(-second * loss[k]);
    }
    return Touched(Harmonic(pitch, spectra), 0.001, string.tail) * strength;
}

Wave Banjo(Wave const& pitch, double strength) {
    Wave const string = Pluck(pitch, strength, {0.07, 0.16, 5000, {{650, 0.5, 1.5}, {1800, 0.8, 1.2}}});
    return string + Tick(string, 1200, 0.5 * strength);  // the head is a drum
}

Wave SteelGuitar(Wave const& pitch, double strength) {
    return Pluck(pitch, strength, {0.14, 0.5, 3500, {{110, 0.6, 1.0}, {220, 0.5, 0.8}, {2500, 1.0, 0.5}}});
}

// Its strings come in pairs, never quite in tune.
Wave Mandolin(Wave const& pitch, double strength) {
    String const string{0.1, 0.2, 4500, {{500, 0.7, 1.0}, {2200, 0.9, 0.8}}};
    return Pluck(pitch, strength, string) + Pluck(pitch * 1.003, strength, string);
}

Wave DoubleBass(Wave const& pitch, double strength) {
    int const length = static_cast<int>(pitch.size());
    Wave const bend = Steady(length, 1) + Fade(length, 0.03) * 0.012;  // a hard pluck pulls the string sharp
    Wave const string = Pluck(pitch * bend, strength,
                              {0.22, 0.45, 900, {{95, 0.7, 1.5}, {200, 0.6, 1.2}, {700, 0.8, 0.6}}, 0.08});
    return string + Tick(string, 500, 0.25 * strength, 0.008);
}

Wave ElectricBass(Wave const& pitch, double strength) {
    return Pluck(pitch, strength, {0.12, 0.7, 1400, {{80, 1.0, 1.0}, {800, 0.7, 0.7}}, 0.03});
}

Wave Piano(Wave const& pitch, double strength) {
    String const string{0.12, 0.6, 2600, {{300, 1.5, 0.8}}, 0.12};
    Wave const pair = Pluck(pitch, strength, string) + Pluck(pitch * 1.0015, strength, string);
    return pair + Tick(pair, 400, 0.2 * strength, 0.006);
}

// Two strings a key, an octave apart, plucked by a quill: as loud and bright as it gets, always.
Wave Harpsichord(Wave const& pitch, double strength) {
    Wave const lower = Pluck(pitch, 0.8, {0.06, 0.5, 6000, {{900, 1.0, 0.8}, {2500, 0.8, 0.8}}, 0.06});
    return (lower + Pluck(pitch * 2, 0.8, {0.09, 0.3, 6000, {{2500, 1.0, 1.0}}, 0.06}) * 0.5) * strength;
}

// Softly played notes are damped with the edge of the hand: short and dull, the chug of rock. The amplifier
// makes the others long and loud.
Wave ElectricGuitar(Wave const& pitch, double strength) {
    if (strength < 0.6) return Pluck(pitch, strength, {0.12, 0.06, 900});
    return Pluck(Vibrato(pitch, 5.5, 15, 0.35), strength, {0.12, 3.0, 2500});
}

// Metal and glass: tones that are no multiples of each other.
struct Mode {
    double ratio, strength, halfLife;
};
Wave Struck(Wave const& note, double strength, std::vector<Mode> const& modes, double tail = 0.4) {
    Wave const pitch = Hold(note, tail);
    int const length = static_cast<int>(pitch.size());
    Wave out(pitch.size());
    for (Mode const& mode : modes)
        if (mode.ratio * pitch[0] < 10000)
            out += Tone(pitch * mode.ratio) * Fade(length, mode.halfLife) * mode.strength;
    return Touched(std::move(out), 0.001, tail * 0.8) * strength;
}

// --- Bowed, blown, electric ---

// A note that is fed all the time. Its brightness follows its strength, as with lips and bows.
struct Air {
    double attack, release;
    std::vector<double> bright;  // Hz where the overtones fade, one for each moment
};
template <class Shape>
Wave Sustained(Wave const& pitch, double strength, Air const& air, Shape shape) {
    std::vector<Spectrum> spectra;
    for (double const bright : air.bright)
        spectra.push_back(Overtones(
            pitch, [&](int k, double hertz) { return shape(k, hertz) / (1 + std::pow(hertz / bright, 3)); }));
    return Touched(Harmonic(pitch, spectra), air.attack, air.release) * strength;
}

Wave Fiddle(Wave const& note, double strength) {
    Wave const pitch = Vibrato(Hold(note, 0.03), 5.8, 22, 0.15);
    std::vector<Bump> const wood = {{290, 0.3, 1.0}, {480, 0.3, 1.2}, {1000, 0.5, 0.5}, {2600, 0.6, 1.0}};
    Wave const string = Sustained(pitch, strength, {0.025, 0.03, {2500, 6000, 5000, 4000}},
                                  [&](int k, double hertz) { return Body(hertz, wood) / k; });
    Wave const bow = Through(Noise(static_cast<int>(pitch.size()), "bow"), {Band(2500, 1)});
    return string + Touched(bow, 0.01, 0.03) * (0.05 * strength);
}

template <class Shape>
Wave Brass(Wave const& note, double strength, Shape shape) {
    Wave const held = Hold(note, 0.03);
    int const length = static_cast<int>(held.size());
    Wave const lips = Steady(length, 1) + Fade(length, 0.015) * -0.03;  // they find the pitch from below
    double const top = 1200 + 3000 * strength;
    return Sustained(Vibrato(held * lips, 5.2, 18, 0.3), strength,
                     {0.03, 0.04, {500, top, top * 0.8, top * 0.7, top * 0.7}}, shape);
}

Wave Trumpet(Wave const& note, double strength) {
    return Brass(note, strength, [](int k, double hertz) {
        return Body(hertz, {{1300, 0.9, 1.5}}) / std::pow(k, 0.7);
    });
}

// The tin bowl in the bell swallows the low tones and buzzes around 1600 Hz.
Wave MutedTrumpet(Wave const& note, double strength) {
    return Brass(note, strength, [](int k, double hertz) {
        return 0.15 / k + 1.2 * std::exp(-std::pow(std::log2(hertz / 1600) / 0.6, 2)) / std::sqrt(k);
    });
}

// A closed pipe: odd overtones only.
Wave Clarinet(Wave const& note, double strength) {
    return Sustained(Vibrato(Hold(note, 0.03), 4.8, 8, 0.3), strength, {0.03, 0.04, {1200, 2500, 2200, 2000}},
                     [](int k, double hertz) {
                         return (k % 2 ? 1.0 : 0.12) / k * Body(hertz, {{1500, 1.0, 0.6}});
                     });
}

// Drawbars pull the overtones of a pipe an octave below.
Wave Organ(Wave const& note, double strength) {
    Wave const pitch = Vibrato(Hold(note, 0.02), 6.3, 10, 0);
    Spectrum const bars = {0.6f, 1.0f, 0.7f, 0.6f, 0, 0.3f, 0, 0.25f};
    Wave const pipes = Touched(Harmonic(pitch * 0.5, {bars}), 0.005, 0.02);
    return (pipes + Tick(pipes, 2500, 0.4, 0.002)) * strength;
}

// Somebody whistling: hardly an overtone, a little breath, never quite steady.
Wave Whistle(Wave const& note, double strength) {
    Wave const pitch = Vibrato(Hold(note, 0.04), 5.5, 28, 0.12);
    Wave const breath = Through(Noise(static_cast<int>(pitch.size()), "breath"), {Band(pitch[0] * 1.5, 1.5)});
    return Touched(Tone(pitch) + Tone(pitch * 2) * 0.05 + breath * 0.25, 0.035, 0.04) * strength;
}

Wave SynthBass(Wave const& pitch, double strength) {
    double const top = 300 + 1800 * strength;
    return Saws(pitch, strength, {top, top * 0.5, top * 0.3, top * 0.25}, 2, 0);
}

Wave SynthLead(Wave const& pitch, double strength) {
    return Saws(pitch, strength, {1500, 5000, 3500, 3000, 2500}, 1.2, 0.007, 0.006, 0.08);
}

Wave Stab(Wave const& pitch, double strength) {
    Wave const chord = Saws(pitch, strength, {4000, 1800, 900, 500}, 1.5, 0.009, 0.003, 0.1);
    return chord * Fade(static_cast<int>(chord.size()), 0.1);
}

struct NamedInstrument {
    std::string_view name;
    Instrument play;
};
constexpr NamedInstrument kInstruments[] = {
    {"banjo", Banjo},
    {"steel_guitar", SteelGuitar},
    {"mandolin", Mandolin},
    {"double_bass", DoubleBass},
    {"electric_bass", ElectricBass},
    {"piano", Piano},
    {"harpsichord", Harpsichord},
    {"vibraphone", Vibraphone},
    {"music_box", MusicBox},
    {"fiddle", Fiddle},
    {"trumpet", Trumpet},
    {"muted_trumpet", MutedTrumpet},
    {"clarinet", Clarinet},
    {"organ", Organ},
    {"whistle", Whistle},
    {"synth_bass", SynthBass},
    {"synth_lead", SynthLead},
    {"stab", Stab},
    {"electric_guitar", ElectricGuitar},
};

}  // namespace

double PitchOf(double note) {
    return 440 * std::exp2((note - 69) / 12);
}
Wave Note(double note, double seconds) {
    return Steady(Length(seconds), PitchOf(note));
}

Instrument FindInstrument(std::string_view name) {
    auto const found = std::ranges::find(kInstruments, name, &NamedInstrument::name);
    return found == std::end(kInstruments) ? nullptr : found->play;
}

Wave Vibraphone(Wave const& pitch, double strength) {
    Wave out =
        Struck(pitch, strength, {{1, 1, 0.7}, {4, 0.25 * strength, 0.15}, {10, 0.1 * strength, 0.04}}, 0.6);
    int const length = static_cast<int>(out.size());
    return std::move(out) * (Steady(length, 1) + Tone(4.5, length) * 0.25);  // its lids turn
}

Wave MusicBox(Wave const& pitch, double strength) {
    return Struck(pitch, strength, {{1, 1, 0.5}, {2.01, 0.3, 0.25}, {6.27, 0.25, 0.06}}, 0.8);
}

Wave Ding(int note, double halfLife) {
    return Struck(Note(note, 0.1), 0.7, {{1, 1, halfLife}, {2.76, 0.35, halfLife / 3}}, halfLife * 2.5);
}

Wave Saws(Wave const& note, double strength, std::vector<double> const& cutoff, double peak, double spread,
          double attack, double release) {
    Wave const pitch = Hold(note, release);
    std::vector<Spectrum> spectra;
    for (double const top : cutoff)
        spectra.push_back(Overtones(pitch, [&](int k, double hertz) {
            double const near = hertz / top;
            return 1 / std::sqrt(std::pow(1 - near * near, 2) + std::pow(near / peak, 2)) / k;
        }));
    Wave const out = Harmonic(pitch * (1 - spread), spectra) + Harmonic(pitch, spectra) +
                     Harmonic(pitch * (1 + spread), spectra);
    return Touched(out, attack, release) * strength;
}

}  // namespace content::sound
