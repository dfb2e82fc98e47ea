// Crashes, tyres and what they roll on.
#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/instruments.h"
#include "content/sound/surfaces.h"

namespace content::sound {
namespace {

// Paint coming off: the metal sticks and slips some sixty times a second, and sings.
Wave Scrape() {
    int const length = Length(0.8);
    // The pace starts at 60 and climbs by 90 over the 0.8 seconds, with a swing of 25 either way
    // seven times a second: near the end it moves between about 125 and 175.
    Wave const pace = Steady(length, 60) + Tone(7, length) * 25 + Line(length, {{0, 0}, {0.8, 90}});
    // Half a square wave on a floor of 0.8 switches the noise between 1.3 and 0.3. It drops
    // without going silent, so the metal slips but stays in touch.
    Wave const grip = Steady(length, 0.8) + Square(pace) * 0.5;
    Wave const rub =
        Through(Noise(length, "rub") * grip, {Band(1900, 0.8), Bell(1250, 14, 6), Bell(2900, 12, 8)});
    return Shaped(rub, {{0, 0}, {0.04, 1}, {0.5, 0.7}, {0.8, 0}});
}

// Rubber sings like a badly held violin: a rough tone that shakes, and a second one beside it.
Wave Squeal(std::string const& name, double seconds, Corners const& hertz) {
    int const length = Length(seconds);
    // One wander shakes pitch and loudness together, scaled by 0.05 for the one and 0.3 for the
    // other, so both sound like the same tyre losing its grip.
    Wave const shake = Wander(length, name, 25);
    Wave const pitch = Line(length, hertz) * (Steady(length, 1) + shake * 0.05);
    Wave const rough =
        Harmonic(pitch, {FallingSpectrum(8, 0.8)}) + Harmonic(pitch * 1.19, {FallingSpectrum(6, 1)}) * 0.6;
    Wave const hot = Through(Noise(length, name + "hot"), {Band(2600, 0.8)});
    return Shaped((rough + hot) * (Steady(length, 0.7) + shake * 0.3),
                  {{0, 0}, {0.05, 1}, {seconds * 0.7, 0.8}, {seconds, 0}});
}

Wave TyreBursts() {
    int const length = Length(0.8);
    // A quarter-size blast is over after 0.4 seconds, but the air goes on: it lasts 0.8 and sinks
    // from 3000 to 700 hertz as the tyre empties.
    Wave const air = Sweep(Noise(length, "air") * Fade(length, 0.2), Band, {{0, 3000}, {0.8, 700}});
    return Mix({Blast("tyre", 0.25, 6000), {0.05, air * 2}});
}

// Front wheels, back wheels, over the gaps between its plates.
Wave Bridge() {
    std::vector<Layer> knocks;
    // Two pairs of knocks, 0.11 apart within a pair and 0.9 from pair to pair. The loop is 1.8
    // long, so the step over the seam, from 1.0 to 1.9, is 0.9 too and the beat stays even.
    for (double const at : {0.1, 0.21, 1.0, 1.11})
        knocks.push_back({at, Skin(170, 70, 0.02, 0.03, 0.15) * 9});
    return Ground("bridge", 1.8, {Band(240, 1.2), Low(900)}, {0, knocks});
}

Wave Gravel() {
    Random luck = Dice("gravel");
    std::vector<Layer> stones;
    // Stones start before 1.9 and last 0.06, so the last one is over before the loop's end at 2.0.
    // Fourteen stones share four names, which gives four different clangs.
    for (int i = 0; i < 14; ++i)
        stones.push_back({1.9 * luck.Unit(), Clang(1400, 0.06, "stone" + std::to_string(i % 4), 0.01) * 2.5});
    return Ground("gravel", 2.0, {Band(420, 0.6)}, {0.9, stones});
}

Wave WornTyre() {
    std::vector<Layer> flaps;
    // Eight flaps an eighth of a second apart fill the one-second loop evenly. The last starts at
    // 0.875 and is over by 0.965, ahead of the seam.
    for (int i = 0; i < 8; ++i)
        flaps.push_back({i / 8.0, Hiss("flap" + std::to_string(i % 3), 0.09, 0.02, {Band(420, 1)}) * 16});
    return Ground("rag", 1.0, {Low(300)}, {0, flaps});
}

// Bubbles: short tones that climb.
Wave Sinking() {
    Random luck = Dice("bubbles");
    std::vector<Layer> bubbles;
    for (int i = 0; i < 26; ++i) {
        // Pitch is drawn before time, in separate statements, so the order of draws is fixed.
        // Another draw in between would change the bubbles that follow.
        double const hertz = luck.Between(220, 700);
        Wave const rise = Tone(Line(Length(0.09), {{0, hertz}, {0.09, hertz * 1.9}}));
        bubbles.push_back({1.9 * luck.Unit(), Shaped(rise, {{0, 0}, {0.01, 1}, {0.09, 0}})});
    }
    return Seamless(Mix(bubbles), Length(2.0));
}

Wave Splash() {
    Wave const sheet = Shaped(Noise(Length(1.3), "sheet"), {{0, 0}, {0.02, 1}, {0.3, 0.6}, {1.3, 0}});
    return Mix(
        {Skin(140, 45, 0.05, 0.08, 0.5), Sweep(sheet, Band, {{0, 600}, {0.2, 1800}, {1.3, 700}}, 0.5) * 3});
}

// Springs, then whatever was lying in the boot.
Wave Landing(std::string const& name, double heavy) {
    int const length = Length(0.3);
    Wave const spring = Tone(Glide(length, 260, 150, 0.1)) * Fade(length, 0.05) * 0.4;
    // Crunch still makes a noise at weight 0, so its result is multiplied by heavy as well: the
    // lightest landing leaves just skin, hiss and spring.
    return Mix({Skin(130, 55, 0.03, 0.06, 0.4),
                Hiss(name, 0.08, 0.02, {Band(500, 1)}),
                {0.03, spring},
                {0.07, Crunch(name, heavy * 0.6) * heavy}});
}

Wave SpringHop() {
    Wave const boing = Tone(Glide(Length(0.35), 180, 620, 0.1));
    return Mix({Shaped(boing, {{0, 0}, {0.02, 1}, {0.35, 0}}), Hiss("hop", 0.2, 0.03, {Band(700, 1)})});
}

Wave GearLever() {
    return Mix({Hiss("gate", 0.05, 0.01, {Band(800, 1)}) * 2,
                {0.06, Skin(160, 70, 0.01, 0.025, 0.12)},
                {0.06, Clang(430, 0.1, "gear", 0.02)}});
}

}  // namespace

std::vector<Effect> CarEffects() {
    // The table holds recipes and makes no sound yet; lambdas wrap the makers that need arguments.
    // The crashes climb in weight from 0 to 1 and in level from -16 to -12.
    std::vector<Effect> effects = {
        {"crash_1.wav", -16, [] { return Crunch("crash1", 0.0); }},
        {"crash_2.wav", -16, [] { return Crunch("crash2", 0.15); }},
        {"crash_3.wav", -14, [] { return Crunch("crash3", 0.45); }},
        {"crash_4.wav", -14, [] { return Crunch("crash4", 0.6); }},
        {"crash_5.wav", -12,
         [] {
             return Mix({Crunch("crash5", 1.0), {0.7, Hubcap("own") * 0.4}});
         }},
        {"sideswp1.wav", -17, Scrape},
        {"hdturn.wav", -18,
         [] {
             return Squeal("turn", 0.9, {{0, 780}, {0.3, 930}, {0.9, 820}});
         }},
        {"hdbrake.wav", -17,
         [] {
             return Squeal("brake", 1.1, {{0, 1150}, {0.8, 820}, {1.1, 500}});
         }},
        {"carpeel.wav", -18,
         [] {
             return Squeal("peel", 1.0, {{0, 560}, {0.25, 1050}, {1.0, 1250}});
         }},
        {"turn.wav", -24,
         [] {
             return Squeal("bend", 0.5, {{0, 690}, {0.5, 760}});
         }},
        {"bootleg.wav", -18,
         [] {
             // Squeal starts and ends in silence, which would leave a hole in each round, so 2.2
             // seconds of it go into a loop of 1.1.
             return Seamless(Squeal("spin", 2.2, {{0, 840}, {0.6, 980}, {1.2, 860}, {2.2, 900}}),
                             Length(1.1));
         },
         Ending::Loops},
        {"flat.wav", -13, TyreBursts},
        {"brdgdrv.wav", -24, Bridge, Ending::Loops},
        {"offroad.wav", -24, Gravel, Ending::Loops},
        {"flatdrv.wav", -22, WornTyre, Ending::Loops},
        {"carsink.wav", -20, Sinking, Ending::Loops},
        {"wtrdrv.wav", -23, [] { return Ground("ford", 2.0, {Band(900, 0.5)}, {0.9}); }, Ending::Loops},
        {"tunnel.wav", -25,
         [] {
             return Ground("tunnel", 2.0, {Band(170, 1.5), Bell(340, 8, 3)}, {0.3});
         },
         Ending::Loops},
        {"splash.wav", -14, Splash},
        {"carhop.wav", -19, SpringHop},
        {"gearshft.wav", -23, GearLever},
    };
    constexpr char const* kLandings[] = {"tireland0", "tireland1", "carland0",  "carland1", "carland2",
                                         "carland3",  "carland4",  "carlndhd0", "carlndhd1"};
    // The first two landings get weight 0, then it climbs by sevenths to 1 at the ninth, while the
    // level goes from -20 to -14.4. The lambda copies step, because the loop is over when the
    // maker runs.
    for (int step = 0; step < static_cast<int>(std::size(kLandings)); ++step)
        effects.push_back({kLandings[step] + std::string(".wav"), -20 + 0.7 * step,
                           [=] { return Landing(kLandings[step], std::max(0, step - 1) / 7.0); }});
    return effects;
}

}  // namespace content::sound
