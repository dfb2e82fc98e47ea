/*
 * Paints small pictures out of palette entries and holes, in two ways. The cow and the people are
 * built of overlapping shapes on a painting that starts as a hole, so a later shape hides an
 * earlier one and the calls run from back to front. Fire, smoke and water are computed texel by
 * texel: noise and the distance from the middle give a number such as heat, and thresholds on it
 * choose between a colour and a hole.
 */
#include "content/textures/cutouts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/paint/random.h"

namespace content {
namespace {

// A painting that is a hole until something covers it. Nearly all of it is balls, each lighter at its upper
// left.
class Cutout : public Painting {
public:
    Cutout(int width, int height) : Painting(width, height, Ramp::Asphalt, 0) {
        ForEach(Whole(), [](int, int, Texel& texel) { texel.solid = false; });
    }

    // The light falls from the direction (-.6, -.8), which has length 1: with light 2 and shade 13
    // the upper left edge gets 15 and the lower right edge 11.
    void Ball(double x, double y, double radiusX, double radiusY, Ramp ramp, double shade, double light = 2) {
        Cover(x, y, radiusX, radiusY, [&](double across, double down, Texel& texel) {
            texel = {ramp, shade - light * (.6 * across + .8 * down)};
        });
    }
    // Changes what a ball would cover; its edge is at a distance of 1.
    template <class Function>
    void Cover(double x, double y, double radiusX, double radiusY, Function change) {
        ForEach(Whole(), [&](int column, int row, Texel& texel) {
            double const across = (column + .5 - x) / radiusX, down = (row + .5 - y) / radiusY;
            if (across * across + down * down < 1) change(across, down, texel);
        });
    }
};

// Lumps in three sizes about the middle of a picture.
class Billow {
public:
    Billow(std::uint32_t seed, int size) : size_(size), random_(seed) {}

    double Lumps(int x, int y) const { return .5 * large_(x, y) + .32 * middle_(x, y) + .16 * small_(x, y); }
    // Maps a column or a row to -1 at the start and 0 in the middle: for size 64, 32 gives 0 and
    // 63 gives .97.
    double Across(int x) const { return x * 2. / size_ - 1; }
    double Away(int x, int y) const { return std::hypot(Across(x), Across(y)); }
    std::uint8_t Smoke(int x, int y) const {
        double const lowerRight = .5 * Across(x) + Across(y);
        return Entry(Ramp::Asphalt, std::clamp(4.9 + 5 * Lumps(x, y) - 2 * lowerRight, 1., 11.),
                     Dither(x, y));
    }

private:
    // These two must stay ahead of the noises: members are initialised in the order of
    // declaration, and the noises are built from both.
    int size_;
    Random random_;
    Noise large_{size_, size_, .24 * size_, .24 * size_, random_},
        middle_{size_, size_, .11 * size_, .11 * size_, random_},
        small_{size_, size_, .05 * size_, .05 * size_, random_};
};

// Goes row by row; painters that draw random numbers in the function depend on that order.
template <class Function>
Picture PaintTexels(int size, Function texel) {
    Picture picture = BlankPicture(size, size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) picture.At(x, y) = texel(x, y);
    }
    return picture;
}

}  // namespace

Picture PaintCow() {
    Cutout cow(64, 64);
    constexpr int x0 = 4, y0 = 28;  // it stands on the lower edge
    // The legs come first, so that the body hides their tops; the hooves end at 28 + 36 = 64, the
    // lower edge.
    for (int x : {13, 18, 36, 41}) {
        cow.Fill({x0 + x, y0 + 23, x0 + x + 3, y0 + 33}, Ramp::Concrete, 11);
        cow.Fill({x0 + x, y0 + 33, x0 + x + 3, y0 + 36}, Ramp::Asphalt, 2);
    }
    cow.Fill({x0 + 47, y0 + 14, x0 + 48, y0 + 24}, Ramp::Concrete, 10);
    cow.Ball(x0 + 47, y0 + 25, 1.8, 2.5, Ramp::Asphalt, 2);
    cow.Ball(x0 + 28, y0 + 18, 19, 9.5, Ramp::Concrete, 12.2);
    struct {
        double x, y, radiusX, radiusY;
    } const patches[]{{20, 15, 6, 5}, {33, 21, 7, 4}, {41, 13, 4, 4}, {27, 12, 3, 2}};
    // Skipping the holes clips the patches at the cow's outline; the third one would otherwise
    // rise above its back.
    for (auto const& patch : patches) {
        cow.Cover(x0 + patch.x, y0 + patch.y, patch.radiusX, patch.radiusY, [](double, double, Texel& texel) {
            if (texel.solid) texel = {Ramp::Asphalt, texel.shade - 9.2};  // patches keep the body's light
        });
    }
    cow.Ball(x0 + 30, y0 + 27, 4, 2.5, Ramp::Brick, 13);
    cow.Ball(x0 + 9, y0 + 13, 6.5, 6, Ramp::Concrete, 13);
    cow.Ball(x0 + 6.5, y0 + 16, 4.6, 3.6, Ramp::Brick, 13);
    cow.Dot(x0 + 4, y0 + 16, Ramp::Brick, 5);
    cow.Dot(x0 + 8, y0 + 16, Ramp::Brick, 5);
    cow.Ball(x0 + 12, y0 + 12, 3, 4, Ramp::Asphalt, 2);
    for (int ear : {2, 13}) cow.Ball(x0 + ear, y0 + 9, 2.6, 1.5, Ramp::Asphalt, 3);
    cow.Dot(x0 + 7, y0 + 11, Ramp::Asphalt, 0);
    cow.Dot(x0 + 11, y0 + 11, Ramp::Concrete, 15);
    return cow.Finish();
}

Picture PaintPerson(std::uint32_t seed) {
    Random random(seed);
    Cutout person(32, 32);
    constexpr int x0 = 9, y0 = 3;
    Ramp const shirt = random.Pick({Ramp::Red, Ramp::Blue, Ramp::Yellow, Ramp::Teal, Ramp::Dusk, Ramp::Fire});
    Ramp const trousers = random.Pick({Ramp::Blue, Ramp::Asphalt, Ramp::Earth});
    int const stride = random.Whole(0, 2), arms = random.Chance(.5) ? 3 : 10;
    for (int x : {5 - stride, 8 + stride}) person.Fill({x0 + x, y0 + 18, x0 + x + 2, y0 + 29}, trousers, 5);
    // The shirt darkens from 10 at the left to 6.4 at the right, and the arms' 9 and 6.5 carry
    // that on.
    person.Fill({x0 + 4, y0 + 9, x0 + 11, y0 + 19}, shirt, [](int x, int) { return 10 - .6 * (x - x0 - 4); });
    person.Fill({x0 + 2, y0 + arms, x0 + 4, y0 + arms + 8}, shirt, 9);
    person.Fill({x0 + 11, y0 + arms, x0 + 13, y0 + arms + 8}, shirt, 6.5);
    person.Ball(x0 + 7.5, y0 + 5.5, 2.8, 3.4, Ramp::Skin, random.Pick({9, 6, 4}), 1.5);
    person.Ball(x0 + 7.5, y0 + 3.2, 3, 2, random.Pick({Ramp::Earth, Ramp::Asphalt, Ramp::Yellow}), 3.5);
    return person.Finish();
}

Picture PaintFlame() {
    constexpr int size = 64;
    Billow const billow(4, size);
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        // The foot stays in place because the sway is multiplied by the height, which is 0 on the
        // lowest row.
        double const up = 1 - y / (size - 1.),
                     across = std::abs(billow.Across(x) + .25 * std::sin(7 * up) * up);
        // Widest about a third of the way up; the .05 keeps the divisor below from reaching zero
        // at the tip.
        double const width = .72 * std::sqrt(up + .03) * (1 - up) * 2.1 + .05;
        double const heat = 1 - across / width + .5 * billow.Lumps(x, y);
        if (heat < .12) return kHole;
        return heat > .95 && up < .5 ? Entry(Ramp::Yellow, 15)
                                     : Entry(Ramp::Fire, std::clamp(5 + 12 * heat, 4., 15.), Dither(x, y));
    });
}

Picture PaintFlameFilm() {
    constexpr int size = 256, width = size / kFlameColumns, height = size / kFlameRows;
    constexpr int pictures = kFlameColumns * kFlameRows;
    Random random(4);
    Noise const tongues(width, height, 11, 42, random), licks(width, height, 6, 18, random);
    return PaintTexels(size, [&](int column, int row) -> std::uint8_t {
        int const picture = column / width + row / height * kFlameColumns;
        int const x = column % width, y = row % height;
        // Each of the 8 pictures looks 128 / 8 = 16 rows further into the noise, so the flame
        // rises. After the last one the shift is 128, a full turn, for the sine in the sway as
        // well.
        int const risen = y + picture * height / pictures;  // the noise tiles, so the film does
        double const up = 1 - y / (height - 1.);
        double const sway = .2 * up * std::sin(2 * std::numbers::pi * risen / height);
        double const across = (x + .5) * 2 / width - 1 + sway;
        double const reach = .9 * std::min(1., .6 + 3 * up) * (1 - .55 * up);
        double const heat = 1.15 - std::pow(across / reach, 2) - 1.05 * up +
                            (.15 + .55 * up) * (tongues(x, risen) + .5 * licks(x, risen));
        bool const isEdge = x == 0 || x == width - 1 || y == 0 || y == height - 1;
        if (isEdge || heat < .12 + 6 * std::max(up - .88, 0.)) return kHole;
        return heat > 1 ? Entry(Ramp::Yellow, 15)
                        : Entry(Ramp::Fire, std::clamp(5 + 11 * heat, 4., 15.), Dither(x, y));
    });
}

Picture PaintSmoke(std::uint32_t seed, int size) {
    Billow const billow(seed, size);
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        double const away = billow.Away(x, y);
        // The last term bites from a distance of .75 outwards and costs 1 at a distance of 1,
        // which holds lumps back from the picture's edge.
        double const body = 1 - away + .6 * billow.Lumps(x, y) - std::clamp((away - .75) * 4, 0., 2.);
        // Its edge is dithered away, so that puffs melt into each other.
        bool const thick = body > .18 && std::clamp((body - .1) * 2.2, 0., 1.) > .9 * (Dither(x, y) + .5);
        return thick ? billow.Smoke(x, y) : kHole;
    });
}

Picture PaintHaze(std::uint32_t seed, int size, double shade, double density) {
    Billow const billow(seed, size);
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        double const away = billow.Away(x, y), lumps = billow.Lumps(x, y);
        double const body = 1 - away + .6 * lumps - std::clamp((away - .75) * 4, 0., 2.);
        // With density .5 the left side is at most .5, so only texels with a dither below -.02 are
        // covered, even in the thick middle.
        if (density * std::clamp((body - .1) * 2.4, 0., 1.) <= Dither(x, y) + .52) return kHole;
        return Entry(Ramp::Asphalt, std::min(shade + 3 * lumps - 1.5 * billow.Across(y), 14.));
    });
}

// So thin that one still sees a car through the many that it throws up.
Picture PaintSpray(std::uint32_t seed, int size) {
    Billow const billow(seed, size);
    Random random(seed);
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        double const body = 1 - billow.Away(x, y) + .7 * billow.Lumps(x, y);
        // The factor runs from .4 at the top to nearly 1.8 at the bottom, which gathers the foam
        // below; the chance of water stays at .25 or less.
        double const wet = .25 * std::clamp(body * (1.1 + .7 * billow.Across(y)), 0., 1.);
        // Outside the circle no number is drawn, so swapping the two tests would change the drops
        // that follow.
        if (billow.Away(x, y) > 1 || !random.Chance(wet)) return kHole;
        return random.Chance(.3) ? kWhite : Entry(Ramp::Sky, random.Between(9, 14));
    });
}

Picture PaintJet(std::uint32_t seed, int size) {
    Billow const billow(seed, size);
    Random random(seed);
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        double const away = billow.Away(x, y);
        // Beyond a distance of 1 the square grows again, so without the second test the corners
        // would fill with drops.
        if (!random.Chance(std::clamp(2.2 * (1 - away) * (1 - away), 0., .95)) || away > 1) return kHole;
        return random.Chance(.75 - away) ? kWhite : Entry(Ramp::Sky, random.Between(9, 14));
    });
}

Picture PaintBlast(std::uint32_t seed, int size, double age) {
    Billow const billow(seed, size);
    double const reach = .35 + .65 * std::min(1., age * 2.5);  // it grows fast and then only cools
    return PaintTexels(size, [&](int x, int y) -> std::uint8_t {
        double const away = billow.Away(x, y) / reach, lumps = billow.Lumps(x, y);
        double const angle = std::atan2(billow.Across(y), billow.Across(x));
        // Whole multiples of the angle close the ring without a seam where atan2 jumps from pi to
        // -pi; the factor before them calms the middle.
        double const tongues = std::min(1., 1.6 * away) *
                               (.08 * std::sin(5 * angle + seed) + .06 * std::sin(9 * angle + 2 * seed));
        double const body = 1 - 1.12 * away + .55 * lumps + tongues - std::clamp((away - .78) * 4, 0., 2.);
        // The second test matters only late: at age 1 it asks for a body of about .5, so thin
        // parts vanish first.
        if (body <= .1 || body * 2.4 < 3 * (age - .6) + Dither(x, y)) return kHole;
        // Without lumps a body of .6 has a heat of 1.15 at age 0, past the highest threshold, and
        // -.15 at age 1, which leaves it to the smoke.
        double const heat = 1.5 * body - 1.3 * age + .35 * lumps + .25;
        if (heat > 1.05) return Entry(Ramp::Asphalt, 15);
        if (heat > .9) return Entry(Ramp::Yellow, 15);
        return heat > .12 ? Entry(Ramp::Fire, std::clamp(3 + 13.5 * heat, 3., 15.), Dither(x, y))
                          : billow.Smoke(x, y);
    });
}

}  // namespace content
