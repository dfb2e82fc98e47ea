/*
 * Builds clangs, blasts and crashes out of noise, tones and drum skins. Clang is the base: Hubcap
 * and Rubble scatter clangs over time, and Crunch lays clangs and rubble over a thump and folding
 * noise. The name goes into the dice and the noise, and a number is added to it where several
 * pieces should differ.
 */
#include "content/sound/debris.h"

#include <cmath>

#include "content/sound/drums.h"
#include "content/sound/room.h"

namespace content::sound {

Wave Clang(double hertz, double seconds, std::string const& name, double halfLife) {
    int const length = Length(seconds);
    Random luck = Dice(name);
    Wave out = Hiss(name, seconds, 0.004, {High(1500)});
    double ratio = 1;
    for (int i = 0; i < 12; ++i) {
        // Both draws come before the test, so a tone left out above 9000 hertz doesn't shift the
        // luck of the next. At ratio 4 a tone has a sixth of the strength and its half-life is 2.6
        // times shorter.
        ratio += luck.Between(0.15, 0.75);
        double const turn = luck.Unit();
        if (hertz * ratio < 9000)
            out += Tone(hertz * ratio, length, turn) * Fade(length, halfLife / std::pow(ratio, 0.7)) *
                   (1 / (3 * std::sqrt(ratio)));
    }
    return out;
}

Wave Hubcap(std::string const& name) {
    std::vector<Layer> knocks;
    Random luck = Dice(name);
    double at = 0;
    // Gaps shrink by 12 percent from 0.21, which gives 20 knocks in about 1.6 seconds, from
    // strength 0.84 down to 0.16. The deeper clang after them is the cap lying still.
    for (double gap = 0.21; gap > 0.018; gap *= 0.88) {
        std::string const which = name + std::to_string(knocks.size() % 3);
        knocks.push_back({at, Clang(690 * luck.Between(0.97, 1.03), 0.25, which, 0.05) * (0.1 + gap * 3.5)});
        at += gap;
    }
    knocks.push_back({at, Clang(330, 0.3, name, 0.04) * 0.4});
    return Mix(knocks);
}

Wave Blast(std::string const& name, double size, double dark) {
    // The times scale with size, but the first rise stays at 0.003, so size must be above 0.06 for
    // the corners to stand in order.
    double const end = 1.6 * size;
    Wave tear = Shaped(Noise(Length(end), name),
                       {{0, 0}, {0.003, 1}, {0.05 * size, 0.8}, {0.3 * size, 0.25}, {end, 0}});
    tear =
        Sweep(std::move(tear), Low, {{0, dark}, {0.12 * size, dark / 4}, {0.6 * size, 500}, {end, 180}}, 0.8);
    Wave const chest = Skin(130, 34, 0.05 * size, 0.16 * size, end);
    return Shaped(Drive(tear * 4 + chest, 1.6), {{0, 1}, {1.2 * size, 0.7}, {end, 0}});
}

Wave Rubble(std::string const& name, double seconds, int pieces, double hertz) {
    Random luck = Dice(name);
    std::vector<Layer> falls;
    // The pieces share five names, but each draws its own pitch, time and strength, in that order.
    for (int i = 0; i < pieces; ++i) {
        Wave const piece = Clang(hertz * luck.Between(0.6, 2.2), 0.2, name + std::to_string(i % 5), 0.03);
        double const at = seconds * std::pow(luck.Unit(), 0.7);
        falls.push_back({at, piece * luck.Between(0.1, 0.5)});
    }
    return Mix(falls);
}

Wave Crunch(std::string const& name, double weight) {
    double const seconds = 0.2 + 0.35 * weight;
    int const length = Length(seconds);
    Wave const folds = Sweep(Noise(length, name) * Fade(length, 0.05 + 0.06 * weight), Low,
                             {{0, 4500}, {seconds / 2, 700}}, 0.9);
    std::vector<Layer> layers = {
        Skin(150, 50, 0.03, 0.05 + 0.06 * weight, 0.5) * (0.5 + weight),
        folds * 3,
        {0.06, Through(Rubble(name, 0.5, static_cast<int>(16 * weight) + 1, 3600), {High(2500)}) * weight}};
    // Weight 0 has two clangs at 520 and 728 hertz, 0.3 seconds long; weight 1 has five, from 260
    // to 676, 0.65 long.
    for (int i = 0; i < 2 + static_cast<int>(3 * weight); ++i)
        layers.push_back({0.02 * i, Clang(520 / (1 + weight) * (1 + 0.4 * i), seconds + 0.1,
                                          name + std::to_string(i), 0.05 + 0.1 * weight)});
    return Drive(Mix(layers) * 0.8, 1.5);
}

}  // namespace content::sound
