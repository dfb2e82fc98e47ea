// What the desktop shows of the game.
#pragma once

#include "content/paint/painting.h"

namespace content {

// The Face on a television.
Picture WindowIcon();
// Its tip is the upper left corner.
Picture MousePointer();

}  // namespace content
