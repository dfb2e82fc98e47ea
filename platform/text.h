// Text drawn into 8-bit pictures, without smoothing. Texts are bytes of the Western code page.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "platform/surface.h"

namespace platform {

struct FontStyle {
    std::string face = "Arial";
    int height = 12;  // positive: of the cell; negative: of the character
    int width = 0;    // 0: the face's own
    bool bold = false, italic = false, underline = false, strikeOut = false;
    bool operator==(FontStyle const&) const = default;
};

struct TextSize {
    int width = 0, height = 0;
};

enum class TextAlign { Left, Center, Right };

struct FontFace;

// A loaded face at one size. Faces that this system lacks are replaced by free ones of like width.
class Font {
public:
    explicit Font(FontStyle const& style);

    int LineHeight() const;
    // All lines of the text; lines end at line feeds and, when a width is given, at the last blank that fits.
    TextSize Measure(std::string_view text, int wrapWidth = 1'000'000) const;
    // Draws with word wrap, cut to the rectangle but for accents above it. Gives the height of all lines.
    int Draw(Surface& target, Rect const& area, std::string_view text, std::uint8_t color,
             TextAlign align = TextAlign::Left) const;

private:
    std::shared_ptr<FontFace const> face_;  // fonts of one style share it
};

// Makes the faces of a font file known to this program under their own names.
bool AddFontFile(std::filesystem::path const& file);

// Between the Western code page and UTF-8. Characters that the page lacks become '?'.
std::string ToUtf8(std::string_view text);
std::string FromUtf8(std::string_view text);

}  // namespace platform
