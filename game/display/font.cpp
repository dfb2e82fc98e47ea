#include "game/display/font.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace tarmavox {

namespace {

// Widgets ask for the same few faces again and again; loading one takes far longer than drawing with it.
std::vector<std::shared_ptr<platform::Font const>>& LoadedFonts() {
    static std::vector<std::shared_ptr<platform::Font const>> fonts;
    return fonts;
}

std::shared_ptr<platform::Font const> LoadFont(platform::FontStyle const& style) {
    auto& fonts = LoadedFonts();
    auto const same = std::ranges::find_if(fonts, [&](auto const& font) { return font->Style() == style; });
    if (same != fonts.end()) return *same;
    return fonts.emplace_back(std::make_shared<platform::Font const>(style));
}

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
    if (style) SetStyleBits(style_, style);
    Create();
}

void MFont::Create() {
    font_ = style_.face.empty() ? nullptr : LoadFont(style_);
}

std::optional<TextSize> MFont::MeasureText(std::string_view text) const {
    if (!font_) return std::nullopt;
    return font_->Measure(text);
}

bool AddPrivateFont(std::filesystem::path const& file) {
    LoadedFonts().clear();  // a substitute may stand there for the new face
    return platform::AddFontFile(file);
}

MFont& MenuFont() {
    static MFont font("haettenschweiler");
    return font;
}

}  // namespace tarmavox
