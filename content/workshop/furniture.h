// What the rooms of the workshop have in common.
#pragma once

#include <functional>
#include <string>

#include "content/makers.h"
#include "content/screens/buttons.h"

namespace content {

// A bitmap that is drawn again only when the code that draws the workshop has changed.
Maker WorkshopBitmap(std::string const& name, std::function<Picture()> draw);

// A wall of blocks, and a floor of boards from a row on.
Canvas Room(Ramp wall, int floorTop);
// An instrument's housing with its shadow.
void AddHousing(Canvas& canvas, Box box, double radius = 9, Ramp ramp = Ramp::Concrete, double shade = 11.2);
void AddHollow(Canvas& canvas, Box box, double radius = 3, Ramp ramp = Ramp::Asphalt, double shade = 0);
// A black window around a field that the game fills with black. To be blacked out once the picture is
// finished.
void AddReadOut(Canvas& canvas, Box field);
void BlackOut(Picture& picture, Box field);
void AddScrew(Canvas& canvas, double x, double y);
// Yellow and black, slanting.
void AddHazardStripes(Canvas& canvas, Shape const& shape);
// Under the car that the game shows so many feet to the right of its eye, above it and ahead, under a
// spotlight.
void AddTurntable(Canvas& canvas, double x, double y, double z);

// The outline through these corners.
Shape Polygon(std::vector<std::pair<double, double>> const& corners);
Shape Star(double x, double y, double radius);

}  // namespace content
