// The front end is one television set: a cream shell on a tangerine base, with its picture on the left and
// its keys on the right.
#pragma once

#include "content/screens/canvas.h"

namespace content {

constexpr Box kTube{31, 27, 467, 351};
constexpr int kTubeWidth = kTube.right - kTube.left, kTubeHeight = kTube.bottom - kTube.top;
Shape TubeShape();

// The set with a dark tube. The plate under it has one colour on the menus and another one on the channels.
Canvas Television(Ramp namePlate, double shade);
// A loudspeaker.
void AddSlots(Canvas& canvas, int left, int top, int right, int count, int step, Ramp ramp = Ramp::Asphalt,
              double shade = 1.2);

// What its tube shows when nobody plays: the five bars fade into the night.
Canvas BarsInTheNight();

}  // namespace content
