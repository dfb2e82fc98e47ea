// Pictures as the 8-bit bitmap files that screens, skins and decals are loaded from.
#pragma once

#include "content/paint/palette.h"
#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeBitmap(Picture const& picture, std::array<Rgb, 256> const& colours = Palette());

}  // namespace content
