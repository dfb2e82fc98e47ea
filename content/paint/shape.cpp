/*
 * Makes distance fields from plain geometry. A maker hands Shape a box and a function, and the
 * constructor calls that function for the pixels of the box before it returns, so the result holds
 * finished numbers. That is why Common, Without and Rim may capture their arguments by reference.
 * These three read existing shapes back pixel by pixel instead of working out the geometry again.
 */
#include "content/paint/shape.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

// Room for soft edges and shadows.
constexpr int kMargin = 12;

Box Around(double left, double top, double right, double bottom) {
    return {static_cast<int>(std::floor(left)) - kMargin, static_cast<int>(std::floor(top)) - kMargin,
            static_cast<int>(std::ceil(right)) + kMargin, static_cast<int>(std::ceil(bottom)) + kMargin};
}

}  // namespace

double PlateDistance(double x, double y, double halfWidth, double halfHeight, double radius) {
    // Measured from the middle of the nearest corner's circle. With half sizes 10 and 5 and radius
    // 2, the point (10, 0) gives 2 and -3, so the sum below is 2 + 0 - 2 = 0, on the edge; the
    // origin gives -8 and -3, so 0 - 3 - 2 = -5.
    double const across = std::abs(x) - halfWidth + radius, down = std::abs(y) - halfHeight + radius;
    return std::hypot(std::max(across, 0.), std::max(down, 0.)) + std::min(std::max(across, down), 0.) -
           radius;
}

Shape Plate(double left, double top, double right, double bottom, double radius) {
    return {Around(left, top, right, bottom), [=](double x, double y) {
                return PlateDistance(x - (left + right) / 2, y - (top + bottom) / 2, (right - left) / 2,
                                     (bottom - top) / 2, radius);
            }};
}

Shape Disc(double centreX, double centreY, double radius) {
    return {Around(centreX - radius, centreY - radius, centreX + radius, centreY + radius),
            [=](double x, double y) { return std::hypot(x - centreX, y - centreY) - radius; }};
}

Shape Tube(double left, double top, double right, double bottom, double power) {
    double const halfWidth = (right - left) / 2, halfHeight = (bottom - top) / 2;
    return {Around(left, top, right, bottom), [=](double x, double y) {
                double const across = std::abs(x - left - halfWidth) / halfWidth,
                             down = std::abs(y - top - halfHeight) / halfHeight;
                // The length is 1 on the edge whatever the power, and power 2 gives an ellipse.
                // Scaling by the smaller half size turns it into roughly pixels, not an exact
                // distance.
                double const length = std::pow(std::pow(across, power) + std::pow(down, power), 1 / power);
                return (length - 1) * std::min(halfWidth, halfHeight);
            }};
}

Shape Capsule(double fromX, double fromY, double toX, double toY, double radius) {
    double const across = toX - fromX, down = toY - fromY, squared = across * across + down * down;
    return {Around(std::min(fromX, toX) - radius, std::min(fromY, toY) - radius,
                   std::max(fromX, toX) + radius, std::max(fromY, toY) + radius),
            [=](double x, double y) {
                // Where the nearest point of the line lies, from 0 at its start to 1 at its end;
                // the clamp makes the ends round. The two ends have to differ, because their
                // squared distance divides here.
                double const along =
                    std::clamp(((x - fromX) * across + (y - fromY) * down) / squared, 0., 1.);
                return std::hypot(x - fromX - along * across, y - fromY - along * down) - radius;
            }};
}

Shape Common(Shape const& one, Shape const& other) {
    return {one.Area(), [&](double x, double y) {
                // The constructor asks at pixel middles, so rounding 7.5 down gives back pixel 7.
                int const column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
                return std::max(one.At(column, row), other.At(column, row));
            }};
}

Shape Without(Shape const& one, Shape const& other) {
    return {one.Area(), [&](double x, double y) {
                int const column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
                // Beyond its own box the other shape answers with a large distance, which turns
                // strongly negative here and leaves the first shape as it was.
                return std::max(one.At(column, row), -other.At(column, row));
            }};
}

Shape Rim(Shape const& shape, double inset, double halfWidth) {
    return {shape.Area(), [&](double x, double y) {
                double const distance =
                    shape.At(static_cast<int>(std::floor(x)), static_cast<int>(std::floor(y)));
                // With inset 6.5 and half width .7, a pixel 6.5 inside gives -.7, the middle of
                // the line, and one on the old edge gives 5.8, well outside it.
                return std::abs(distance + inset) - halfWidth;
            }};
}

}  // namespace content
