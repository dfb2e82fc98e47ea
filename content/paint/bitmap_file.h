// Pictures as the 8-bit bitmap files that screens, skins and decals are loaded from.
#pragma once

#include "content/paint/painting.h"
#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeBitmap(Picture const& picture);

}  // namespace content
