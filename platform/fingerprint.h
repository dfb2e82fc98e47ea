// Tells whether a picture has changed since it was last sent to the graphics card.
#pragma once

#include <cstdint>

#include "platform/palette.h"

namespace platform {

// A number that differs for different pixels or colours, for all that matters here.
std::uint64_t FingerprintOf(std::uint8_t const* texels, int width, int height, int pitch,
                            Palette const& palette, int colorKey);

}  // namespace platform
