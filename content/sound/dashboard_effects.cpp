// What the car and the screens say to the player: things collected, warnings, weapons chosen, buttons.
#include <span>

#include "content/sound/alarm.h"
#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/five_notes.h"
#include "content/sound/instruments.h"
#include "content/sound/surfaces.h"

namespace content::sound {
namespace {

// The game's five notes, or some of them, the last one loudest.
Wave Melody(Instrument instrument, double gap, int up, std::span<int const> notes = kFiveNotes) {
    std::vector<Layer> layers;
    // Notes are one gap apart and are made one gap long; five of them at 0.085 start from 0 to
    // 0.34.
    for (std::size_t i = 0; i < notes.size(); ++i)
        layers.push_back({static_cast<double>(i) * gap,
                          instrument(Note(notes[i] + up, gap), i + 1 == notes.size() ? 0.9 : 0.7)});
    return Mix(layers);
}

// A moulded key on a television set: down, and up again.
Wave Switch(std::string const& name, double hertz, double gap = 0.035) {
    // Two clicks and a small thump, tuned from hertz: at 1500 the thump falls from 250 to 167, and
    // the second click, one gap later, sits higher at 2100.
    return Mix({Hiss(name, 0.03, 0.003, {Band(hertz, 2)}) * 2,
                Skin(hertz / 6, hertz / 9, 0.005, 0.008, 0.03),
                {gap, Hiss(name + "up", 0.02, 0.002, {Band(hertz * 1.4, 2)}) * 1.2}});
}

// --- Collected ---

Wave Cash() {
    return Mix({Clang(500, 0.1, "key", 0.02),
                {0.1, Ding(100)},
                {0.15, Ding(101)},
                {0.22, Hiss("drawer", 0.2, 0.05, {Band(900, 1)}) * 1.5}});
}

// Three turns of a ratchet, and a tap for luck.
Wave Repair() {
    std::vector<Layer> layers = {{0.95, Clang(820, 0.3, "tap", 0.06)}};
    // Nine clicks 0.021 apart take 0.17 seconds of each turn, and the rest of the 0.3 is a pause.
    // The tap at 0.95 comes well after the last click at 0.768.
    for (double const start : {0.0, 0.3, 0.6})
        for (int i = 0; i < 9; ++i)
            layers.push_back(
                {start + i * 0.021, Hiss("pawl" + std::to_string(i % 4), 0.02, 0.003, {Band(3000, 3)}) * 2});
    return Mix(layers);
}

Wave Ammunition() {
    // Two clangs, the second lower, then the end of the tune two octaves up: subspan(3) skips the
    // first three notes.
    return Mix({Clang(900, 0.1, "bolt", 0.02),
                {0.09, Clang(620, 0.15, "shut", 0.03)},
                {0.16, Melody(MusicBox, 0.045, 24, std::span(kFiveNotes).subspan(3))}});
}

Wave Selected() {
    constexpr int kEverySecond[] = {60, 67, 69};
    return Mix({Switch("select", 1500), {0.04, Melody(MusicBox, 0.06, 12, kEverySecond) * 0.4}});
}

// --- Running and running out ---

// The station's test tone: nothing gets through while it is on the air. Soft, since it stays.
Wave Shield() {
    int const length = Length(2.0);
    // These frequencies and the tremolo of 3 a second make whole turns in 2.0 seconds, 100 hertz
    // exactly 200, so the loop closes without a click. A new pitch or length has to keep that.
    Wave const tones =
        Tone(500, length) + Tone(1000, length) * 0.35 + Tone(250, length) * 0.5 + Tone(100, length) * 0.3;
    return tones * (Steady(length, 1) + Tone(3, length) * 0.25);
}

Wave Airfoil() {
    int const length = Length(2.0);
    return Tone(WholeTurns(Steady(length, 170) + Tone(2.5, length) * 12)) +
           Ground("air", 2.0, {Band(700, 0.6)}) * 0.4;
}

// A ketchup bottle, squeezed by somebody who enjoys it. Each blurt starts wet and ends in air.
Wave Oil() {
    // The blurts don't overlap, and the last ends at 1.4, just short of the loop's 1.45.
    struct {
        double at, seconds;
    } const blurts[] = {{0, 0.30}, {0.34, 0.16}, {0.55, 0.42}, {1.05, 0.12}, {1.2, 0.2}};
    Random luck = Dice("ketchup");
    std::vector<Layer> layers;
    for (auto const& [at, seconds] : blurts) {
        int const length = Length(seconds);
        // Each blurt draws one middle pitch between 70 and 130, reached at 0.6 of its length,
        // before the climb to 170.
        Wave const pitch = Line(length, {{0, 95}, {seconds * 0.6, 70 + 60 * luck.Unit()}, {seconds, 170}});
        Wave const lips = Harmonic(pitch, {FallingSpectrum(25, 0.5)}) + Noise(length, "wet");
        layers.push_back({at, Shaped(Sweep(lips, Band, {{0, 400}, {seconds, 1100}}, 2),
                                     {{0, 0}, {0.02, 1}, {seconds, 0}})});
    }
    return Seamless(Mix(layers), Length(1.45));
}

// Three pips and a long one, of the test tone.
Wave Countdown() {
    // The pips start a second apart, and the long one, three seconds after the first, is an octave
    // higher.
    return Mix({Pip(500, 0.12), {1, Pip(500, 0.12)}, {2, Pip(500, 0.12)}, {3, Pip(1000, 0.6)}});
}

}  // namespace

std::vector<Effect> DashboardEffects() {
    // The makers go in as functions, with lambdas for those that need arguments, so nothing is
    // sounded while the table is built.
    return {
        {"kaching.wav", -17, Cash},
        {"repair.wav", -17, Repair},
        {"ammo.wav", -17, Ammunition},
        {"armor.wav", -17,
         [] {
             return Mix({Clang(300, 0.5, "plate", 0.12), {0.12, Clang(340, 0.5, "plate2", 0.12)}});
         }},
        {"pickup.wav", -18,
         [] {
             // Two bells falling from 88 to 84; the one for lowgas.wav falls by the same four
             // steps, from 76 to 72, lower and more slowly.
             return Mix({Ding(88), {0.16, Ding(84, 0.2)}});
         }},
        {"chkpoint.wav", -17, [] { return Melody(Vibraphone, 0.085, 12); }},
        {"special.wav", -18,
         [] {
             // The fifth note starts at 0.2, so the click at 0.3 comes after the tune.
             return Mix({Melody(MusicBox, 0.05, 24), {0.3, Switch("bag", 700)}});
         }},
        {"garding.wav", -18,
         [] {
             return Mix({Ding(91, 0.25), {0.16, Ding(91, 0.25) * 0.7}});
         }},

        {"enghum.wav", -27, Shield, Ending::Loops},
        {"hover.wav", -24, Airfoil, Ending::Loops},
        {"oil.wav", -18, Oil, Ending::Loops},
        {"countdown.wav", -19, Countdown},
        {"radar.wav", -26, [] { return Ding(84, 0.03); }},
        {"rdrlock.wav", -25, [] { return Alarm(1046, 3, 0.12); }, Ending::Loops},
        {"lwbttry.wav", -25, [] { return Alarm(392, 1, 0.5); }, Ending::Loops},
        {"lowgas.wav", -23,
         [] {
             return Mix({Ding(76, 0.2), {0.25, Ding(72, 0.3)}});
         }},
        {"smkhiss.wav", -24, [] { return Hiss("steam", 1.2, 0.3, {Band(3500, 0.6)}); }},

        {"button.wav", -31, [] { return Switch("button", 1700); }},
        {"menu.wav", -36, [] { return Switch("knob", 2600, 0.012); }},
        {"romenu.wav", -33, [] { return Switch("over", 2900, 0.01); }},
        {"menusel.wav", -25, Selected},
        {"wpnswap.wav", -24,
         [] {
             return Mix({Clang(700, 0.1, "swap", 0.02), {0.07, Clang(480, 0.15, "lock", 0.03)}});
         }},
        {"no_weap.wav", -27,
         [] {
             return Mix({Switch("none", 900), {0.09, Switch("none", 800)}});
         }},
        {"no_ammo.wav", -34,
         [] { return Hiss("empty", 0.03, 0.003, {Band(2300, 3)}); }},  // starts anew every frame
        {"minedep.wav", -20,
         [] {
             return Mix({Clang(340, 0.2, "mine", 0.04), {0.15, Alarm(2093, 2, 0.1)}});
         }},
    };
}

}  // namespace content::sound
