/*
 * Draws the chart once, in the constructor, so its labels keep the colour values of that moment.
 */
#include "game/display/palette_buffer.h"

#include <cstdio>

#include "game/base/language.h"
#include "game/display/screen_buffer.h"

namespace tarmavox {

namespace {

constexpr int kRows = 44, kColumnWidth = 100, kRowHeight = 10, kLabelWidth = 79;

}  // namespace

PaletteBuffer::PaletteBuffer() : CBackBuffer(600, 440) {
    MFont const font(std::string(GetLanguageFontFace()), 8);
    FillRect(Bounds(), StandardColors::white);
    for (int i = 0; i < 256; ++i) {
        // Entries run down a column before the next begins: entry 100 has x = 100 / 44 * 100 = 200
        // and y = 100 % 44 * 10 = 120. 256 entries need six columns, hence 600 by 440.
        int const x = i / kRows * kColumnWidth, y = i % kRows * kRowHeight;
        FillRect(Rect::Sized(x, y, kRowHeight, kRowHeight), static_cast<std::uint8_t>(i));
        Color const color = ScreenColors()[i];
        char label[32];
        std::snprintf(label, sizeof label, "%3d: %3d %3d %3d", i, color.red, color.green, color.blue);
        DrawText(label, Rect::Sized(x + kRowHeight + 1, y, kLabelWidth, kRowHeight), font, kBlack);
    }
}

}  // namespace tarmavox
