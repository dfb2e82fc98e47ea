/*
 * Paints the sky texel by texel: DayTexel or NightTexel picks a ramp and a shade for each place,
 * both from the same field of clouds. A dither value decides between the layers, so that they
 * break up into one another instead of meeting in a hard line. Stars are added by night only, and
 * last of all the lowest rows dissolve into the haze colour.
 */
#include "content/textures/sky.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace content {
namespace {

constexpr int kWidth = 640, kHeight = 200;
constexpr int kHazeRows = 22;  // the horizon fades into the colour that far houses fade into

// Noise far wider than high in four sizes: the wind has combed it.
class Clouds {
public:
    double operator()(int x, int y) const {
        return .55 * large_(x, y) + .35 * middle_(x, y) + .22 * small_(x, y) + .1 * wisps_(x, y);
    }

private:
    // Must stand before the noises: members are set up in this order, and the noises draw from it.
    // The fixed seed gives day and night the same clouds.
    Random random_{3};
    Noise large_{kWidth, kHeight, 220, 26, random_}, middle_{kWidth, kHeight, 110, 13, random_},
        small_{kWidth, kHeight, 48, 6, random_}, wisps_{kWidth, kHeight, 20, 3, random_};
};

double Part(double value) {
    return std::clamp(value, 0., 1.);
}

std::uint8_t DayTexel(Clouds const& clouds, int x, int y) {
    double const down = y / (kHeight - 1.), dither = Dither(x, y), cloud = clouds(x, y);
    // Three factors: the noise above a threshold, more cloud further down, and a fade to nothing
    // over the lowest 38 percent.
    double const cover = Part((cloud - .06) * 3.2) * Part(.35 + 1.6 * down) * Part((1 - down) / .38);
    if (cover * .9 <= dither + .55) return Entry(Ramp::Sky, 7.2 + 7.8 * std::pow(down, .85), dither);
    // Thicker below: lit from above.
    double const topLight = 14 * std::clamp(clouds(x, y - 2) - cloud, -.2, .2);
    double const shade = std::clamp(11.6 + 2 * cover + topLight, 9., 15.);
    return Entry(shade > 13.5 ? Ramp::Concrete : Ramp::Glass, shade, dither);
}

std::uint8_t NightTexel(Clouds const& clouds, int x, int y) {
    double const down = y / (kHeight - 1.), dither = Dither(x, y), cloud = clouds(x, y);
    double const cover = Part((cloud - .1) * 2.6) * Part((1 - down) / .3);
    if (cover * .95 > dither + .55) {
        // The city lights them from below.
        double const bottomLight = 9 * std::clamp(cloud - clouds(x, y + 3), -.2, .2);
        return Entry(Ramp::Dusk, std::clamp(2.2 * down + cover + bottomLight, 1., 5.), dither);
    }
    // Starts 45 percent of the way down and is full at 95; at 70 it is .5.
    double const cityGlow = Part((down - .45) / .5);
    if (cityGlow * 1.3 > dither + .55) return Entry(Ramp::Dusk, 1);
    return Entry(Ramp::Night, 2.4 * std::sin(std::numbers::pi * down), dither);
}

void AddStars(Picture& sky, Clouds const& clouds) {
    Random random(5);
    for (int count = 0; count < 150; ++count) {
        int const x = random.Whole(0, kWidth), y = random.Whole(0, kHeight * 5 / 8);
        // Drawn before the test for clouds, so that a hidden star doesn't change the ones after
        // it.
        auto const light = static_cast<std::uint8_t>(random.Whole(kBlack + 4, kWhite));
        if (clouds(x, y) < .13) sky.At(x, y) = light;
    }
}

}  // namespace

Picture PaintSky(Hour hour) {
    Clouds const clouds;
    Picture sky = BlankPicture(kWidth, kHeight);
    for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x)
            sky.At(x, y) = (hour == Hour::Day ? DayTexel : NightTexel)(clouds, x, y);
    }
    if (hour == Hour::Night) AddStars(sky, clouds);
    std::uint8_t const haze = hour == Hour::Day ? kDayHaze : kNightHaze;
    for (int y = kHeight - kHazeRows; y < kHeight; ++y) {
        // Divided by 19 although the last row counts 21, so the haze reaches full strength two
        // rows before the end.
        double const part = (y - (kHeight - kHazeRows)) / (kHazeRows - 3.);
        for (int x = 0; x < kWidth; ++x) {
            if (part > Dither(x, y) + .5) sky.At(x, y) = haze;
        }
    }
    return sky;
}

}  // namespace content
