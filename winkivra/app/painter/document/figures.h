// The figures that are dragged out between two pixels of the drawing, as outlines one pixel thick.
#pragma once

#include "winkivra/app/painter/document/ink.h"

namespace winkivra {

using Figure = Pixels (*)(platform::Point start, platform::Point end);

Pixels mDoLine(platform::Point start, platform::Point end);
// A roof or a floor, twice as wide as high. Only the end's row counts.
Pixels DiamondFigure(platform::Point start, platform::Point end);
// Walls whose edges fall, or rise, by one pixel for two to the right.
Pixels WestWallFigure(platform::Point start, platform::Point end);
Pixels EastWallFigure(platform::Point start, platform::Point end);
Pixels mDoOval(platform::Point start, platform::Point end);
Pixels RectFigure(platform::Point start, platform::Point end);

// An outline without dents, and all inside it, as far as it lies on the drawing.
Pixels Inside(Pixels const& outline);

// With both pixels in it.
platform::Rect RectBetween(platform::Point a, platform::Point b);

}  // namespace winkivra
