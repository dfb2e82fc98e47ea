/*
 * Draws a text with a black rim and keeps the finished picture for later frames. Draw compares
 * text and palette entry with the last ones and calls Paint only on a change; Paint leaves a
 * border of kTextRim on each side, which AddRim then needs for the rim.
 */
#include "game/dashboard/writing/outlined_text.h"

#include "game/display/screen_buffer.h"

namespace tarmavox {

Color& HeadsUpColor() {
    static Color color{228, 32, 159};
    return color;
}

void AddRim(CBackBuffer& picture) {
    constexpr std::uint8_t kHole = StandardColors::transparent;
    std::uint8_t const black = platform::NearestFadingColor(picture.Colors(), kBlack);
    // The scan reads a copy, because black added to the picture itself would count as drawn and
    // grow a rim of its own. Blitting the copy at the end puts the letters back over the black.
    CBackBuffer const drawn = picture;
    for (int y = 0; y < drawn.Height(); ++y) {
        for (int x = 0; x < drawn.Width(); ++x) {
            if (drawn.Pixels().Row(y)[x] == kHole) continue;
            // A square without its corners.
            picture.FillRect({x - kTextRim, y - kTextRim + 1, x + kTextRim + 1, y + kTextRim}, black);
            picture.FillRect({x - kTextRim + 1, y - kTextRim, x + kTextRim, y + kTextRim + 1}, black);
        }
    }
    drawn.Blt(picture, {0, 0});
}

void OutlinedText::Paint(Color color) {
    static MFont const font("Arial", 18, 0, kBold);
    TextSize const size = font.MeasureText(text_).value_or(TextSize{});
    picture_ = CBackBuffer(size.width + 2 * kTextRim, size.height + 2 * kTextRim);
    picture_.SetColorKey(StandardColors::transparent);
    picture_.FillRect(picture_.Bounds(), StandardColors::transparent);
    picture_.DrawText(text_, picture_.Bounds().Moved(kTextRim, kTextRim), font, color);
    AddRim(picture_);
}

void OutlinedText::Draw(CBackBuffer& target, std::string_view text, Point at, Color color, TextAlign align) {
    if (text.empty()) return;
    std::uint8_t const ink = platform::NearestFadingColor(ScreenColors(), color);
    if (text != text_ || ink != ink_) {
        text_ = text;
        ink_ = ink;
        Paint(color);
    }
    // Alignment counts the letters without their rim: 100 pixels of text centred at 320 begin at
    // 270, and the picture is copied to 268.
    int const width = picture_.Width() - 2 * kTextRim;
    int const left = at.x - (align == TextAlign::Left ? 0 : align == TextAlign::Center ? width / 2 : width);
    picture_.Blt(target, {left - kTextRim, at.y - kTextRim});
}

}  // namespace tarmavox
