// The front end is one television set: a cream shell on a tangerine base, with its picture on the left and
// its keys on the right.
#pragma once

#include "content/screens/canvas.h"

namespace content {

constexpr Box kTube{31, 27, 467, 351};

// The set with a dark tube. The plate under it has one colour on the menus and another one on the channels.
Canvas Television(Ramp namePlate, double shade);

// What its tube shows when nobody plays: the five bars fade into the night.
Canvas BarsInTheNight();

Picture MenuScreen();
Picture StationScreen();
// What is seen before the first menu, and while the game works.
Picture IntroScreen();
Picture TestPattern();

}  // namespace content
