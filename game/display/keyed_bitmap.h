// Pictures that aren't rectangles.
#pragma once

#include <string_view>

#include "game/display/image.h"

namespace tarmavox {

// A bitmap of the bitmap folder, whose transparent colour is left out wherever it is drawn.
inline CBackBuffer LoadKeyedBitmap(std::string_view name) {
    CBackBuffer image = LoadGameBitmap(name);
    image.SetColorKey(StandardColors::transparent);
    return image;
}

}  // namespace tarmavox
