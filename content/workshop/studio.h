// Photographs a solid under one lamp at the upper left, with its shadow on the floor.
#pragma once

#include "content/screens/canvas.h"
#include "content/workshop/solid.h"

namespace content {

struct Angle {
    double turn = 35;  // degrees; more shows more of the right side
    double pitch = 22;
};

// As large as it fits into the frame, in the middle of its lower edge. What the canvas shows there is the
// floor.
void Photograph(Canvas& canvas, Solid const& solid, Box frame, Angle angle = {});

}  // namespace content
