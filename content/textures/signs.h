// The two signs that hold the game together: the five bars and the Face.
#pragma once

#include <array>

#include "content/paint/painting.h"

namespace content {

// The five channels' ramps, each with the shade that looks equally strong.
struct Channel {
    Ramp ramp;
    double shade;
};
constexpr std::array<Channel, 5> kChannels{
    {{Ramp::Yellow, 11}, {Ramp::Teal, 9}, {Ramp::Grass, 9}, {Ramp::Dusk, 8}, {Ramp::Red, 8.5}}};

// The distance to the ink of the Face in a circle of radius 1: a dial with two eyes and a tuning scale for a
// grin. Screens can draw smooth edges from it and textures hard ones. Small faces need fewer teeth. `look`
// turns the eyes to the left or the right.
double FaceInk(double x, double y, int teeth = 7, double look = 0);

void PaintFace(Painting& painting, double centreX, double centreY, double radius);
// Five bars with the Face before them, in scan lines.
void PaintTestCard(Painting& painting, Box box);

}  // namespace content
