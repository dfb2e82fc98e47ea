/*
 * Turns a picture into 8-bit bitmap bytes: the colour table becomes a platform palette, and the
 * texels go in unchanged as indices into it.
 */
#include "content/paint/bitmap_file.h"

#include <algorithm>

#include "platform/surface.h"

namespace content {

tarmavox::Bytes MakeBitmap(Picture const& picture, std::array<Rgb, 256> const& colours) {
    platform::Palette palette;
    for (std::size_t entry = 0; entry < palette.size(); ++entry) {
        auto const [red, green, blue] = colours[entry];
        palette[entry] = {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green),
                          static_cast<std::uint8_t>(blue)};
    }
    platform::Surface surface(picture.width, picture.height);
    // One copy from row 0 fills the surface, which relies on its rows lying back to back.
    std::ranges::copy(picture.texels, surface.Row(0));
    return platform::EncodeBitmap(surface, palette);
}

}  // namespace content
