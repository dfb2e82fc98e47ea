#include "content/screens/boxes.h"

#include <cmath>

#include "content/textures/signs.h"

namespace content {
namespace {

Mould SunkGlass() {
    return {Ramp::Asphalt, .9, 4, 2.5, 0, 0, true};
}

// A cream shell that fills a window, with a line along its edge.
Canvas Shell(int width, int height, double radius = 24) {
    Canvas canvas(width, height);
    Shape const shell = Plate(0, 0, width, height, radius);
    canvas.Add(shell, {Ramp::Concrete, 12, 11, 3.4});
    canvas.Fill(Rim(shell, 6.5, .7), Ramp::Concrete, 9, .7);
    return canvas;
}

// The channels' bars side by side.
void AddUprightBars(Canvas& canvas, int left, int top, int bottom, int step) {
    for (Channel const& channel : kChannels) {
        canvas.Fill(Plate(left, top, left + step - 2, bottom, 2), channel.ramp, channel.shade);
        left += step;
    }
}

Canvas MessageBox() {
    Canvas canvas = Shell(466, 306);
    Shape const frame = Plate(80, 58, 392, 222, 12);
    canvas.Add(frame, {Ramp::Asphalt, 3.4, 5, 3.5, .4, 0, true});
    canvas.Fill(Plate(86, 64, 386, 216, 7), Ramp::Concrete, 14);
    canvas.Bars(86, 30, 386, 3);
    canvas.Face(46, 140, 24);
    canvas.Add(Plate(166, 246, 392, 294, 12), {Ramp::Asphalt, 4, 5, 3, .3, 0, true});
    return canvas;
}

}  // namespace

Picture MessageBoxFrame() {
    return MessageBox().CutOut();
}

Picture TypingField(int width) {
    constexpr int left = 100, top = 100, height = 100, room = 270;
    Canvas canvas = MessageBox();
    canvas.Add(Plate(left, top, left + width, top + 25, 4), SunkGlass());
    Picture const box = canvas.Finish();
    Picture field = BlankPicture(room, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < room; ++x) field.At(x, y) = box.At(left + x, top + y);
    return field;
}

Picture LevelsWindow() {
    Canvas canvas = Shell(490, 408, 30);
    canvas.Add(Tube(92, 28, 452, 336, 9), {Ramp::Asphalt, 3.4, 11, 4});
    Shape const glass = Tube(102, 38, 442, 326, 10);
    canvas.Add(glass, SunkGlass());
    canvas.Face(50, 76, 30);
    AddUprightBars(canvas, 22, 130, 300, 12);
    canvas.Add(Plate(244, 346, 468, 392, 14), {Ramp::Asphalt, 4, 5, 3, .3, 0, true});
    for (int slot = 0; slot < 4; ++slot)
        canvas.Add(Plate(30, 350 + 10 * slot, 220, 355 + 10 * slot, 2.5),
                   {Ramp::Asphalt, 2, 3, 2.5, 0, 0, true});
    return canvas.CutOut();
}

Picture FilesWindow() {
    Canvas canvas = Shell(420, 344);
    canvas.Add(Plate(12, 40, 408, 288, 8), {Ramp::Asphalt, 3.4, 5, 3.5, 0, 0, true});
    canvas.Fill(Plate(18, 44, 402, 284, 4), Ramp::Asphalt, 0);
    AddUprightBars(canvas, 24, 300, 326, 12);
    return canvas.CutOut();
}

Picture PlayMenuFrame() {
    Canvas canvas = Shell(360, 392, 30);
    canvas.Add(Plate(20, 24, 340, 378, 18), {Ramp::Asphalt, 4.6, 6, 4, .3, 0, true});
    Shape const panel = Plate(25, 29, 335, 373, 14);
    canvas.Add(panel, {Ramp::Asphalt, 2.2, 4, 2, .4});
    canvas.Bars(44, 40, 316, 3);
    for (int row = 0; row < 5; ++row)
        canvas.Add(Plate(44, 64 + 38 * row, 316, 99 + 38 * row, 8), {Ramp::Asphalt, 1, 3, 2, 0, 0, true});
    canvas.Add(Plate(44, 268, 316, 360, 12), {Ramp::Asphalt, 1, 4, 2, 0, 0, true});
    canvas.Face(92, 314, 36);
    for (int slot = 0; slot < 6; ++slot)
        canvas.Add(Plate(150, 282 + 11 * slot, 302, 287 + 11 * slot, 2.5),
                   {Ramp::Asphalt, 4, 3, 2.5, 0, 0, true});
    return canvas.CutOut();
}

namespace {

// Each is drawn about its own middle.
struct Icon {
    int top, bottom;
    void (*draw)(Canvas& canvas, double x, double y, Ramp ramp, double shade);
};

void DrawScreenIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Plate(x - 14, y - 11, x + 14, y + 8, 4), {ramp, shade, 3, 3});
    canvas.Fill(Plate(x - 10, y - 7, x + 10, y + 4, 2), Ramp::Asphalt, 1);
    canvas.Fill(Common(Plate(x - 10, y - 7, x + 10, y + 4, 2), Disc(x + 2, y + 7, 8)), ramp, shade);
    canvas.Add(Plate(x - 7, y + 9, x + 7, y + 12, 1), {ramp, shade, 1, 2});
}

void DrawSoundIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Plate(x - 14, y - 4, x - 7, y + 5, 1), {ramp, shade, 2, 3});
    Shape const cone(
        {static_cast<int>(x) - 9, static_cast<int>(y) - 14, static_cast<int>(x) + 3,
         static_cast<int>(y) + 15},
        [=](double px, double py) {
            return std::max({std::abs(py - y - .5) - 4 - (px - x + 8) * .8, x - 8 - px, px - x - 1});
        });
    canvas.Add(cone, {ramp, shade, 2, 3});
    Shape const right({static_cast<int>(x) + 3, static_cast<int>(y) - 14, static_cast<int>(x) + 17,
                       static_cast<int>(y) + 15},
                      [](double, double) { return -9.; });
    for (int ring : {6, 11}) canvas.Fill(Common(Rim(Disc(x, y + .5, ring), 0, 1.1), right), ramp, shade + 1);
}

void DrawWheelIcon(Canvas& canvas, double x, double y, Ramp ramp, double shade) {
    canvas.Add(Rim(Disc(x, y, 12), 0, 2.4), {ramp, shade, 2.4, 3.5});
    canvas.Add(Plate(x - 11, y - 2, x + 11, y + 2, 1), {ramp, shade, 2, 2});
    canvas.Add(Plate(x - 2, y, x + 2, y + 11, 1), {ramp, shade, 2, 2});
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
                             return std::max(x - 8 - px, (px - x - 12) * .53 + std::abs(py - y) * .85);
                         });
    canvas.Add(triangle, {ramp, shade, 4, 3.5});
}

constexpr Icon kIcons[] = {{0, 37, DrawScreenIcon},
                           {38, 75, DrawSoundIcon},
                           {76, 113, DrawWheelIcon},
                           {114, 152, DrawDoorIcon},
                           {153, 190, DrawPlayIcon}};

}  // namespace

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
