// The fonts of widgets and images.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/text.h"

namespace tarmavox {

using platform::TextAlign;
using platform::TextSize;

enum FontStyleBits : int { kBold = 1, kItalic = 2, kUnderline = 4, kStrikeOut = 8 };

// A face at one size. Copies are cheap.
class MFont {
public:
    explicit MFont(std::string face = "Arial", int height = 12, int width = 0, int style = 0);

    // Zero keeps what the font has; style bits replace the old ones as a whole.
    void SetAttributes(int height, int width = 0, int style = 0);
    // Becomes smaller until the text, with word wrap, fits into the room: translations are longer.
    void FitText(std::string_view text, TextSize room);
    // Loads the face again: after its file has been added with platform::AddFontFile.
    void Create();

    // Nothing for a font without a face.
    std::optional<TextSize> MeasureText(std::string_view text) const;
    int LineHeight() const { return font_ ? font_->LineHeight() : 0; }
    platform::Font const* Loaded() const { return font_ ? &*font_ : nullptr; }

private:
    platform::FontStyle style_;
    std::optional<platform::Font> font_;
};

// The one font of all front-end menu texts.
MFont& MenuFont();

}  // namespace tarmavox
