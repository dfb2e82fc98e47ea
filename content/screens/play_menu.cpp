/*
 * Paints the menu's frame and a sheet with its icons. The table gives each icon its rows and a
 * drawing function, and PlayMenuIcons calls each function twice, in Concrete and in a channel's
 * colour. The functions place their strokes around a given middle, so that only ramp, shade and
 * place differ between the columns.
 */
#include "content/screens/play_menu.h"

#include <algorithm>
#include <cmath>

#include "content/screens/boxes.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// Each is drawn about its own middle.
struct Icon {
    // Rows in the sheet, each icon beginning one below the bottom of the one before; 0 and 37 give
    // the middle 18.5.
    int top, bottom;
    void (*draw)(Canvas& canvas, double x, double y, Ramp ramp, double shade);
};

void DrawScreenIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Plate(x - 14, y - 11, x + 14, y + 8, 4), {ramp, shade, 3, 3});
    canvas.Fill(Plate(x - 10, y - 7, x + 10, y + 4, 2), Ramp::Asphalt, 1);
    // The disc's middle lies below the screen, so only its cap shows, from y - 1 to y + 4.
    canvas.Fill(Common(Plate(x - 10, y - 7, x + 10, y + 4, 2), Disc(x + 2, y + 7, 8)), ramp, shade);
    canvas.Add(Plate(x - 7, y + 9, x + 7, y + 12, 1), {ramp, shade, 1, 2});
}

void DrawSoundIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Plate(x - 14, y - 4, x - 7, y + 5, 1), {ramp, shade, 2, 3});
    Shape const cone(
        {static_cast<int>(x) - 9, static_cast<int>(y) - 14, static_cast<int>(x) + 3,
         static_cast<int>(y) + 15},
        [=](double px, double py) {
            // Negative inside: half the height grows from 4 at x - 8 to 11.2 at x + 1, and the box
            // above must enclose that.
            return std::max({std::abs(py - y - .5) - 4 - (px - x + 8) * .8, x - 8 - px, px - x - 1});
        });
    canvas.Add(cone, {ramp, shade, 2, 3});
    // Inside everywhere within its box, so that Common keeps only the part of the rings from x + 3
    // on.
    Shape const right({static_cast<int>(x) + 3, static_cast<int>(y) - 14, static_cast<int>(x) + 17,
                       static_cast<int>(y) + 15},
                      [](double, double) { return -9.; });
    for (int ring : {6, 11}) canvas.Fill(Common(Rim(Disc(x, y + .5, ring), 0, 1.1), right), ramp, shade + 1);
}

void DrawWheelIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Rim(Disc(x, y, 12), 0, 2.4), {ramp, shade, 2.4, 3.5});
    canvas.Add(Plate(x - 11, y - 2, x + 11, y + 2, 1), {ramp, shade, 2, 2});
    canvas.Add(Plate(x - 2, y, x + 2, y + 11, 1), {ramp, shade, 2, 2});
    // Last, to cover the place where the spokes meet.
    canvas.Add(Disc(x, y, 4.5), {ramp, shade + 1, 3, 3});
}

void DrawDoorIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Plate(x - 13, y - 13, x + 3, y + 14, 2), {ramp, shade, 2, 3});
    canvas.Fill(Plate(x - 10, y - 10, x, y + 14, 1), Ramp::Asphalt, 1);
    canvas.Fill(Capsule(x - 4, y + 1, x + 12, y + 1, 1.6), ramp, shade + 1);
    canvas.Fill(Capsule(x + 8, y - 4, x + 13, y + 1, 1.6), ramp, shade + 1);
    canvas.Fill(Capsule(x + 8, y + 6, x + 13, y + 1, 1.6), ramp, shade + 1);
}

void DrawPlayIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    Shape const triangle({static_cast<int>(x) - 12, static_cast<int>(y) - 15, static_cast<int>(x) + 16,
                          static_cast<int>(y) + 16},
                         [=](double px, double py) {
                             // The left edge is straight at x - 8 and the tip lies at x + 12. As
                             // the squares of .53 and .85 add up to about 1, the value is close to
                             // a distance in pixels.
                             return std::max(x - 8 - px, (px - x - 12) * .53 + std::abs(py - y) * .85);
                         });
    canvas.Add(triangle, {ramp, shade, 4, 3.5});
}

// The order is that of kChannels too, since a row's number picks both icon and colour.
constexpr Icon kIcons[] = {{0, 37, DrawScreenIcon},
                           {38, 75, DrawSoundIcon},
                           {76, 113, DrawWheelIcon},
                           {114, 152, DrawDoorIcon},
                           {153, 190, DrawPlayIcon}};

}  // namespace

Picture PlayMenuFrame() {
    Canvas canvas = Shell(360, 392, 30);
    canvas.Add(Plate(20, 24, 340, 378, 18), {Ramp::Asphalt, 4.6, 6, 4, .3, 0, true});
    Shape const panel = Plate(25, 29, 335, 373, 14);
    canvas.Add(panel, {Ramp::Asphalt, 2.2, 4, 2, .4});
    canvas.Bars(44, 40, 316, 3);
    // Five fields 35 high with gaps of 3: the first ends at 99, the next begins at 102.
    for (int row = 0; row < 5; ++row)
        canvas.Add(Plate(44, 64 + 38 * row, 316, 99 + 38 * row, 8), {Ramp::Asphalt, 1, 3, 2, 0, 0, true});
    canvas.Add(Plate(44, 268, 316, 360, 12), {Ramp::Asphalt, 1, 4, 2, 0, 0, true});
    canvas.Face(92, 314, 36);
    for (int slot = 0; slot < 6; ++slot)
        canvas.Add(Plate(150, 282 + 11 * slot, 302, 287 + 11 * slot, 2.5),
                   {Ramp::Asphalt, 4, 3, 2.5, 0, 0, true});
    return canvas.CutOut();
}

Picture PlayMenuIcons() {
    constexpr int width = 42;
    Canvas canvas(2 * width, 190);
    for (int row = 0; row < 5; ++row) {
        Icon const& icon = kIcons[row];
        double const y = (icon.top + icon.bottom) / 2.;
        auto const [ramp, shade] = kChannels[static_cast<std::size_t>(row)];
        icon.draw(canvas, width / 2., y, Ramp::Concrete, 8);
        icon.draw(canvas, width * 3 / 2., y, ramp, shade + 1.5);
    }
    return canvas.CutOut();
}

}  // namespace content
