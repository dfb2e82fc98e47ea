#include "winkivra/app/painter/document/ink.h"

namespace winkivra {

std::uint8_t Ink::At(platform::Point pixel) const {
    std::uint8_t const entry = pattern[((pixel.y + 7) & 7) * 8 + (pixel.x & 7)];
    if (entry == kForeground) return foreground;
    return entry == kBackground || entry == kAlsoBackground ? background : entry;
}

// A round pen is a square one without its corners.
Pixels Stamps(int pen, Pixels const& points) {
    using platform::Rect;
    bool const isRound = pen > 6;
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
