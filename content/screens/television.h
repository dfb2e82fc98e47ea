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
// The keys of the stations' television: numbers as they are and lit, and one knob for all channels.
Picture ChannelNumbers();
Picture ChannelKnob();
enum class ListKey { Up, Select, Down };
Picture ListKeyStrip(ListKey key);
// Tells that a list goes on.
Picture ListArrow(ListKey key);
Picture ListEdge();
// What is seen before the first menu, and while the game works.
Picture IntroScreen();
Picture TestPattern();

}  // namespace content
