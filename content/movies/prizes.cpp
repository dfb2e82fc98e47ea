/*
 * Makes the films for a win and for a loss: a car that jumps among confetti, and a wreck that
 * burns in the rain. A backdrop is painted once, and the frames draw on copies of it: models
 * first, then what falls, then the words. Movement is worked out from the second alone, without
 * anything carried over from the frame before. The sound is made later by a function that refers
 * to the story, so the story must outlive that call.
 */
#include <algorithm>
#include <cmath>

#include "content/movies/broadcast.h"
#include "content/movies/models.h"
#include "content/movies/roll.h"
#include "content/movies/soundtrack.h"
#include "content/movies/stories.h"
#include "content/paint/random.h"
#include "content/sound/debris.h"
#include "content/sound/drums.h"

namespace content {
namespace {

// Paper in the five colours comes down for ever.
void AddConfetti(Picture& picture, double second) {
    // The same seed in each frame gives a piece the same column, speed and start again, so only
    // the time moves it. Drawing the numbers in another order would change all the pieces.
    Random random(21);
    for (int piece = 0; piece < 60; ++piece) {
        double const left = random.Between(0, picture.width), speed = random.Between(60, 120),
                     start = random.Between(0, picture.height);
        Channel const& colour = kChannels[static_cast<std::size_t>(piece % 5)];
        // A piece that leaves at the bottom comes in again at the top: in a picture 200 high, a
        // start of 150 and a speed of 100 give 250 after a second, which is row 50.
        int const x = static_cast<int>(left + 8 * std::sin(3 * second + piece)),
                  y = static_cast<int>(std::fmod(start + speed * second, picture.height));
        // Between 2 and 6 pixels wide, as if the paper turned over while it falls.
        int const width = 2 + static_cast<int>(4 * std::abs(std::sin(5 * second + piece)));
        for (int row = y; row < std::min(y + 4, picture.height); ++row)
            for (int column = std::max(x, 0); column < std::min(x + width, picture.width); ++column)
                picture.At(column, row) = Entry(colour.ramp, colour.shade + 2);
    }
}

void AddRain(Picture& picture, double second) {
    constexpr int kLength = 12;
    // Here the seed follows the time, unlike the confetti's: the drops are thrown anew instead of
    // moving on.
    Random random(static_cast<std::uint32_t>(second * kFrameRate));
    for (int drop = 0; drop < 36; ++drop) {
        // A streak leans 3 pixels to the left and reaches 11 rows down. It is drawn without
        // clipping, so the ranges leave room for it on the left and below.
        int const x = random.Whole(kLength, picture.width), y = random.Whole(0, picture.height - kLength);
        for (int step = 0; step < kLength; ++step) picture.At(x - step / 3, y + step) = Entry(Ramp::Glass, 9);
    }
}

// The second line comes after a pause.
void WriteVerdict(Picture& picture, std::string_view const (&lines)[2], int secondHeight, double second) {
    WriteTitle(picture, 22, 18, lines[0], 54);
    if (second > 1) WriteTitle(picture, 22, 64, lines[1], secondHeight);
}

sound::Wave Cheers(Story const& story) {
    StationBrand const& brand = Stations()[story.station];
    Soundtrack track;
    // The music starts to sink at one second, just before the host speaks at 1.1.
    track.Music(0, kEpisodeSeconds, Refrain(brand.score), 1);
    track.Line(1.1, brand.host, Spoken(story.cheer));
    track.Effect(kEpisodeSeconds - 1, "kaching.wav", -18);
    return track.Finish(kEpisodeSeconds);
}

sound::Wave Comfort(Story const& story) {
    Soundtrack track;
    track.Effect(0, "death.wav", -14);
    // The rain lasts the whole film and lies 20 LUFS under the crash, so that the host can be
    // heard over it.
    track.Effect(0, sound::Hiss("rain", kEpisodeSeconds, 20, {sound::Low(2500)}), -34);
    track.Effect(1, sound::Hubcap(), -20);
    track.Line(2.4, Stations()[story.station].host, Spoken(story.comfort));
    return track.Finish(kEpisodeSeconds);
}

}  // namespace

Film WonFilm(Stage& stage, Story const& story) {
    StationBrand const& brand = Stations()[story.station];
    StageCar hero(brand.heroCar, std::string(brand.heroSkin));
    Picture backdrop = Backdrop(brand.colour, kEpisodeWidth, kEpisodeHeight, 0, -3);
    AddDashes(backdrop, 0);
    // The car and the backdrop are locals taken by reference. That works because `Roll` calls this
    // for all the frames before it returns; the sound, which is made later, may only refer to the
    // story.
    auto const moment = [&](double second) {
        Picture picture = backdrop;
        // The car touches the ground whenever the sine is zero, about every .79 seconds.
        double const jump = 3.4 * std::abs(std::sin(4 * second));
        stage.ShootCar(picture, hero, {3, -7.6, 37, 150 + 60 * second, 0, 6 * std::cos(4 * second)}, jump);
        AddConfetti(picture, second);
        WriteVerdict(picture, story.cheer, 40, second);
        return picture;
    };
    return OneScene(Roll(Scene::Kind::Drawn, kEpisodeSeconds, moment), [&story] { return Cheers(story); });
}

Film LostFilm(Stage& stage, Story const& story) {
    using namespace models;
    Picture backdrop = Backdrop(Stations()[story.station].colour, kEpisodeWidth, kEpisodeHeight, 0, -6.5);
    AddDashes(backdrop, 0);
    auto const moment = [&](double second) {
        Picture picture = backdrop;
        for (int puff = 0; puff < 4; ++puff) {
            // The puffs are a quarter of a climb apart, and a climb takes two seconds. The second
            // puff starts at .25 and is back at the bottom after 1.5 seconds.
            double const risen = std::fmod(second * .5 + puff * .25, 1);
            stage.ShootModel(picture, kSmoke,
                             {4 + 5 * risen + 2 * std::sin(9. * puff), -4 + 26 * risen, 44 + 20 * risen},
                             kThickSmoke);
        }
        // A flame is made for houses: from far behind the wreck it looks like the wreck's own.
        stage.ShootModel(picture, kFlame, {13, -21, 120}, static_cast<int>(15 * second));
        // Drawn after the smoke and the flame, which stand farther away: 37 against 44 and more.
        stage.ShootModel(picture, story.wreck, {3, -7.4, 37, 225});
        // `std::min` gives exactly 1 from 2.5 seconds on, so the comparison below holds. Until
        // then the hubcap rolls upright from -2 to -11; then it lies flat and a little lower.
        double const rolled = std::min(second / 2.5, 1.);
        bool const lies = rolled == 1;
        stage.ShootModel(picture, kHubcap,
                         {-2 - 9 * rolled, lies ? -7.5 : -6.8, 30, 90, lies ? 0. : 90., 700 * rolled});
        AddRain(picture, second);
        WriteVerdict(picture, story.comfort, 54, second);
        return picture;
    };
    return OneScene(Roll(Scene::Kind::Drawn, kEpisodeSeconds, moment), [&story] { return Comfort(story); });
}

}  // namespace content
