// A face at one size, with every character of the code page drawn in advance.
#pragma once

#include <array>
#include <vector>

#include "platform/text.h"

namespace platform {

// A character's pixels in black and white, relative to the pen on the base line.
struct Glyph {
    int advance = 0;
    int left = 0, top = 0;  // top counts upwards
    int width = 0, height = 0;
    std::vector<std::uint8_t> dots;  // one a pixel, 0 or 1
};

struct FontFace {
    explicit FontFace(FontStyle const& style);

    FontStyle style;
    int lineHeight = 0, ascent = 0;
    int underlineAt = 1, lineThickness = 1;  // pixels below the base line
    std::array<Glyph, 256> glyphs;
};

// Faces made from now on are looked for in this file too.
bool AddFontFileToFaces(std::filesystem::path const& file);

}  // namespace platform
