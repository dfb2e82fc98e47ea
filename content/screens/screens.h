// The bitmaps of the player's screens.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content {

std::vector<Maker> ScreenMakers();

}  // namespace content
