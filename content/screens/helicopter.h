// The cockpit of the channels' helicopter: tangerine tubing and cream plates, like the television.
#pragma once

#include "content/makers.h"

namespace content {

// The frame and the panels.
std::vector<Maker> HelicopterPanelMakers();
// What the game draws onto them: cells, cards, keys, passengers and digits.
std::vector<Maker> HelicopterPartMakers();

}  // namespace content
