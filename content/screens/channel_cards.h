// What the five channels show on the television of the station menu: each its hero's car and the title.
#pragma once

#include "content/paint/painting.h"

namespace content {

Picture ChannelCard(int channel);
// Behind the text of an episode.
Picture DimChannelCard(int channel);

}  // namespace content
