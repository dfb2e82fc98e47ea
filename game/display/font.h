// The fonts of widgets and images.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/text.h"

namespace tarmavox {

using platform::TextAlign;
using platform::TextSize;

enum FontStyleBits : int { kBold = 1, kItalic = 2, kUnderline = 4, kStrikeOut = 8 };

// A face at one size. Copies are cheap: equal fonts share what was loaded.
class MFont {
public:
    explicit MFont(std::string face = "Arial", int height = 12, int width = 0, int style = 0);

    // Zero keeps what the font has; style bits replace the old ones as a whole.
    void SetAttributes(int height, int width = 0, int style = 0);
    // Loads the face again: after its file has been added.
    void Create();

    // Nothing for a font without a face.
    std::optional<TextSize> MeasureText(std::string_view text = "X") const;
    platform::Font const* Loaded() const { return font_.get(); }

private:
    platform::FontStyle style_;
    std::shared_ptr<platform::Font const> font_;
};

// Makes the faces of a font file known to this program. Fonts made before need Create.
bool AddPrivateFont(std::filesystem::path const& file);

// The one font of all front-end menu texts.
MFont& MenuFont();

}  // namespace tarmavox
