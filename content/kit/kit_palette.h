// The colour table of the tile kit.
#pragma once

#include "content/paint/palette.h"

namespace content {

std::array<Rgb, 256> const& KitPalette();
// The nearest colour that stands still.
std::uint8_t NearestInKit(Rgb colour);

}  // namespace content
