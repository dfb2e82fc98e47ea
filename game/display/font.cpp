/*
 * Keeps the wanted style apart from the loaded font, and loads the font anew whenever the style
 * changes. A font without a face stays unloaded, which measuring and fitting check for.
 */
#include "game/display/font.h"

#include <algorithm>
#include <utility>

namespace tarmavox {

namespace {

void SetStyleBits(platform::FontStyle& style, int bits) {
    style.bold = bits & kBold;
    style.italic = bits & kItalic;
    style.underline = bits & kUnderline;
    style.strikeOut = bits & kStrikeOut;
}

}  // namespace

MFont::MFont(std::string face, int height, int width, int style) {
    style_.face = std::move(face);
    style_.height = height;
    style_.width = width;
    SetStyleBits(style_, style);
    Create();
}

void MFont::SetAttributes(int height, int width, int style) {
    if (height) style_.height = height;
    if (width) style_.width = width;
    // Zero means "keep", so this call can't take the last style bit away.
    if (style) SetStyleBits(style_, style);
    Create();
}

void MFont::FitText(std::string_view text, TextSize room) {
    constexpr int kSmallestHeight = 9, kLargestHeight = 72;
    // Begins at 72 at most, which also limits the number of tries below.
    if (style_.height > kLargestHeight) SetAttributes(kLargestHeight, std::min(style_.width, kLargestHeight));
    auto const fits = [&] {
        TextSize const size = font_->Measure(text, room.width);
        return size.width <= room.width && size.height <= room.height;
    };
    // Shrinks by one per try and stops at 9 even if the text still doesn't fit. The font is
    // checked first because measuring needs it. A width of 1 passes 0 and so stays 1.
    while (font_ && style_.height > kSmallestHeight && !fits())
        SetAttributes(style_.height - 1, style_.width > 1 ? style_.width - 1 : 0);
}

void MFont::Create() {
    font_.reset();
    if (!style_.face.empty()) font_.emplace(style_);
}

std::optional<TextSize> MFont::MeasureText(std::string_view text) const {
    if (!font_) return std::nullopt;
    return font_->Measure(text);
}

MFont& MenuFont() {
    static MFont font("haettenschweiler");
    return font;
}

}  // namespace tarmavox
