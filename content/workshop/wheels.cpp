/*
 * Builds wheels around the z axis, with the origin in the middle and the face at -half. Wheel
 * takes its measures from the tire table, turns the body, then adds the tread, rim, spokes and
 * hub. SetOfWheels builds that wheel once and places it three times.
 */
#include "content/workshop/goods.h"

namespace content {
namespace {

constexpr double kRadius = 10;

struct Tire {
    double halfWidth, rim;
    Material metal;
    int spokes;
};
// The tread's number picks the row, so the rows must stand in the order of Tread, and a new tread
// needs one here.
constexpr Tire kTires[]{{2.8, 5.6, kIvory, 0},
                        {4, 5, Enamel(Ramp::Yellow, 11), 6},
                        {3.2, 7.6, {Ramp::Fire, 8, .3}, 0},
                        {5, 6.4, kGold, 10},
                        {3.2, 6, Enamel(Ramp::Red), 5}};

void AddTread(Solid& wheel, Tread tread, double half) {
    Solid piece;
    auto const block = [&](double front, double back, double width, double height, double degrees) {
        Solid lug;
        lug.Block({-width, kRadius - 1.2, front}, {width, kRadius + height, back}, .2, kRubber);
        piece.Put(lug, {}, kAway, degrees);
    };
    switch (tread) {
        case Tread::Standard:
            // Forty copies stand 9 degrees apart. The outer rows are turned by 4.5, half a step,
            // so that neighbouring rows are staggered.
            for (int row = -1; row <= 1; ++row) block(1.7 * row - .65, 1.7 * row + .65, .62, .25, 4.5 * row);
            return wheel.PutAround(piece, {}, kAway, 40);
        case Tread::OffRoad:
            block(-half - .2, -.3, 1.15, 1.1, 0);
            block(.3, half + .2, 1.15, 1.1, 12);
            return wheel.PutAround(piece, {}, kAway, 15);
        case Tread::Spikes:
            for (int const row : {-1, 1}) {
                Vec const out = TurnedAbout(kUp, kAway, 6.4 * row);
                // A spike starts .3 inside the tire and ends at 9.7 + 3 = 12.7 from the axis.
                piece.Lathe((kRadius - .3) * out + 1.4 * row * kAway, out,
                            {{.95, 0}, {.95, .5}, {.7, .5}, {0, 3}}, kChrome, 12);
            }
            return wheel.PutAround(piece, {}, kAway, 14);
        case Tread::Solid:
            piece.Ball({0, 6.4, .8 - half}, .55, kAlloy);
            piece.Rod({0, 4, .9 - half}, {0, 4, 1.2 - half}, .8, Lamp(Ramp::Asphalt, 0));
            return wheel.PutAround(piece, {}, kAway, 10);
        case Tread::Slick:
            return wheel.Ring({0, 0, .1 - half}, kAway, 8, .3, Enamel(Ramp::Yellow, 12));
    }
}

}  // namespace

Solid Wheel(Tread tread) {
    auto const& [half, rim, metal, spokes] = kTires[static_cast<int>(tread)];
    double const shoulder = tread == Tread::Solid ? .5 : 1.5;
    Solid wheel, spoke, nut;
    Solid::Outline outline{{rim, .5 - half},
                           {rim + .6, -half},
                           {kRadius - shoulder, -half},
                           {kRadius - .3 * shoulder, .3 * shoulder - half},
                           {kRadius, shoulder - half}};
    // Mirrors the five points in reverse order, so that the profile runs from one rim edge over
    // the tread to the other. The size is read before the list grows: point goes from 4 down to 0.
    for (std::size_t point = outline.size(); point-- > 0;)
        outline.push_back({outline[point].first, -outline[point].second});
    wheel.Lathe({}, kAway, outline, tread == Tread::Slick ? Material{Ramp::Asphalt, 3, .7} : kRubber, 48);
    AddTread(wheel, tread, half);
    wheel.Ring({0, 0, .5 - half}, kAway, rim - .1, .45, metal);
    // Spokes lie .8 to 2 behind the face, so the disc must sink deeper than they do.
    double const depth = spokes ? 2.8 : 1;
    wheel.Lathe({0, 0, -half}, kAway, {{0, depth}, {rim - .8, depth}, {rim, .5}}, spokes ? kDarkIron : metal,
                32);
    // More spokes are thinner: 6 are 1.2 wide each, 10 are .72. The lower bound of 1 avoids a
    // division by zero.
    spoke.Block({-3.6 / std::max(spokes, 1), 0, .8 - half}, {3.6 / std::max(spokes, 1), rim, 2 - half}, .25,
                metal);
    wheel.PutAround(spoke, {}, kAway, spokes);
    if (tread == Tread::Standard) {
        wheel.Lathe({0, 0, 1 - half}, kFront, {{3.6, 0}, {3.2, .7}, {2, 1.3}, {0, 1.5}}, kChrome, 32);
        return wheel;
    }
    wheel.Rod({0, 0, .4 - half}, {}, 2.1, metal);
    nut.Rod({0, 1.25, -half}, {0, 1.25, 0}, .38, kChrome, 6);
    wheel.PutAround(nut, {}, kAway, 5);
    return wheel;
}

Solid SetOfWheels(Tread tread) {
    double const half = kTires[static_cast<int>(tread)].halfWidth;
    Solid const wheel = Wheel(tread);
    Solid set;
    set.Put(wheel, {0, kRadius + (tread == Tread::Spikes ? 2 : .4), 0});
    // Two wheels lie one on the other: with a half width of 4 their centres are 4 and 12 high.
    for (double const y : {half, 3 * half}) set.Put(wheel, {-15 + y / 6, y, 12}, kRight, 90);
    return set;
}

}  // namespace content
