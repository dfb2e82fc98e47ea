// The television of the stations' menu, with its keys.
#pragma once

#include "content/paint/painting.h"

namespace content {

Picture StationScreen();
// The channels' numbers, as they are and lit, and one knob for all channels.
Picture ChannelNumbers();
Picture ChannelKnob();

// The keys that lead through the episodes, and the arrows that tell that their list goes on.
enum class ListKey { Up, Select, Down };
Picture ListKeyStrip(ListKey key);
Picture ListArrow(ListKey key);
Picture ListEdge();

}  // namespace content
