/*
 * Puts plates, dials, gauges, recesses and the radio on a canvas for the dashboards to combine.
 * Instruments are a face with strokes over it, and all strokes go through AddStroke, which takes
 * angles in degrees, anticlockwise from the right. The scales of speed start at 235 degrees and
 * sweep 278, while those of fuel and battery follow the start and the degrees per unit in their
 * DialLayout.
 */
#include "content/screens/gauges.h"

#include <cmath>
#include <numbers>

#include "content/textures/signs.h"

namespace content {
namespace {

constexpr double kDegree = std::numbers::pi / 180;

// A stroke of a scale, from the rim inwards.
void AddStroke(Canvas& canvas, tarmavox::Point centre, double degrees, double radius, double length,
               bool red) {
    // The sine is negated because y grows downwards on the canvas.
    double const x = std::cos(degrees * kDegree), y = -std::sin(degrees * kDegree);
    canvas.Fill(Capsule(centre.x + x * (radius - length), centre.y + y * (radius - length),
                        centre.x + x * radius, centre.y + y * radius, .8),
                red ? Ramp::Red : Ramp::Concrete, red ? 10 : 15);
}

void AddFace(Canvas& canvas, tarmavox::Point centre, double radius) {
    canvas.Add(Disc(centre.x, centre.y, radius + 7), {Ramp::Asphalt, 9, 4, 4, 1.2});
    canvas.Add(Disc(centre.x, centre.y, radius + 3.5), {Ramp::Asphalt, 1, 3, 1.5, 0, 0, true});
}

}  // namespace

void AddPlate(Canvas& canvas, double left, double top, double right, double bottom, double radius,
              PartPaint paint) {
    Shape const plate = Plate(left, top, right, bottom, radius);
    // The shadow comes first, so that the plate then covers the part of it that falls beneath.
    canvas.Cast(plate, {3, 5, 7});
    canvas.Add(plate, {paint.ramp, paint.shade, 7});
}

void AddDial(Canvas& canvas, tarmavox::Point centre, double radius, int warnings) {
    AddFace(canvas, centre, radius);
    constexpr int strokes = 11;
    // Eleven strokes 27.8 degrees apart span the 278 degrees from 235 to -43. Even ones are
    // longer. With 3 warnings, strokes 8, 9 and 10 are red.
    for (int stroke = 0; stroke < strokes; ++stroke)
        AddStroke(canvas, centre, 235 - 27.8 * stroke, radius - 1.5, stroke % 2 ? 3 : 5.5,
                  stroke >= strokes - warnings);
}

void AddWideSpeedometer(Canvas& canvas, tarmavox::DashLayout const& layout) {
    AddFace(canvas, layout.speedDial, 44);
    // Places strokes by NeedleSpeed, as WriteSpeeds does its figures. A top speed of 120 makes 110
    // and 120 red. The strokes end at radius 31 in a face of 44, which leaves a ring for the
    // figures.
    for (int speed = 0; speed <= layout.topSpeed; speed += 10)
        AddStroke(canvas, layout.speedDial, 235 - 278. * layout.NeedleSpeed(speed) / layout.topSpeed, 31, 2.5,
                  speed >= layout.topSpeed - 10);
}

void AddScaleArc(Canvas& canvas, tarmavox::DialLayout const& layout) {
    // Strokes 2 percent apart and nearly without length run together into an arc, and longer ones
    // mark 0, 50 and 100. Draws no face, so whatever it lies on must be there already.
    for (int percent = 0; percent <= 100; percent += 2)
        AddStroke(canvas, layout.center, layout.startAngle - percent * layout.degreesPerUnit,
                  layout.length + 1, percent % 50 ? .1 : 4, percent < 25);
}

void AddGauge(Canvas& canvas, tarmavox::DialLayout const& layout) {
    auto const [x, y] = layout.center;
    double const radius = layout.length + 1;
    bool const hangs = layout.degreesPerUnit < 0;
    // Cuts a disc with a plate that goes slightly past the centre, so the needle's pivot still
    // lies on the instrument.
    auto const half = [&](double size, double beyond) {
        return Common(Disc(x, y, size), hangs ? Plate(x - size, y - beyond, x + size, y + size, 1)
                                              : Plate(x - size, y - size, x + size, y + beyond, 1));
    };
    canvas.Add(half(radius + 3.5, 6), {Ramp::Asphalt, 9, 3, 3.5});
    canvas.Add(half(radius + 1, 4), {Ramp::Asphalt, 1.2, 3, 1, 0, 0, true});
    constexpr int strokes = 6;
    // Six strokes for 0 to 100 in steps of 20, with 0 and 20 in red. A start of 150 degrees and
    // 1.2 per unit would put them from 150 down to 30; a negative value runs the other way.
    for (int stroke = 0; stroke < strokes; ++stroke)
        AddStroke(canvas, layout.center, layout.startAngle - 20 * stroke * layout.degreesPerUnit, radius - 1,
                  2, stroke < 2);
}

void AddRecess(Canvas& canvas, double left, double top, double right, double bottom, double radius,
               double shade) {
    canvas.Add(Plate(left, top, right, bottom, radius), {Ramp::Asphalt, shade, 3, 2, 0, 0, true});
}

void AddRadio(Canvas& canvas, int left, int top, int width) {
    canvas.Add(Plate(left, top, left + width, top + 40, 7), {Ramp::Asphalt, 6.5, 4, 3, 1});
    canvas.Add(Plate(left + 7, top + 5, left + width - 7, top + 19, 3),
               {Ramp::Yellow, 4.2, 3, 1.5, 0, 0, true});
    canvas.Fill(Plate(left + width * .6, top + 6, left + width * .6 + 2, top + 18, 0), Ramp::Red, 9);
    // A width of 134 gives steps of 24 and keys 22 wide. The 5 must match the size of kChannels,
    // over which the loop runs.
    double const step = (width - 14) / 5.;
    for (std::size_t key = 0; key < kChannels.size(); ++key) {
        double const x = left + 7 + step * static_cast<double>(key);
        canvas.Add(Plate(x + 1, top + 23, x + step - 1, top + 35, 3),
                   {kChannels[key].ramp, kChannels[key].shade, 3, 3});
    }
}

}  // namespace content
