#include "content/movies/episodes.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

#include "content/movies/broadcast.h"
#include "content/movies/roll.h"
#include "content/movies/shots.h"
#include "content/paint/palette.h"
#include "content/paint/random.h"
#include "content/screens/lettering.h"

namespace content {
namespace {

constexpr int kWidth = 420, kHeight = 340;
constexpr double kSeconds = 5;

struct Story {
    std::size_t station;
    char const *won, *lost, *paper;  // files
    std::string_view cheer[2], comfort[2];
    std::string_view headline[2];
    int wreck;  // model
    Direction (*photo)();
    double photoSecond;
};
constexpr Story kStories[]{
    {1, "mix_zippywin.smk", "mix_zippylose.smk", "paperzippy.smk", {"DELIVERED.", "NEARLY ALL OF IT"}, {"RETURN", "TO SENDER"},
     {"PARCEL ARRIVES", "TOWN IN SHOCK"}, 486, SpecialDelivery, 2.4},
    {2, "mix_bawin.smk", "mix_balose.smk", "paperba.smk", {"A GENTLEMAN", "TO THE LAST BUMPER"}, {"HE SAID", "AFTER YOU"},
     {"KNIGHT PAYS", "PARKING FINE"}, 485, WhiteKnight, 2.6},
    {3, "mix_grannywin.smk", "mix_grannylose.smk", "papergranny.smk", {"HOME", "BEFORE THE CAKE"}, {"LATE", "FOR TEA"},
     {"GRANDMOTHER, 78,", "WANTED FOR SPEED"}, 483, HomeBeforeDark, 2.2},
    {4, "mix_racerwinx.smk", "mix_racerlose.smk", "paperracer.smk", {"FIRST!", "BY A BONNET"}, {"SECOND!", "BY A WALL"},
     {"RACE ENDS", "CORNER REOPENS"}, 484, RedMist, 1.3},
};

// Paper in the five colours comes down for ever.
void AddConfetti(Picture& picture, double second) {
    Random random(21);
    for (int piece = 0; piece < 60; ++piece) {
        double const left = random.Between(0, kWidth), speed = random.Between(60, 120), start = random.Between(0, kHeight);
        Channel const& colour = kChannels[static_cast<std::size_t>(piece % 5)];
        int const x = static_cast<int>(left + 8 * std::sin(3 * second + piece)),
                  y = static_cast<int>(std::fmod(start + speed * second, kHeight));
        int const width = 2 + static_cast<int>(4 * std::abs(std::sin(5 * second + piece)));
        for (int row = y; row < std::min(y + 4, kHeight); ++row)
            for (int column = std::max(x, 0); column < std::min(x + width, kWidth); ++column)
                picture.At(column, row) = Entry(colour.ramp, colour.shade + 2);
    }
}

Film Won(Stage& stage, Story const& story) {
    StationBrand const& brand = Stations()[story.station];
    StageCar hero(brand.heroCar, std::string(brand.heroSkin));
    return {kFrameRate, {Roll(Scene::Kind::Drawn, kSeconds, [&](double second) {
                Picture picture = Backdrop(brand.colour, kWidth, kHeight, 0, -3);
                AddDashes(picture, 0);
                double const jump = std::abs(std::sin(4 * second));
                stage.ShootCar(picture, hero,
                               {3, -7.6 + 3.4 * jump, 37, 150 + 60 * second, 0, 6 * std::cos(4 * second)});
                AddConfetti(picture, second);
                WriteTitle(picture, 22, 18, story.cheer[0], 54);
                if (second > 1) WriteTitle(picture, 22, 64, story.cheer[1], 40);
                return picture;
            })}, {}};
}

// What is left of the car, in the rain.
Film Lost(Stage& stage, Story const& story) {
    StationBrand const& brand = Stations()[story.station];
    return {kFrameRate, {Roll(Scene::Kind::Drawn, kSeconds, [&](double second) {
                constexpr int kFlame = 288, kSmoke = 328, kHubcap = 292;
                Picture picture = Backdrop(brand.colour, kWidth, kHeight, 0, -6.5);
                AddDashes(picture, 0);
                stage.ShootModel(picture, story.wreck, {3, -7.4, 37, 225});
                for (int puff = 0; puff < 4; ++puff) {
                    double const risen = std::fmod(second * .5 + puff * .25, 1);
                    stage.ShootModel(picture, kSmoke, {4 + 5 * risen + 2 * std::sin(9. * puff), -4 + 26 * risen, 44 + 20 * risen});
                }
                stage.ShootModel(picture, kFlame, {5 + .4 * std::sin(20 * second), -5, 42});
                double const rolled = std::min(second / 2.5, 1.);
                stage.ShootModel(picture, kHubcap, {-2 - 9 * rolled, rolled < 1 ? -6.8 : -7.5, 30, 90, rolled < 1 ? 90. : 0., 700 * rolled});
                Random random(static_cast<std::uint32_t>(second * kFrameRate));
                for (int drop = 0; drop < 36; ++drop) {
                    int const x = random.Whole(8, kWidth), y = random.Whole(0, kHeight - 12);
                    for (int step = 0; step < 12; ++step) picture.At(x - step / 3, y + step) = Entry(Ramp::Glass, 9);
                }
                WriteTitle(picture, 22, 18, story.comfort[0], 54);
                if (second > 1) WriteTitle(picture, 22, 64, story.comfort[1], 54);
                return picture;
            })}, {}};
}

// The front page, with a photograph from the show.
Picture FrontPage(Stage& stage, Story const& story) {
    constexpr int kPageWidth = 300, kPageHeight = 320;
    std::uint8_t const paper = Entry(Ramp::Concrete, 13), ink = kBlack, grey = Entry(Ramp::Concrete, 8);
    Picture page = BlankPicture(kPageWidth, kPageHeight, paper);
    auto const line = [&](int left, int top, int right, int thick, std::uint8_t entry) {
        for (int y = top; y < top + thick; ++y) std::fill(&page.At(left, y), &page.At(left, y) + right - left, entry);
    };
    WriteAround(page, kPageWidth / 2., 22, "THE DAILY GRIN", Letters::Menu, 40, ink);
    line(10, 42, kPageWidth - 10, 2, ink);
    WriteAround(page, kPageWidth / 2., 64, story.headline[0], Letters::Menu, 44, ink);
    WriteAround(page, kPageWidth / 2., 98, story.headline[1], Letters::Menu, 44, ink);

    stage.SetHour(Stage::Hour::Day);
    Direction const direct = story.photo();
    Place const camera = direct(stage, story.photoSecond);
    Picture const photo = stage.Shoot(camera, 184, 136);
    for (int y = 0; y < photo.height; ++y) {
        for (int x = 0; x < photo.width; ++x) {
            Rgb const colour = Palette()[photo.At(x, y)];
            double const light = (.3 * colour.red + .59 * colour.green + .11 * colour.blue) / 255;
            page.At(12 + x, 122 + y) = Entry(Ramp::Asphalt, 15 * light, Dither(x, y));
        }
    }
    Random random(7);
    for (int top = 124; top < 306; top += 7) {
        line(204, top, 204 + random.Whole(60, 84), 3, grey);
        if (top > 262) line(12, top, 12 + random.Whole(150, 184), 3, grey);
    }
    return page;
}

Film Newspaper(Stage& stage, Story const& story) {
    Picture const page = FrontPage(stage, story);
    StationBrand const& brand = Stations()[story.station];
    return {kFrameRate, {Roll(Scene::Kind::Drawn, kSeconds, [&](double second) {
                Picture picture = Backdrop(brand.colour, kWidth, kHeight, 0, -5);
                double const arrived = std::clamp(second / 1.3, .02, 1.), left = 1 - arrived;
                double const size = arrived * arrived, turn = -.06 + 6 * std::numbers::pi * left * left;
                double const cosine = std::cos(turn) / size, sine = std::sin(turn) / size;
                for (int y = 0; y < kHeight; ++y) {
                    for (int x = 0; x < kWidth; ++x) {
                        double const across = x - kWidth / 2., down = y - kHeight / 2.;
                        int const column = static_cast<int>(std::floor(across * cosine + down * sine + page.width / 2.));
                        int const row = static_cast<int>(std::floor(down * cosine - across * sine + page.height / 2.));
                        if (column >= 0 && row >= 0 && column < page.width && row < page.height)
                            picture.At(x, y) = page.At(column, row);
                    }
                }
                return picture;
            })}, {}};
}

// Everybody comes home at last, and the set is switched off.
Film Finale(Stage& stage) {
    stage.SetHour(Stage::Hour::Night);
    std::vector<std::unique_ptr<StageCar>> heroes;
    for (StationBrand const& brand : Stations())
        heroes.push_back(std::make_unique<StageCar>(brand.heroCar, std::string(brand.heroSkin)));
    Film film{kFrameRate, {}, {}};
    film.scenes.push_back(Roll(Scene::Kind::Filmed, 7, [&](double second) {
        for (int car = 0; car < 5; ++car) {
            double const way = 55 * std::min(second, 5.2), hop = second > 5.2 ? std::abs(std::sin(5 * second + car)) : 0;
            stage.Add(*heroes[static_cast<std::size_t>(car)], {-28. + 14 * car, 2 * hop, 300 - way + 8 * (car % 2), 180});
        }
        for (int rocket = 0; rocket < 9; ++rocket)
            stage.AddBlast({-160. + 67 * (rocket * 3 % 6), 120. + 30 * (rocket % 3), 260}, 90, (second - .6 * rocket - .4) / 1.2);
        return stage.Shoot({0, 16, -44, 0, 5}, kWidth, kHeight);
    }));
    Picture const last = film.scenes.back().pictures.back();
    film.scenes.push_back(Roll(Scene::Kind::Drawn, 1.5, [&](double second) {
        Picture picture = BlankPicture(kWidth, kHeight, kBlack);
        int const half = static_cast<int>(kHeight / 2 * std::clamp(1 - second / .4, .006, 1.)),
                  reach = static_cast<int>(kWidth / 2 * std::clamp(1 - (second - .4) / .4, 0., 1.));
        for (int y = kHeight / 2 - half; y < kHeight / 2 + half; ++y)
            for (int x = kWidth / 2 - reach; x < kWidth / 2 + reach; ++x)
                picture.At(x, y) = second < .4 ? last.At(x, kHeight / 2 + (y - kHeight / 2) * (kHeight / 2 - 1) / half) : kWhite;
        return picture;
    }));
    stage.SetHour(Stage::Hour::Day);
    return film;
}

}  // namespace

std::vector<EpisodeFilm> EpisodeFilms() {
    std::vector<EpisodeFilm> films;
    for (Story const& story : kStories) {
        films.push_back({story.won, [&story](Stage& stage) { return Won(stage, story); }});
        films.push_back({story.lost, [&story](Stage& stage) { return Lost(stage, story); }});
        films.push_back({story.paper, [&story](Stage& stage) { return Newspaper(stage, story); }});
    }
    films.push_back({"mix_finale.smk", Finale});
    return films;
}

}  // namespace content
