/*
 * Shoots the closing film: five station cars drive up side by side under fireworks, then the
 * picture collapses like a television being switched off. FinaleFilm must roll the parade first,
 * since the switch-off is drawn from its last picture. The sound takes its length and cues from
 * the same constants as the pictures, which keeps both in step.
 */
#include <algorithm>
#include <cmath>
#include <memory>

#include "content/movies/broadcast.h"
#include "content/movies/roll.h"
#include "content/movies/soundtrack.h"
#include "content/movies/stories.h"
#include "content/sound/drums.h"

namespace content {
namespace {

constexpr double kParadeSeconds = 7, kEndSeconds = 1.5;
constexpr int kRockets = 9;
// Times both the bang and the blast. The last rocket goes off at .4 + .6 * 8 = 5.2, just when the
// cars arrive.
constexpr double RocketSecond(int rocket) {
    return .4 + .6 * rocket;
}

sound::Wave GoodNight() {
    Soundtrack track;
    track.Music(0, kParadeSeconds, Refrain(Stations()[0].score), 3.4);
    for (int rocket = 0; rocket < kRockets; ++rocket) track.Effect(RocketSecond(rocket), "rckexpl.wav", -22);
    track.Line(3.4, "clive", "That was everything! Good night!");
    track.Line(5.7, "bev", "Nearly everything.");
    track.Effect(kParadeSeconds, sound::Skin(90, 40, .1, .1, .5), -20);
    return track.Finish(kParadeSeconds + kEndSeconds);
}

// All heroes come home at last, side by side.
Scene Parade(Stage& stage) {
    std::vector<std::unique_ptr<StageCar>> heroes;
    for (StationBrand const& brand : Stations())
        heroes.push_back(std::make_unique<StageCar>(brand.heroCar, std::string(brand.heroSkin)));
    return Roll(Scene::Kind::Filmed, kParadeSeconds, [&](double second) {
        constexpr double kArrival = 5.2;
        for (int car = 0; car < 5; ++car) {
            // The cars stop after 55 * 5.2 = 286 units, at depth 14, or 22 for odd ones. Adding
            // the car's number keeps them from hopping in step.
            double const way = 55 * std::min(second, kArrival),
                         hop = second > kArrival ? std::abs(std::sin(5 * second + car)) : 0;
            stage.Add(*heroes[static_cast<std::size_t>(car)],
                      {-28. + 14 * car, 2 * hop, 300 - way + 8 * (car % 2), 180});
        }
        for (int rocket = 0; rocket < kRockets; ++rocket) {
            stage.AddBlast({-160. + 67 * (rocket * 3 % 6), 120. + 30 * (rocket % 3), 260}, 90,
                           (second - RocketSecond(rocket)) / 1.2);
        }
        return stage.Shoot({0, 16, -44, 0, 5}, kEpisodeWidth, kEpisodeHeight);
    });
}

// The picture shrinks to a line, and the line to nothing: to the black around the film, which no ramp has.
Scene SwitchOff(Picture const& last) {
    return Roll(Scene::Kind::Drawn, kEndSeconds, [&](double second) {
        constexpr double kShrinking = .4;
        int const middleX = last.width / 2, middleY = last.height / 2;
        bool const isLine = second >= kShrinking;
        auto const left = [](double part) { return std::clamp(1 - part, 0., 1.); };
        // Until .4 the height shrinks at full width, then a line of two rows shortens until .8.
        int const half = isLine ? 1 : static_cast<int>(middleY * left(second / kShrinking)),
                  reach = static_cast<int>(middleX * left((second - kShrinking) / kShrinking));
        Picture picture = BlankPicture(last.width, last.height, kHole);
        // Once half is 0 this loop doesn't run, so the division below never meets a zero. With
        // middleY 100 and half 50, y from -50 to 49 reads rows 1 to 197.
        for (int y = -half; y < half; ++y)
            for (int x = -reach; x < reach; ++x)
                picture.At(middleX + x, middleY + y) =
                    isLine ? kWhite : last.At(middleX + x, middleY + y * (middleY - 1) / half);
        return picture;
    });
}

}  // namespace

Film FinaleFilm(Stage& stage) {
    stage.SetHour(Hour::Night);
    // The hour must be set before the parade is shot, and is put back to day afterwards.
    Film film = OneScene(Parade(stage), GoodNight);
    stage.SetHour(Hour::Day);
    film.scenes.push_back(SwitchOff(film.scenes[0].pictures.back()));
    return film;
}

}  // namespace content
