/*
 * Films 16 seconds of night traffic with a plane, a cow and two blasts, and leaves the stage set
 * to day. A car's place depends on the second alone, through `PlaceOf`, so the cars end where they
 * began and the traffic can run in a loop.
 */
#include "content/movies/credits.h"

#include <cmath>
#include <memory>
#include <vector>

#include "content/movies/models.h"
#include "content/movies/roll.h"

namespace content {
namespace {

constexpr int kWidth = 640, kHeight = 480;
constexpr double kSeconds = 16;

// A car that comes out of the haze, passes once while the film runs, and leaves the picture.
struct Passer {
    std::unique_ptr<StageCar> car;
    double lane, start, heading;
};

Place PlaceOf(Passer const& passer, double second) {
    double const way = std::fmod(second / kSeconds + passer.start, 1);
    constexpr double kNear = -460, kFar = 1500;
    bool const comes = passer.heading == 180;
    // An oncoming car with `start` .618 begins at 1500 - .618 * 1960, which is about 289.
    double const z = comes ? kFar + way * (kNear - kFar) : kNear + way * (kFar - kNear);
    return {passer.lane + std::sin(12 * way), 0, z, passer.heading};
}

}  // namespace

Film CreditsFilm(Stage& stage) {
    // Must come before `Roll`, which shoots the pictures. The stage belongs to the caller, so the
    // hour is set to day afterwards.
    stage.SetHour(Hour::Night);
    constexpr int kModels[]{models::kSport, models::kVan,    models::kCompact,
                            models::kSedan, models::kPolice, models::kRace};
    std::vector<Passer> traffic;
    for (int car = 0; car < 12; ++car) {
        bool const comes = car % 2;
        // Steps of 5 through 6 models give 0, 5, 4, 3, 2, 1 and round again, two cars of each;
        // multiples of .618 spread the starts.
        traffic.push_back({std::make_unique<StageCar>(kModels[car * 5 % 6]), comes ? -9. : 9.,
                           std::fmod(car * .618, 1), comes ? 180. : 0.});
    }
    Film film = OneScene(Roll(Scene::Kind::Filmed, kSeconds, [&](double second) {
        for (Passer const& passer : traffic) stage.Add(*passer.car, PlaceOf(passer, second));
        stage.Add(models::kPlane, {900 - 1800 * second / kSeconds, 420, 900, 270}, 1.5);
        stage.Add(models::kCow, {30, 0, 20});
        stage.AddBlast({-120, 90, 520}, 150, (second - 5) / 1.5);
        stage.AddBlast({70, 40, 330}, 70, (second - 12) / 1.2);
        return stage.Shoot({0, 120, -215, 0, -9}, kWidth, kHeight);
    }));
    stage.SetHour(Hour::Day);
    return film;
}

}  // namespace content
