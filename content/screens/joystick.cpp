/*
 * Paints a joystick in slanted view, and strips of its movable parts in their states. Base draws
 * the body with its arrows in one colour. JoystickPicture returns it whole, while StickArrows
 * paints it again in the three colours and cuts the arrows out, so that the pieces fit back over
 * the picture without a seam. The handle, the buttons and the sliders come as strips whose frame
 * number encodes colour and position. The parts share only constants, so the functions can be
 * called in any order.
 */
#include "content/screens/joystick.h"

#include <array>
#include <cmath>

#include "content/screens/buttons.h"

namespace content {
namespace {

constexpr int kWidth = 176, kHeight = 196;

struct Colour {
    Ramp ramp;
    double shade;
};
// The order is that of the header's list and decides the order of pieces and frames in the strips,
// so it must not change by itself.
constexpr std::array<Colour, 3> kColours{{{Ramp::Concrete, 11}, {Ramp::Red, 8.5}, {Ramp::Grass, 11}}};

// The base is seen from its front left: one of its sides runs to the right and down, the other one away.
constexpr double kBaseX = 91, kBaseY = 122;
// Steps on the picture for one unit along each side of the base. Away is negative in y because y
// grows downwards, and its step is a little shorter, about .94.
constexpr double kRightX = .943, kRightY = .332, kAwayX = .42, kAwayY = -.84;

// The distance to a plate that lies on the base.
Shape OnBase(double x, double y, double halfRight, double halfAway, double radius) {
    constexpr double area = kRightX * kAwayY - kRightY * kAwayX;
    return Shape({0, 0, kWidth, kHeight}, [=](double px, double py) {
        double const dx = px - x, dy = py - y;
        // Turns a pixel's offset back into units along the two sides, by solving two equations
        // with Cramer's rule. The offset (.42, -.84), for instance, gives right 0 and away 1. The
        // plate can then be measured as if seen from above.
        double const right = (dx * kAwayY - dy * kAwayX) / area, away = (kRightX * dy - kRightY * dx) / area;
        return PlateDistance(right, away, halfRight, halfAway, radius);
    });
}

constexpr double kStickX = 97, kStickY = 102;

// Each arrow lies within the piece of the picture that the game colours with it.
struct Arrow {
    double footX, footY, tipX, tipY, halfWidth;
};
constexpr Arrow kArrows[] = {
    {86, 95, 69, 92, 4.5}, {104, 101, 126, 109, 7}, {96, 101, 88, 124, 7}, {105, 91, 113, 81, 4.5}};

// A triangle with its base at the foot. The half width allowed falls evenly to nothing at the tip:
// an arrow with 7 at the foot has 3.5 halfway. Past the tip it turns negative and shuts out all
// pixels. Foot and tip must differ, since their distance is a divisor.
Shape ArrowShape(Arrow const& arrow) {
    double const toX = arrow.tipX - arrow.footX, toY = arrow.tipY - arrow.footY,
                 length = std::hypot(toX, toY);
    return Shape({0, 0, kWidth, kHeight}, [=](double x, double y) {
        double const dx = x - arrow.footX, dy = y - arrow.footY, along = (dx * toX + dy * toY) / length,
                     aside = std::abs(dx * toY - dy * toX) / length;
        return std::max(-along, aside - arrow.halfWidth * (1 - along / length));
    });
}

Canvas Base(Colour colour) {
    Canvas canvas(kWidth, kHeight);
    canvas.Cover(Ramp::Asphalt, kDeviceGlass);
    // The same plate, nine pixels lower and darker, is painted first. What the upper one leaves
    // uncovered looks like the side of the base.
    canvas.Add(OnBase(kBaseX, kBaseY + 9, 66, 56, 12), {Ramp::Fire, 4, 5, 2, 0});
    canvas.Add(OnBase(kBaseX, kBaseY, 66, 56, 12), {Ramp::Fire, 7.5, 6, 3});
    canvas.Fill(OnBase(kStickX, kStickY, 32, 30, 30), Ramp::Asphalt, 2);
    for (Arrow const& arrow : kArrows) canvas.Add(ArrowShape(arrow), {colour.ramp, colour.shade, 2, 2, 0});
    return canvas;
}

// Nothing is clipped here: the box must lie within the source, and its copy within the target.
void Copy(Picture const& from, Box box, Picture& to, int left, int top) {
    for (int y = box.top; y < box.bottom; ++y)
        for (int x = box.left; x < box.right; ++x)
            to.At(left + x - box.left, top + y - box.top) = from.At(x, y);
}

}  // namespace

Picture JoystickPicture() {
    return Base(kColours[0]).Finish();
}

Picture StickArrows() {
    // The widest piece, from 103 to 127, just fills the step of 24. The pieces are 11, 26, 12 and
    // 21 high and stacked without gaps, which gives the tops 0, 11, 37 and 49 and the height of
    // 70.
    constexpr int step = 24;
    Picture strip = BlankPicture(3 * step, 70);
    for (int colour = 0; colour < 3; ++colour) {
        Picture const base = Base(kColours[static_cast<std::size_t>(colour)]).Finish();
        int const left = colour * step;
        Copy(base, {68, 88, 87, 99}, strip, left, 0);
        Copy(base, {82, 99, 103, 125}, strip, left, 11);
        Copy(base, {103, 80, 115, 92}, strip, left, 37);
        Copy(base, {103, 92, 127, 113}, strip, left, 49);
    }
    return strip;
}

Picture StickHandle() {
    constexpr int width = 136, height = 112, left = 29;
    return Strip(width, height, 9, [](Canvas& canvas, int frame) {
        // The column of a three by three grid tilts the stick sideways, the row tilts it nearer.
        // Frame 4 stands upright with its top at (68, 24); frame 8 has it at (68 + 26 - 10, 24 + 7
        // + 11) = (84, 42). The foot stays in place, 29 pixels further left than on the base.
        int const right = frame % 3 - 1, near = frame / 3 - 1;
        double const footX = kStickX - left, footY = kStickY, topX = footX + 26 * right - 10 * near,
                     topY = 24 + 7 * right + 11 * near;
        // A point on the stick: 0 is the foot, 1 the top. The thin shaft ends at .45, where the
        // thick grip takes over.
        auto const between = [=](double part) {
            return std::pair(footX + part * (topX - footX), footY + part * (topY - footY));
        };
        canvas.Add(Disc(footX, footY, 9), {Ramp::Asphalt, 3, 4, 3});
        auto const [gripX, gripY] = between(.45);
        canvas.Add(Capsule(footX, footY, gripX, gripY, 4.5), {Ramp::Asphalt, 8, 4, 3, 0});
        canvas.Add(Capsule(gripX, gripY, topX, topY, 11), {Ramp::Asphalt, 4, 9, 4.5, 0});
        auto const [buttonX, buttonY] = between(.97);
        canvas.Add(Disc(buttonX - 2, buttonY - 3, 5), {Ramp::Yellow, 11, 3, 3});
    });
}

Picture JoystickButtons() {
    constexpr int width = 26, height = 23;
    return Strip(width, height, 6, [](Canvas& canvas, int frame) {
        // Two frames for each colour, released before pressed. Frame 3 is the pressed red one,
        // with the shade 8.5 - 3.5 = 5.
        auto const [ramp, shade] = kColours[static_cast<std::size_t>(frame / 2)];
        bool const pressed = frame % 2;
        canvas.Add(Disc(13, 11.5, 11), {Ramp::Asphalt, 1.5, 3, 2, 0, 0, true});
        canvas.Add(Disc(13, 11.5, 8.5), {ramp, pressed ? shade - 3.5 : shade, 4, 3.2, .6, 0, pressed});
    });
}

Picture JoystickSliders() {
    constexpr int width = 29, height = 52;
    return Strip(width, height, 9, [](Canvas& canvas, int frame) {
        auto const [ramp, shade] = kColours[static_cast<std::size_t>(frame / 3)];
        constexpr double footX = 9, footY = 45, topX = 22, topY = 13;
        // Three places for each colour, with part going 1, .5, 0. Frame 4 is red with its knob in
        // the middle of the groove, at (15.5, 29).
        double const part = 1 - frame % 3 / 2.;  // the first one stands at its upper end
        canvas.Add(Capsule(footX, footY, topX, topY, 5), {Ramp::Asphalt, 1.5, 3, 2, 0, 0, true});
        double const x = footX + part * (topX - footX), y = footY + part * (topY - footY);
        canvas.Add(Capsule(x - 3, y - 1, x + 3, y + 1, 5), {ramp, shade, 3, 3, .4});
    });
}

}  // namespace content
