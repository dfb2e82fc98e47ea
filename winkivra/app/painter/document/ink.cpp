/*
 * Widens points to what a pen covers, and puts single pixels in ink. Stamps lists positions only,
 * repeating those where stamps overlap; the colour is settled in mPutPixel, which needs a point on
 * the picture, as it checks no bounds.
 */
#include "winkivra/app/painter/document/ink.h"

namespace winkivra {

void mPutPixel(platform::Surface& picture, platform::Point at, Ink const& ink) {
    // Row 0 of the pattern falls on rows 1, 9, 17 of the picture, and row 0 of the picture takes
    // pattern row 7.
    std::uint8_t const entry = ink.pattern[((at.y + 7) & 7) * 8 + (at.x & 7)];
    bool const isBackground = entry == kBackground || entry == kAlsoBackground;
    picture.Row(at.y)[at.x] = entry == kForeground ? ink.foreground : isBackground ? ink.background : entry;
}

// A round pen is a square one without its corners.
Pixels Stamps(int pen, Pixels const& points) {
    using platform::Rect;
    bool const isRound = pen > 6;
    // Pen 4 reaches from -2 to 1 both ways. Without their corners, pen 7 covers 12 pixels and pen
    // 8 covers 21.
    Rect const square = pen == 7   ? Rect::Sized(-1, -1, 4, 4)
                        : pen == 8 ? Rect::Sized(-1, -2, 5, 5)
                                   : Rect::Sized(-(pen / 2), -(pen / 2), pen, pen);
    Pixels covered;
    for (int y = square.top; y < square.bottom; ++y) {
        for (int x = square.left; x < square.right; ++x) {
            bool const isCorner =
                (x == square.left || x == square.right - 1) && (y == square.top || y == square.bottom - 1);
            if (isRound && isCorner) continue;
            for (platform::Point const point : points) covered.push_back({point.x + x, point.y + y});
        }
    }
    return covered;
}

}  // namespace winkivra
