/*
 * Makes drum blows on demand: Drum looks a name up in a table of makers and returns the sound
 * scaled by the strength of the blow, or nothing for an unknown name. Most makers are built from
 * Skin, a falling tone that dies away, and Hiss, filtered noise that dies away; the cymbals start
 * from Metal.
 */
#include "content/sound/drums.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace content::sound {
namespace {

// Cymbals: square waves that fit no chord, multiplied in pairs until hundreds of tones are left.
Wave Metal(std::vector<double> const& pitches, double seconds, double halfLife, Filters const& filters) {
    int const length = Length(seconds);
    Wave plates(static_cast<std::size_t>(length));
    // Each pitch is multiplied by the next and the last by the first, so five pitches give five
    // products and their order matters. A product holds sums and differences: 1047 and 1481 leave
    // 434 and 2528. Dividing by the count keeps more pitches from simply being louder.
    for (std::size_t i = 0; i < pitches.size(); ++i)
        plates += Square(pitches[i], length) * Square(pitches[(i + 1) % pitches.size()], length);
    return Through(std::move(plates) * Fade(length, halfLife) * (1.0 / static_cast<double>(pitches.size())),
                   filters);
}

// --- The drum kit ---

Wave Kick(double) {
    // The strength has no name here because Drum scales the result by it; Conga and Guiro are the
    // two that read it, to pick another stroke.
    return Mix({Skin(160, 48, 0.018, 0.07, 0.4), Hiss("beater", 0.02, 0.003, {Low(2500)})});
}

// The techno kind: longer, rounder, with a click to find it on small speakers.
Wave DeepKick(double) {
    Wave body = Skin(260, 45, 0.016, 0.11, 0.45);
    // The curve flattens loud samples and lifts quiet ones: 1 becomes 0.74, 0.1 becomes 0.13. The
    // click is added afterwards, so it keeps its edge.
    for (float& sample : body) sample = std::tanh(sample * 1.6f) * 0.8f;
    return std::move(body) + Hiss("click", 0.45, 0.002, {Band(3000, 1)});
}

Wave Snare(double) {
    return Skin(240, 180, 0.01, 0.03, 0.3) * 0.6 +
           Hiss("wires", 0.3, 0.045, {High(1200), Bell(3500, 4)}) * 1.8;
}

// A few people who never clap quite together.
Wave Clap(double) {
    // Three short claps at uneven steps, then the longer one at 0.03 that covers them. The time
    // goes into the name, so that no two hands share one.
    std::vector<Layer> hands = {{0.03, Hiss("hands", 0.25, 0.05, {Band(1300, 1.2)})}};
    for (double const early : {0.0, 0.010, 0.021})
        hands.push_back({early, Hiss("hand" + std::to_string(early), 0.012, 0.004, {Band(1300, 1.2)})});
    return Mix(hands) * 2;
}

// Closed and open hat share these pitches, so they sound like one pair of plates that differs in
// how fast it dies: 0.012 against 0.07.
std::vector<double> const kHat = {1047, 1481, 1553, 2013, 2489};
Wave Hat(double) {
    return Metal(kHat, 0.07, 0.012, {High(6500)}) + Hiss("hat", 0.07, 0.012, {High(7000)});
}
Wave OpenHat(double) {
    return Metal(kHat, 0.35, 0.07, {High(6000)}) + Hiss("open", 0.35, 0.07, {High(7000)});
}
Wave Ride(double) {
    return Metal({857, 1283, 1637, 2281, 3017}, 0.7, 0.14, {High(4500)}) * 0.6 +
           Hiss("stick", 0.7, 0.006, {Band(5000, 1)});
}
Wave Crash(double) {
    return Metal({557, 813, 1237, 1671, 2543}, 1.6, 0.3, {High(3000)}) +
           Hiss("crash", 1.6, 0.25, {High(3500)});
}
Wave Tom(double) {
    return Skin(170, 105, 0.04, 0.09, 0.5) + Hiss("tom", 0.5, 0.02, {Band(600, 1)}) * 0.5;
}
Wave LowTom(double) {
    return Skin(120, 70, 0.05, 0.12, 0.6) + Hiss("tom", 0.6, 0.02, {Band(400, 1)}) * 0.5;
}

// --- What other bands use ---

// Wire on a snare skin: it doesn't hit, it swishes.
Wave Brush(double) {
    // Shaped instead of faded, since a brush swells for 0.03 seconds before it dies.
    Wave const swish = Shaped(Noise(Length(0.24), "brush"), {{0, 0}, {0.03, 1}, {0.1, 0.35}, {0.24, 0}});
    return Through(swish, {Band(2600, 0.6)}) * 2;
}
Wave BrushTap(double) {
    return Hiss("tap", 0.15, 0.018, {Band(2200, 0.7)}) * 2 + Skin(220, 190, 0.01, 0.015, 0.15) * 0.3;
}
Wave Conga(double strength) {
    // Above 0.6 the skin falls from 330 to 220; at 0.6 or less it starts at 235 and hardly falls.
    return Skin(strength > 0.6 ? 330 : 235, 220, 0.01, 0.05, 0.3) + Hiss("palm", 0.3, 0.008, {Band(900, 1)});
}
Wave Cowbell(double) {
    int const length = Length(0.25);
    return Through((Square(562, length) + Square(845, length)) * Fade(length, 0.035), {Band(900, 1.2)});
}

// A stick along a notched gourd.
Wave Guiro(double strength) {
    double const seconds = strength > 0.6 ? 0.18 : 0.07;
    int const length = Length(seconds);
    // The line is drawn for the long stroke: the short one, 0.07 seconds, stops at about 117
    // notches a second instead of 160. Square and floor together switch between 0 and 1, so the
    // rasp is silent between notches.
    Wave const notches = Square(Line(length, {{0, 90}, {0.18, 160}})) * 0.5 + Steady(length, 0.5);
    Wave const rasp = Shaped(Noise(length, "guiro") * notches, {{0, 0.2}, {seconds * 0.8, 1}, {seconds, 0}});
    return Through(rasp, {Band(3800, 1.5)}) * 2.5;
}

// Knitting needles, and the lid of a biscuit tin.
Wave Needles(double) {
    return Hiss("needle", 0.05, 0.004, {Band(4300, 6)}) * 5;
}
Wave Tin(double) {
    int const length = Length(0.35);
    Wave ring = Hiss("lid", 0.35, 0.01, {Band(2000, 1)});
    struct {
        double hertz, halfLife;
    } const tones[] = {{417, 0.05}, {1093, 0.04}, {1787, 0.05}, {2903, 0.03}};
    for (auto const& t : tones) ring += Tone(t.hertz, length) * Fade(length, t.halfLife) * 0.3;
    return ring;
}
// A spoon against a tea cup.
Wave Cup(double) {
    int const length = Length(0.8);
    return Tone(2093, length) * Fade(length, 0.12) * 0.7 + Tone(5230, length) * Fade(length, 0.06) * 0.4 +
           Tone(8410, length) * Fade(length, 0.03) * 0.2;
}

// Four beats of it against a window, with single drops.
Wave Rain(double) {
    int const length = Length(3.2);
    Random luck = Dice("rainy");
    std::vector<Layer> layers = {Shaped(Through(Noise(length, "rain"), {Band(3000, 0.4)}),
                                        {{0, 0}, {0.7, 0.4}, {2.5, 0.4}, {3.2, 0}})};
    // Drops start before 2.9 and last 0.03, inside the 3.2 seconds. The braces fix the order of
    // the draws, time before pitch.
    for (int i = 0; i < 60; ++i)
        layers.push_back({luck.Unit() * 2.9, Hiss("drop" + std::to_string(i % 7), 0.03, 0.004,
                                                  {Band(luck.Between(1500, 4500), 4)})});
    return Mix(layers);
}

// A key on the remote control: a click, and a breath of static.
Wave Zap(double) {
    Wave const noise = Shaped(Noise(Length(0.09), "static"), {{0, 1}, {0.07, 0.8}, {0.09, 0}});
    return Mix({Hiss("zap", 0.02, 0.002, {Band(1800, 1)}) * 3, {0.005, noise}});
}

struct NamedDrum {
    std::string_view name;
    Wave (*make)(double strength);
};
// Scores call drums by these words, and the first match wins, so they have to be unique. Kettle
// takes no strength; a lambda without captures makes it fit the pointer.
constexpr NamedDrum kDrums[] = {
    {"kick", Kick},
    {"deep_kick", DeepKick},
    {"snare", Snare},
    {"clap", Clap},
    {"hat", Hat},
    {"open_hat", OpenHat},
    {"ride", Ride},
    {"crash", Crash},
    {"tom", Tom},
    {"low_tom", LowTom},
    {"brush", Brush},
    {"brush_tap", BrushTap},
    {"conga", Conga},
    {"cowbell", Cowbell},
    {"guiro", Guiro},
    {"needles", Needles},
    {"tin", Tin},
    {"cup", Cup},
    {"rain", Rain},
    {"zap", Zap},
    {"kettle", [](double) { return Kettle(); }},
};

}  // namespace

Wave Skin(double start, double end, double fall, double halfLife, double seconds) {
    int const length = Length(seconds);
    return Tone(Glide(length, start, end, fall)) * Fade(length, halfLife);
}

Wave Hiss(std::string_view name, double seconds, double halfLife, Filters const& filters) {
    int const length = Length(seconds);
    return Through(Noise(length, name) * Fade(length, halfLife), filters);
}

Wave Kettle() {
    int const length = Length(3.8);
    // A shake of 0.6 percent, 27 times a second, moves the whistle by 14 hertz either way at 2350.
    Wave const shake = Tone(27, length) * 0.006 + Steady(length, 1);
    Wave const song = Tone(Line(length, {{0, 700}, {2.6, 1900}, {3.75, 2350}}) * shake) * 0.5;
    Wave const steam = Sweep(Noise(length, "steam"), Band, {{0, 900}, {3.8, 5000}}, 0.8);
    return Shaped(song + steam, {{0, 0}, {3.0, 0.8}, {3.72, 1}, {3.8, 0}});
}

std::optional<Wave> Drum(std::string_view name, double strength) {
    auto const drum = std::ranges::find(kDrums, name, &NamedDrum::name);
    if (drum == std::end(kDrums)) return std::nullopt;
    // Strength 0 still finds the drum and gives a silent wave, not nothing.
    return drum->make(strength) * strength;
}

}  // namespace content::sound
