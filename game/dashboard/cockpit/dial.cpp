/*
 * Turns a value into the end point of a needle and draws the line to it.
 */
#include "game/dashboard/cockpit/dial.h"

#include <cmath>
#include <numbers>

#include "game/display/image.h"

namespace tarmavox {

namespace {

constexpr int kNeedleWidth = 2;

}  // namespace

Point DashDial::Tip() const {
    int const degrees = layout_.startAngle - static_cast<int>(value_ * layout_.degreesPerUnit);
    // Angles run counterclockwise from the right, while y grows downwards: with a start of 225 and
    // 2 degrees per unit, 45 points to 135, up left.
    double const angle = degrees * std::numbers::pi / 180;
    return {layout_.center.x + static_cast<int>(std::cos(angle) * layout_.length),
            layout_.center.y - static_cast<int>(std::sin(angle) * layout_.length)};
}

void DashDial::Draw(CBackBuffer& target, std::uint8_t color) const {
    target.DrawLine(layout_.center, Tip(), color, kNeedleWidth);
}

}  // namespace tarmavox
