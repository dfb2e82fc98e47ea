// What the tile kit answers to the hand that builds: harmless things from a child's room, softly.
#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/instruments.h"

namespace content::sound {
namespace {

Wave Block(char const* name, double hertz) {
    return Mix({Hiss(name, 0.04, 0.004, {Band(hertz, 3)}) * 2, Skin(hertz / 4, hertz / 6, 0.01, 0.02, 0.12)});
}

Wave Refused() {
    return Mix({Block("no", 700), {0.11, Block("no", 560)}});
}

// A brick set on another, and pressed down.
Wave Built() {
    return Mix({Block("brick", 1100), {0.07, Block("pressed", 1500) * 1.3}});
}

Wave Planted() {
    return Mix({Hiss("leaves", 0.25, 0.05, {Band(3200, 0.7)}), {0.03, Block("spade", 800) * 0.7}});
}

// A tower of wooden blocks, and somebody who couldn't resist.
Wave Demolished() {
    Random luck = Dice("tower");
    std::vector<Layer> falls = {Skin(110, 50, 0.03, 0.05, 0.3)};
    for (int i = 0; i < 11; ++i)
        falls.push_back({0.5 * luck.Unit() * luck.Unit(),
                         Block("block", luck.Between(600, 1700)) * luck.Between(0.4, 1)});
    return Mix(falls);
}

Wave EarthMoved() {
    return Mix({Hiss("sand", 0.22, 0.06, {Band(900, 0.6)}), Skin(90, 60, 0.02, 0.03, 0.15) * 0.6});
}

Wave WaterPoured() {
    Wave const drop = Tone(Line(Length(0.08), {{0, 420}, {0.08, 980}}));
    Wave const one = Shaped(drop, {{0, 0}, {0.01, 1}, {0.08, 0}});
    return Mix({one, {0.09, one * 0.7}, {0.15, one * 0.9}});
}

// A wire finds its socket.
Wave Connected() {
    return Mix({Block("plug", 1900), {0.05, Tone(100, Length(0.25)) * Fade(Length(0.25), 0.05) * 0.8}});
}

// A music box that plays a guest across the screen.
Wave ShowTune() {
    constexpr int kTune[] = {72, 76, 79, 76, 84, 79, 76, 79, 74, 77, 81, 77, 83, 79, 74, 71, 72, 79, 84};
    std::vector<Layer> notes;
    for (int step = 0; int const note : kTune) {
        notes.push_back({0.2 * step, MusicBox(Note(note, 0.8), 1)});
        if (step % 2 == 0) notes.push_back({0.2 * step, Block("step", step % 4 ? 900 : 700) * 0.4});
        ++step;
    }
    return Mix(notes);
}

}  // namespace

std::vector<Effect> KitEffects() {
    return {
        {"kit/500.wav", -26, Built},
        {"kit/501.wav", -27, Refused},
        {"kit/503.wav", -26, Planted},
        {"kit/504.wav", -22, Demolished},
        {"kit/505.wav", -31, [] { return Block("tool", 2100); }},
        {"kit/508.wav", -27, EarthMoved},
        {"kit/511.wav", -26, WaterPoured},
        {"kit/514.wav", -26, Connected},
        {"kit/show.wav", -24, ShowTune},
    };
}

}  // namespace content::sound
