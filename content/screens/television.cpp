/*
 * Paints the set, its glass and the five colour bars as shapes on a canvas. Television works from
 * back to front, since later layers cover earlier ones, and ends with the dark tube. The tube and
 * the bars take their size from kTube, so both change with it.
 */
#include "content/screens/television.h"

#include <algorithm>
#include <cmath>

#include "content/textures/signs.h"

namespace content {
namespace {

void AddKnob(Canvas& canvas, int x, int y) {
    Shape const knob = Disc(x, y, 21);
    canvas.Cast(knob, {3, 5, 7});
    canvas.Add(knob, {Ramp::Concrete, 11.8, 7, 4});
    canvas.Add(Disc(x, y, 12), {Ramp::Asphalt, 3, 4, 3, .3});
    canvas.Fill(Plate(x - 1.6, y - 12, x + 1.6, y - 3, 1.4), Ramp::Concrete, 15);
}

}  // namespace

Shape TubeShape() {
    return Tube(kTube.left, kTube.top, kTube.right, kTube.bottom);
}

void AddSlots(Canvas& canvas, int left, int top, int right, int count, int step, Ramp ramp, double shade) {
    // Half of each step is slot and half is gap, and the rounding is a quarter step: a step of 8
    // gives slots 4 high, rounded by 2.
    for (int slot = 0; slot < count; ++slot, top += step)
        canvas.Add(Plate(left, top, right, top + step / 2., step / 4.), {ramp, shade, 3, 2.5, 0, 0, true});
}

Canvas BarsInTheNight() {
    Canvas canvas(kTubeWidth, kTubeHeight);
    canvas.Cover(Ramp::Night, 1);
    for (int bar = 0; bar < 5; ++bar) {
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        double const left = kTubeWidth * bar / 5., right = kTubeWidth * (bar + 1) / 5.;
        for (int y = 0; y < kTubeHeight; ++y) {
            double const down = (y + .5) / kTubeHeight;
            // The box is one row high and widened to whole pixels, while the function is negative
            // only between the true edges: bar 1 runs from 87.2 to 174.4 in a box from 87 to 175.
            // The last value stays 1 for the top 13 percent and is 0 from row 213 of 324 on, where
            // only the night remains.
            canvas.Fill(Shape({static_cast<int>(left), y, static_cast<int>(right) + 1, y + 1},
                              [=](double x, double) { return std::max(left - x, x - right); }),
                        ramp, shade + .5 - 11.5 * std::pow(down, .62), std::clamp(1.25 - 1.9 * down, 0., 1.));
        }
    }
    return canvas;
}

Canvas Television(Ramp namePlate, double shade) {
    Canvas canvas(640, 480);
    canvas.Cover(Ramp::Fire, [](int x, int y) { return 8.6 - 3 * (y + .5) / 480 - (x + .5) / 640; });
    Shape const shell = Plate(7, 7, 633, 394, 44);
    canvas.Cast(shell, {3, 7, 10, .55});
    canvas.Add(shell, {Ramp::Concrete, 12.2, 15, 3.2});
    canvas.Fill(Rim(Plate(13, 13, 627, 388, 38), 0, .8), Ramp::Concrete, 9.5, .7);
    canvas.Add(Tube(15, 11, 483, 369, 6.5), {Ramp::Asphalt, 3.4, 13, 4.2});
    canvas.Add(Tube(25, 21, 473, 359), {Ramp::Asphalt, .8, 7, 3, 0, 0, true});
    canvas.Add(Plate(492, 19, 625, 370, 21), {Ramp::Asphalt, 4.5, 6, 4, .3, 0, true});
    canvas.Add(Plate(497, 24, 620, 365, 17), {Ramp::Asphalt, 3.4, 4, 2.2, .5});
    canvas.Bars(0, 399, 640, 4);
    AddKnob(canvas, 42, 449);
    AddKnob(canvas, 98, 449);
    AddSlots(canvas, 372, 428, 612, 5, 8, Ramp::Fire, 3);
    canvas.Add(Plate(159, 417, 342, 451, 10), {Ramp::Fire, 2.5, 4, 2.4, 0, 0, true});
    canvas.Add(Plate(163, 421, 338, 447, 7), {namePlate, shade, 4, 2.6, .7});
    canvas.Fill(TubeShape(), Ramp::Night, .6);
    return canvas;
}

}  // namespace content
