/*
 * Makes the film of a front page that spins up out of the distance. The page is painted once, with
 * a photograph shot on the stage, and the frames then lay it on copies of one backdrop, turned and
 * scaled by the time alone. Pictures are rolled at once, but the sound is only a function kept in
 * the film. It refers to the story, which must therefore live until the sound has been made.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/movies/broadcast.h"
#include "content/movies/roll.h"
#include "content/movies/soundtrack.h"
#include "content/movies/stories.h"
#include "content/paint/palette.h"
#include "content/paint/random.h"
#include "content/screens/lettering.h"

namespace content {
namespace {

// The press works like everything in this city: like a gun.
sound::Wave HotOffThePress(Story const& story) {
    Soundtrack track;
    track.Effect(0, "machgun.wav", -20);
    track.Effect(1.3, "crash_1.wav", -18);
    track.Line(1.8, Stations()[story.station].host, Spoken(story.headline));
    return track.Finish(kEpisodeSeconds);
}

// The front page, with a photograph from the show.
Picture FrontPage(Stage& stage, Story const& story) {
    constexpr int kPageWidth = 300, kPageHeight = 320;
    std::uint8_t const paper = Entry(Ramp::Concrete, 13), ink = kBlack, grey = Entry(Ramp::Concrete, 8);
    Picture page = BlankPicture(kPageWidth, kPageHeight, paper);
    // `right` and the row `top + thick` are left out, so a line from 10 to 290 fills columns 10 to
    // 289.
    auto const line = [&](int left, int top, int right, int thick, std::uint8_t entry) {
        for (int y = top; y < top + thick; ++y)
            std::fill(&page.At(left, y), &page.At(left, y) + right - left, entry);
    };
    WriteAround(page, kPageWidth / 2., 22, "THE DAILY GRIN", Letters::Menu, 40, ink);
    line(10, 42, kPageWidth - 10, 2, ink);
    WriteAround(page, kPageWidth / 2., 64, story.headline[0], Letters::Menu, 44, ink);
    WriteAround(page, kPageWidth / 2., 98, story.headline[1], Letters::Menu, 44, ink);

    stage.SetHour(Hour::Day);
    Direction const direct = story.photo();
    Place const camera = direct(stage, story.photoSecond);
    Picture const photo = stage.Shoot(camera, 184, 136);
    for (int y = 0; y < photo.height; ++y) {
        for (int x = 0; x < photo.width; ++x) {
            Rgb const colour = Palette()[photo.At(x, y)];
            // The weights add up to 1, so white gives 255 / 255 = 1 and the brightest shade, 15.
            double const light = (.3 * colour.red + .59 * colour.green + .11 * colour.blue) / 255;
            page.At(12 + x, 122 + y) = Entry(Ramp::Asphalt, 15 * light, Dither(x, y));
        }
    }
    // The seed is fixed, so the same story gets the same column of text. The photograph ends at
    // column 195 and row 257: lines right of it start at 204, and those under it begin once `top`
    // is past 262, at 264.
    Random random(7);
    for (int top = 124; top < 306; top += 7) {
        line(204, top, 204 + random.Whole(60, 84), 3, grey);
        if (top > 262) line(12, top, 12 + random.Whole(150, 184), 3, grey);
    }
    return page;
}

// The page about the middle of a picture, turned (in radians) and scaled.
void PutPage(Picture& picture, Picture const& page, double turn, double size) {
    // Goes backwards, from a point of the picture to the point of the page that belongs there, so
    // a large page has no holes. That is why it divides by the size, which must not be zero.
    double const cosine = std::cos(turn) / size, sine = std::sin(turn) / size;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            double const across = x - picture.width / 2., down = y - picture.height / 2.;
            auto const column = static_cast<int>(std::floor(across * cosine + down * sine + page.width / 2.)),
                       row = static_cast<int>(std::floor(down * cosine - across * sine + page.height / 2.));
            if (column >= 0 && row >= 0 && column < page.width && row < page.height)
                picture.At(x, y) = page.At(column, row);
        }
    }
}

}  // namespace

Film NewspaperFilm(Stage& stage, Story const& story) {
    Picture const page = FrontPage(stage, story);
    Picture const backdrop = Backdrop(Stations()[story.station].colour, kEpisodeWidth, kEpisodeHeight, 0, -5);
    auto const moment = [&](double second) {
        Picture picture = backdrop;
        // The lower bound keeps the size above zero in the first frame: .02 squared is .0004. At
        // .65 seconds the page has a quarter of its size and one and a half half-turns to go; from
        // 1.3 seconds on, when the crash is heard, it rests at full size, tilted by .06.
        double const arrived = std::clamp(second / 1.3, .02, 1.), left = 1 - arrived;
        PutPage(picture, page, 6 * std::numbers::pi * left * left - .06, arrived * arrived);
        return picture;
    };
    return OneScene(Roll(Scene::Kind::Drawn, kEpisodeSeconds, moment),
                    [&story] { return HotOffThePress(story); });
}

}  // namespace content
