// Sirens, trains and planes.
#include <cmath>
#include <numbers>

#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/five_notes.h"
#include "content/sound/instruments.h"
#include "content/sound/room.h"
#include "content/sound/surfaces.h"

namespace content::sound {
namespace {

// Up in a hurry, down with regret.
Wave Siren() {
    Wave pitch = Steady(Length(2.4), 560);
    for (std::size_t i = 0; i < pitch.size(); ++i) {
        double const time = static_cast<double>(i) / static_cast<double>(pitch.size());
        // Time stays below 1, so the sine isn't negative and the power of 1.5 is defined. The
        // power of 0.8 puts the peak of 1200 hertz at 0.42 of the round, about one second in. Both
        // ends lie near 560, so the loop closes.
        pitch[i] += static_cast<float>(640 * std::pow(std::sin(std::numbers::pi * std::pow(time, 0.8)), 1.5));
    }
    return Harmonic(WholeTurns(pitch), {{1, 0.7f, 0.8f, 0.4f, 0.3f, 0.15f}});
}

Wave SirenGivesUp() {
    Wave const fall =
        Harmonic(Line(Length(1.9), {{0, 950}, {0.5, 760}, {1.9, 130}}), {FallingSpectrum(6, 1)});
    return Shaped(fall, {{0, 1}, {1.2, 0.7}, {1.9, 0}});
}

// The five notes at once, blown by something that weighs ninety tons.
Wave TrainHorn() {
    int const length = Length(1.8);
    // The reeds start 3 percent flat and come up to pitch as the fade dies: after 0.05 seconds
    // they are 1.5 percent flat.
    Wave const sag = Steady(length, 1) + Fade(length, 0.05) * -0.03;
    Wave reeds;
    for (int const note : kFiveNotes)
        reeds += Harmonic(Note(note - 5, 1.8) * sag, {FallingSpectrum(13, 0.7)});
    return Room(Shaped(Through(reeds, {Bell(1100, 6, 0.8)}), {{0, 0}, {0.06, 1}, {1.6, 1}, {1.8, 0}}), 1.5,
                0.25);
}

Wave Train() {
    Wave const wheel = Mix({Clang(310, 0.12, "rail", 0.02), Skin(110, 60, 0.02, 0.03, 0.12)}) * 5;
    std::vector<Layer> wheels;
    // Two pairs of wheels 0.8 apart in a loop of 1.6: from 0.9 to the next round's 0.1 is 0.8
    // again, so the rails keep time over the seam.
    for (double const at : {0.1, 0.26, 0.9, 1.06}) wheels.push_back({at, wheel});
    return Ground("diesel", 1.6, {Band(130, 1), Low(800)}, {0.4, wheels});
}

Wave LevelCrossing() {
    std::vector<Layer> bells;
    for (int i = 0; i < 8; ++i) bells.push_back({i * 0.28, Ding(81 + i % 2, 0.1)});
    return Mix(bells);
}

Wave TrainWreck() {
    // The blast lasts 1.6 times its size, 2.24 seconds, and the hubcap waits until 2.4. Five
    // coaches pile up meanwhile, the last at 1.4.
    std::vector<Layer> layers = {Blast("train", 1.4), {2.4, Hubcap("wheel")}};
    for (int i = 0; i < 5; ++i) layers.push_back({0.35 * i, Crunch("coach" + std::to_string(i), 1.0)});
    return Mix(layers);
}

Wave SmallPlane() {
    int const length = Length(2.0);
    return Harmonic(WholeTurns(Steady(length, 88) + Tone(1, length) * 3), {FallingSpectrum(15, 0.7)});
}

Wave FallingPlane() {
    int const length = Length(2.0);
    // Slow swings of 45 and quick ones of 20, at 1 and 9 a second, both fit two seconds a whole
    // number of times, so the pitch meets itself where the loop closes.
    Wave const pitch = Steady(length, 310) + Tone(1, length) * 45 + Tone(9, length) * 20;
    return Harmonic(WholeTurns(pitch), {FallingSpectrum(11, 0.8)});
}

}  // namespace

std::vector<Effect> CityEffects() {
    return {
        {"psiren.wav", -19, Siren, Ending::Loops},
        {"psirendn.wav", -19, SirenGivesUp},
        {"trnhrn.wav", -15, TrainHorn},
        {"train.wav", -18, Train, Ending::Loops},
        {"rrcrs.wav", -18, LevelCrossing},
        {"trnwrck.wav", -11, TrainWreck},
        {"cesslp1.wav", -19, SmallPlane, Ending::Loops},
        {"dive1.wav", -18, FallingPlane, Ending::Loops},
    };
}

}  // namespace content::sound
