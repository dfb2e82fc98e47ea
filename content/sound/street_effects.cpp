// What stands on a pavement and flies off it: it is hit, and it lands.
#include <algorithm>

#include "content/sound/alarm.h"
#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/instruments.h"
#include "content/sound/surfaces.h"

namespace content::sound {
namespace {

// --- Each thing has one joke, which follows after a moment ---

Wave Paper() {
    Wave flaps = Wander(Length(0.7), "flaps", 18) * 2;
    for (float& value : flaps) value = std::clamp(value, 0.0f, 1.0f) + 0.5f;
    return Hiss("paper", 0.7, 0.25, {Band(3200, 0.7)}) * flaps * 1.5;
}

Wave Fruit() {
    std::vector<Layer> falls;
    for (int i = 0; i < 9; ++i) falls.push_back({0.07 * i, Skin(190 + 40 * (i % 3), 90, 0.02, 0.02, 0.1)});
    return Mix(falls);
}

Wave BicycleBell() {
    std::vector<Layer> rings;
    for (int i = 0; i < 5; ++i) rings.push_back({i * 0.045, Ding(98, 0.1)});
    return Mix(rings);
}

Wave Telephone() {
    std::vector<Layer> rings;
    for (int i = 0; i < 14; ++i) rings.push_back({i * 0.05, Ding(93 + 4 * (i % 2), 0.05)});
    return Mix(rings);
}

Wave Rubber() {
    int const length = Length(0.3);
    return Tone(Glide(length, 240, 520, 0.08)) * Fade(length, 0.06);
}

Wave BarrierLamp() {
    return Alarm(1318, 2, 0.14);
}
Wave Lid() {
    return Hubcap("lid") * 0.5;
}
Wave Nothing() {
    return Wave(1);
}

struct Thing {
    char const* name;
    double hertz, ring, weight;  // ring: the half-life of its metal
    Wave (*joke)();
};
constexpr Thing kThings[] = {
    {"rmail", 760, 0.05, 0.2, Paper},         // a mail box on a stick
    {"dump", 150, 0.22, 0.9, Nothing},        // a dumpster
    {"const", 420, 0.015, 0.3, BarrierLamp},  // a barrier with a lamp
    {"cone", 300, 0.01, 0.1, Rubber},        {"stand", 360, 0.02, 0.4, Fruit},
    {"smail", 330, 0.12, 0.6, Paper},  // a mail box made to last
    {"news", 480, 0.07, 0.4, Paper},         {"phone", 390, 0.05, 0.6, Telephone},
    {"trash", 520, 0.09, 0.3, Lid},          {"rack", 620, 0.14, 0.4, BicycleBell},
    {"bench", 260, 0.012, 0.6, Nothing},
};

Wave Blow(Thing const& thing, double hertz) {
    double const seconds = 0.15 + 4 * thing.ring;
    Wave const body =
        Clang(hertz, seconds, thing.name, thing.ring) + Hiss(thing.name, seconds, 0.01, {Band(hertz * 2, 1)});
    return Mix({body, Skin(170, 60, 0.02, 0.03 + 0.04 * thing.weight, 0.3) * (0.4 + thing.weight)});
}

Wave Thrown(Thing const& thing) {
    return Mix({Blow(thing, thing.hertz), {0.12, thing.joke() * 0.5}});
}

// Once, once more, and a third time.
Wave Lands(Thing const& thing) {
    Wave const bounce = Blow(thing, thing.hertz * 0.8);
    return Mix({bounce, {0.22, bounce * 0.4}, {0.36, bounce * 0.2}});
}

// She isn't hurt. She is offended.
Wave Cow() {
    int const length = Length(1.1);
    Wave const pitch = Line(length, {{0, 150}, {0.25, 205}, {0.7, 185}, {1.1, 120}}) *
                       (Steady(length, 1) + Tone(6, length) * 0.012);
    Wave const throat = Harmonic(pitch, {FallingSpectrum(29, 0.6)});
    Wave const mouth = Sweep(throat, Band, {{0, 280}, {0.3, 650}, {0.8, 600}, {1.1, 300}}, 2.5) * 2;
    return Shaped(mouth + Through(throat, {Band(1500, 2)}) * 0.3,
                  {{0, 0}, {0.1, 0.8}, {0.4, 1}, {0.8, 0.8}, {1.1, 0}});
}

Wave CowSitsDown() {
    return Mix({Skin(120, 45, 0.04, 0.07, 0.5), {0.25, Shaped(Cow(), {{0, 1}, {0.6, 1}, {0.8, 0}}) * 0.3}});
}

// Its alarm goes off, as if that still mattered.
Wave ParkedCar() {
    return Mix({Crunch("parked", 0.7), {0.5, Alarm(1175, 4, 0.3) * 0.15}});
}

}  // namespace

std::vector<Effect> StreetEffects() {
    std::vector<Effect> effects = {
        {"cowhit.wav", -16, Cow}, {"cowland.wav", -17, CowSitsDown}, {"carhit.wav", -13, ParkedCar}};
    for (Thing const& thing : kThings) {
        effects.push_back({thing.name + std::string("hit.wav"), -16, [&thing] { return Thrown(thing); }});
        effects.push_back({thing.name + std::string("land.wav"), -18, [&thing] { return Lands(thing); }});
    }
    return effects;
}

}  // namespace content::sound
