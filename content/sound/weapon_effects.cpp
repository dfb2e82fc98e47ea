// Guns, missiles and blasts.
#include <cmath>

#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/instruments.h"
#include "content/sound/room.h"

namespace content::sound {
namespace {

// A typewriter with a snare drum in it: the game fires ten shots a second. After sixteen the typewriter rings
// its bell, and the carriage goes back.
Wave MachineGun() {
    std::vector<Layer> layers;
    Random luck = Dice("keys");
    for (int shot = 0; shot < 16; ++shot) {
        auto const one = [&](char const* what, int of) { return what + std::to_string(shot % of); };
        Wave const key = Hiss(one("key", 5), 0.06, 0.004, {Band(luck.Between(2600, 3800), 2)}) * 2.2;
        Wave const frame = Hiss(one("frame", 3), 0.08, 0.012, {Band(620, 1.5)}) * 1.2;
        Wave const snare = Hiss(one("snare", 4), 0.11, 0.022, {Band(1900, 0.6)}) * (shot % 4 ? 1.5 : 1.9);
        layers.push_back({shot * 0.1, Mix({key, frame, snare, Skin(190, 75, 0.012, 0.028, 0.1)})});
    }
    Wave const teeth = Square(Line(Length(0.19), {{0, 60}, {0.19, 130}}));
    layers.push_back({1.3, Ding(100, 0.12)});
    layers.push_back({1.41, Hiss("carriage", 0.19, 1, {Band(2400, 3)}) * teeth * 0.6});
    return Seamless(Mix(layers), Length(1.6));
}

// A bent bullet turning over and over: its whistle falls, and flutters slower and slower.
Wave Ricochet(char const* name, double start, double end, double seconds, double tumble) {
    int const length = Length(seconds);
    Wave const pitch = Glide(length, start, end, seconds / 3);
    Wave const flutter = Steady(length, 0.55) + Tone(Glide(length, tumble, tumble / 4, seconds / 2)) * 0.45;
    Wave const whistle = (Tone(pitch) + Tone(pitch * 2.02) * 0.4) * flutter * Fade(length, seconds / 5);
    return Mix({Hiss(name, 0.03, 0.004, {Band(3500, 1)}) * 3, {0.008, Shaped(whistle, {{0, 0}, {0.01, 1}})}});
}

Wave BulletHitsCar(char const* name, double hertz) {
    return Mix({Clang(hertz, 0.3, name, 0.05), Skin(hertz * 0.4, hertz * 0.24, 0.01, 0.03, 0.15)});
}

// A kettle, then a firework.
Wave MissileStarts() {
    Wave const kettle = Kettle();
    Wave const boil = Shaped(Wave(kettle.begin() + Length(2.55), kettle.begin() + Length(3.0)),
                             {{0, 0}, {0.05, 1}, {0.4, 1}, {0.45, 0}});
    Wave const rush = Sweep(Shaped(Noise(Length(1.3), "rush"), {{0, 0}, {0.03, 1}, {0.3, 0.6}, {1.3, 0}}),
                            Band, {{0, 500}, {0.15, 2600}, {1.3, 700}}, 0.7);
    return Mix({boil * 0.7, {0.36, rush * 3 + Skin(150, 60, 0.04, 0.08, 1.3)}});
}

Wave MissileFlies() {
    int const length = Length(1.5);
    Wave const pitch = Steady(length, 1500) + Tone(6 / 1.5, length) * 130 + Tone(26 / 1.5, length) * 40;
    Wave const fire =
        Shaped(Through(Noise(2 * length, "fire"), {Band(900, 0.6)}), {{0, 0}, {1.5, 1}, {3, 0}});
    return Tone(WholeTurns(pitch)) * 0.35 + Tone(WholeTurns(pitch * 2)) * 0.1 + Seamless(fire, length);
}

// A bang, and then the part of a firework at which everybody says aah.
Wave MissileExplodes() {
    Random luck = Dice("sparks");
    std::vector<Layer> layers = {Blast("rocket", 0.7)};
    for (int i = 0; i < 70; ++i) {
        Wave const spark =
            Hiss("spark" + std::to_string(i % 9), 0.03, 0.004, {Band(luck.Between(2500, 6500), 3)});
        double const at = 0.25 + 1.1 * std::pow(luck.Unit(), 1.5);
        layers.push_back({at, spark * luck.Between(0.5, 2.5)});
    }
    return Mix(layers);
}

// Heard together with a car's explosion: that is the bang, this is what comes down. The hubcap is last.
Wave WreckFalls() {
    return Mix({Blast("wreck", 0.5, 4000) * 0.6, {0.25, Rubble("parts", 1.0, 14)}, {1.25, Hubcap() * 0.55}});
}

Wave OwnCarExplodes() {
    return Room(Mix({Blast("death", 1.3, 9000),
                     {0.02, Clang(180, 0.8, "bonnet", 0.2)},
                     {0.3, Rubble("me", 1.2, 10)}}),
                1.2, 0.2);
}

// Down the street: the blow comes soft, and the houses hand it on.
Wave FarExplosion() {
    Wave const blow = Through(Blast("far", 0.9, 1600), {Low(900)});
    return Room(Mix({blow, {0.17, blow * 0.45}, {0.31, blow * 0.3}, {0.52, blow * 0.2}}), 2.2, 0.45, 800);
}

// Four storeys, one after another, and then the window that nobody had thought of.
Wave BuildingFalls() {
    std::vector<Layer> layers = {{0.2, Rubble("bricks", 2.2, 40, 260)},
                                 {2.9, Through(Rubble("pane", 0.35, 22, 3800), {High(2500)}) * 1.5}};
    for (int i = 0; i < 4; ++i)
        layers.push_back(
            {0.42 * i, Blast("storey" + std::to_string(i), 0.9, 3500 - 600 * i) * (0.7 + 0.1 * i)});
    return Mix(layers);
}

// The whole city at once. Nothing is left but one hubcap.
Wave TheEnd() {
    return Mix({Room(Blast("the end", 3.2, 9000), 3.0, 0.3),
                {0.8, Blast("second", 2.5, 2500)},
                {6.2, Hubcap("last") * 0.3}});
}

}  // namespace

std::vector<Effect> WeaponEffects() {
    return {
        {"machgun.wav", -15, MachineGun, Ending::Loops},
        {"rico1.wav", -19, [] { return Ricochet("rico1", 3400, 1100, 0.6, 55); }},
        {"rico2.wav", -19, [] { return Ricochet("rico2", 2500, 1500, 0.45, 80); }},
        {"rico3.wav", -19, [] { return Ricochet("rico3", 1500, 3100, 0.5, 40); }},
        {"bullet1.wav", -19, [] { return BulletHitsCar("tonk1", 520); }},
        {"bullet2.wav", -19, [] { return BulletHitsCar("tonk2", 740); }},
        {"bullet3.wav", -19, [] { return BulletHitsCar("tonk3", 410); }},
        {"missile.wav", -14, MissileStarts},
        {"rcktfly.wav", -20, MissileFlies, Ending::Loops},
        {"rckexpl.wav", -12, MissileExplodes},
        {"explode.wav", -12, [] { return Blast("explode", 0.8); }},
        {"minexpl.wav", -14, WreckFalls},
        {"death.wav", -11, OwnCarExplodes},
        {"aideath.wav", -12, FarExplosion},
        {"bldexpl.wav", -12, BuildingFalls},
        {"blast.wav", -10, TheEnd},
    };
}

}  // namespace content::sound
