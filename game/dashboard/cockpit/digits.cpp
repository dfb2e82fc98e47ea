/*
 * Draws a number by copying three digits from a strip that holds them side by side.
 */
#include "game/dashboard/cockpit/digits.h"

#include <algorithm>

namespace tarmavox {

namespace {

constexpr int kCellWidth = 12, kDigitWidth = 10;

}  // namespace

DashDigits::DashDigits() : strip_(LoadGameBitmap("numfont.bmp")) {
    strip_.SetColorKey(StandardColors::transparent);
}

void DashDigits::Draw(CBackBuffer& target, Point at, int number, int step) const {
    number = std::clamp(number, 0, 999);
    // Leading zeros are drawn: 7 gives 0, 0 and 7, the last cut from column 84 on.
    for (int const digit : {number / 100, number / 10 % 10, number % 10}) {
        strip_.Blt(target, at, Rect::Sized(kCellWidth * digit, 0, kDigitWidth, strip_.Height()));
        at.x += step;
    }
}

}  // namespace tarmavox
