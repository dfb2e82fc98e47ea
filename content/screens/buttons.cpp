/*
 * Draws widgets as parts from the mould, mostly as strips in which a frame number selects the
 * state. Strip gives the drawing function a fresh canvas per frame and cuts it out, so frames
 * cannot paint over each other. The order of the frames is therefore an agreement with whoever
 * shows the strip, as is the order of the two enums, which index the table of colours.
 */
#include "content/screens/buttons.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

constexpr double kCorner = 6;

// The face of a button before light and shadow. The table below has a row for each ButtonKind and
// a column for each ButtonLook, both in the order of the enums; a new kind needs its row at the
// same place.
struct Look {
    Ramp ramp;
    double shade;
};
// Disabled, normal, pressed.
constexpr Look kLooks[][3] = {
    {{Ramp::Asphalt, 4.6}, {Ramp::Asphalt, 3}, {Ramp::Asphalt, 1.8}},
    {{Ramp::Asphalt, 6}, {Ramp::Red, 7.2}, {Ramp::Red, 5.2}},
    {{Ramp::Concrete, 8}, {Ramp::Yellow, 9.6}, {Ramp::Yellow, 8.2}},
    {{Ramp::Concrete, 9}, {Ramp::Concrete, 12}, {Ramp::Concrete, 10}},
};

// A lamp that is on but disabled stays grey, yet at shade 8.6 it is lighter than one that is off,
// 7 or 5, so its state can still be read. The glossy red is kept for on and enabled.
void AddLamp(Canvas& canvas, Shape const& lamp, bool on, bool enabled) {
    canvas.Add(lamp, {on && enabled ? Ramp::Red : Ramp::Asphalt,
                      on        ? 8.6
                      : enabled ? 7.
                                : 5.,
                      4, 3.5, .8, on && enabled ? 1. : 0.});
}

}  // namespace

void AddButton(Canvas& canvas, ButtonKind kind, Box box, ButtonLook look) {
    auto const [left, top, right, bottom] = box;
    int const state = static_cast<int>(look);
    bool const normal = look == ButtonLook::Normal, sunk = look == ButtonLook::Pressed;
    double const relief = look == ButtonLook::Disabled ? 1.4 : sunk ? 2.5 : 3.3;
    auto const [ramp, shade] = kLooks[static_cast<int>(kind)][state];
    bool const isPill = kind == ButtonKind::Pill;
    // Half the height makes the ends of a pill full half circles.
    double const radius = isPill ? (bottom - top) / 2. : kCorner;
    Shape const shape = Plate(left, top, right, bottom, radius);
    // Has to come before the button, which then hides the part of the shadow beneath it. A shadow
    // does not cover pixels, so in a strip CutOut opens what falls beside the button.
    if (normal) canvas.Cast(shape, {2, 3, 4, .45});
    canvas.Add(shape,
               {ramp, shade, isPill ? 9. : 5., relief, isPill ? .8 : .7, isPill && normal ? 1.3 : 0, sunk});
    if (kind == ButtonKind::Key) {
        bool const lit = look != ButtonLook::Disabled;
        canvas.Fill(Rim(shape, 2.6, .6), lit ? Ramp::Yellow : Ramp::Asphalt, sunk ? 12 : lit ? 8 : 6, .9);
    }
    if (isPill) {
        // Placed by the round end: a pill 40 high has radius 20, so its lamp is 20 across with its
        // middle 23 from the left side.
        Shape const lamp = Disc(left + radius + 3, (top + bottom) / 2., radius / 2);
        bool const enabled = look != ButtonLook::Disabled;
        canvas.Add(lamp, {enabled ? Ramp::Concrete : Ramp::Asphalt,
                          sunk      ? 14.5
                          : enabled ? 12.5
                                    : 7,
                          4, 2.6, .4});
    }
}

Picture ButtonStrip(ButtonKind kind, int width, int height) {
    return Strip(width, height, 3, [=](Canvas& canvas, int look) {
        // The frame number becomes the look, so frames 0, 1 and 2 are Disabled, Normal and
        // Pressed.
        AddButton(canvas, kind, {0, 0, width, height}, static_cast<ButtonLook>(look));
    });
}

Picture SwitchStrip(int width, int height) {
    return Strip(width, height, 4, [=](Canvas& canvas, int frame) {
        // Odd frames are on and the upper two are enabled: frame 1 is on but disabled, frame 2 off
        // but enabled.
        bool const on = frame % 2 == 1, enabled = frame >= 2;
        double const middle = width / 2.;
        canvas.Add(Plate(0, 0, width, height, 4), {Ramp::Asphalt, 1.4, 3, 2, 0, 0, true});
        // The lamp fills one half of the sunk plate and changes sides with the state, so it does
        // not depend on colour alone.
        AddLamp(canvas, on ? Plate(middle, 2, width - 2, height - 2, 3) : Plate(2, 2, middle, height - 2, 3),
                on, enabled);
    });
}

Picture RadioStrip(int width, int height) {
    return Strip(width, height, 4, [=](Canvas& canvas, int frame) {
        bool const on = frame % 2 == 1, enabled = frame >= 2;
        double const x = width / 2., y = height / 2., radius = std::min(x, y) - .5;
        canvas.Add(Disc(x, y, radius), {Ramp::Asphalt, 1.4, 3, 2, 0, 0, true});
        AddLamp(canvas, Disc(x, y, radius - 3.5), on, enabled);
    });
}

Picture SliderTrack(int width, int height) {
    Canvas canvas(width, height);
    bool const upright = height > width;
    // Leaves a groove ten pixels wide in the middle: an upright track 20 wide runs from 5 to 15. A
    // square one counts as lying.
    double const x = upright ? width / 2. - 5 : 2, y = upright ? 2 : height / 2. - 5;
    canvas.Add(Plate(x, y, width - x, height - y, 5), {Ramp::Asphalt, 1.4, 4, 2.5, 0, 0, true});
    return canvas.CutOut();
}

Picture SliderThumb(int width, int height) {
    Canvas canvas(width, height);
    canvas.Add(Plate(0, 0, width, height, 4), {Ramp::Concrete, 12, 5, 3.4});
    double const x = width / 2., y = height / 2.;
    bool const upright = height > width;
    // The red mark runs along the longer side of the thumb, and stops four pixels before its ends.
    canvas.Fill(upright ? Plate(x - 1, 4, x + 1, height - 4, 1) : Plate(4, y - 1, width - 4, y + 1, 1),
                Ramp::Red, 8);
    return canvas.CutOut();
}

Picture ScrollBarStrip() {
    constexpr int side = 16;
    constexpr double middle = side / 2.;
    return Strip(side, side, 12, [](Canvas& canvas, int cell) {
        // Both directions share one order of six parts, so cell 7 is part 1 of the upright bar,
        // the pressed button for up.
        int const part = cell % 6;
        bool const upright = cell >= 6, isTrack = part == 3, isThumb = part == 2;
        if (isTrack) return canvas.Cover(Ramp::Asphalt, 1.4);
        bool const sunk = part == 1 || part == 5;
        // Fills the cell first, so that the round corners of the button show the track and not
        // holes.
        canvas.Cover(Ramp::Asphalt, 1.4);
        canvas.Add(Plate(0, 0, side, side, 3), {Ramp::Concrete,
                                                isThumb ? 9.
                                                : sunk  ? 9.
                                                        : 11.5,
                                                3, 3, .6, 0, sunk});
        if (isThumb) return;
        double const way = part < 2 ? -1 : 1;  // to the end of the bar
        canvas.Fill(Shape({0, 0, side, side},
                          [=](double x, double y) {
                              double const along = ((upright ? y : x) - middle) * way,
                                           aside = std::abs((upright ? x : y) - middle);
                              // The larger of two limits is negative where both hold, which is a
                              // triangle: its base lies 2.5 behind the middle and its tip 3.5
                              // before it. For the left button the tip is at 8 - 3.5 = 4.5 and the
                              // base at 10.5.
                              return std::max(-2.5 - along, along + aside - 3.5);
                          }),
                    Ramp::Asphalt, 1);
    });
}

Picture PopupMenuSkin() {
    constexpr int side = 60;
    Canvas canvas(side, side);
    Shape const plate = Plate(0, 0, side, side, 7);
    // A fall of 0 keeps the shade even from top to foot, so cells taken from different heights
    // match.
    canvas.Add(plate, {Ramp::Asphalt, 2, 4, 3, 0});
    canvas.Fill(Rim(plate, 3.5, .6), Ramp::Yellow, 8, .9);
    return canvas.CutOut();
}

}  // namespace content
