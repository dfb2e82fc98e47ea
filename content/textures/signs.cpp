/*
 * Draws the Face from a distance function, alone or in front of the five bars, straight into a
 * Painting.
 */
#include "content/textures/signs.h"

#include <algorithm>
#include <cmath>

#include "content/paint/shape.h"

namespace content {
double FaceInk(double x, double y, int teeth, double look) {
    // Each part is a signed distance, below 0 where there is ink. min joins the parts, and max in
    // `marks` keeps the teeth's lines only where they cross the inside of the mouth.
    double const rim = std::abs(std::hypot(x, y) - .95) - .05;
    double const eyes = std::hypot(std::abs(x - .08 * look) - .36, y + .2) - .135;
    double const lips = std::abs(PlateDistance(x, y - .38, .53, .15, .1)) - .035;
    double const gap = 1. / teeth, tooth = x - gap * std::floor(x / gap) - gap / 2;
    double const marks = std::max(std::abs(tooth) - .02, PlateDistance(x, y - .38, .5, .12, 0));
    return std::min({rim, eyes, lips, marks});
}

void PaintFace(Painting& painting, double centreX, double centreY, double radius) {
    painting.ForEach(painting.Whole(), [&](int column, int row, Texel& texel) {
        double const x = (column + .5 - centreX) / radius, y = (row + .5 - centreY) / radius;
        if (std::hypot(x, y) >= 1) return;
        // Times the radius the distance is in texels, so lines end equally sharp at each size.
        // Radius 29 gives 7 teeth, a tiny one still 3.
        bool const ink = FaceInk(x, y, std::max(3, static_cast<int>(radius / 4))) * radius < .3;
        texel = {ink ? Ramp::Asphalt : Ramp::Concrete, ink ? 1. : 14., true};
    });
}

void PaintTestCard(Painting& painting, Box box) {
    double const width = box.right - box.left, height = box.bottom - box.top;
    for (int bar = 0; bar < 5; ++bar) {
        // Neighbours share a rounded edge, so no gap opens between bars: a width of 122 puts the
        // edges at 0, 24, 48, 73, 97 and 122.
        auto const edge = [&](int part) { return box.left + static_cast<int>(width * part / 5); };
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(bar)];
        painting.Fill(
            {edge(bar), box.top, edge(bar + 1), box.bottom}, ramp,
            [&, s = shade](int, int y) {
                return s + 2 - 2.5 * (y - box.top) / height - ((y - box.top) % 2 ? 0 : 1.1);
            },
            Light::Glows);
    }
    PaintFace(painting, box.left + width / 2, box.top + height / 2, height * .32);
}

}  // namespace content
