/*
 * Composes windows from a common shell and cuts them out along its round corners. The typing field
 * is made by drawing the entire message box again and taking a part of it, so that it fits over
 * the frame without a seam.
 */
#include "content/screens/boxes.h"

#include <cmath>

#include "content/textures/signs.h"

namespace content {
namespace {

Mould SunkGlass() {
    // Sunk swaps the lit and the shaded side of the edge, and without fall or gloss the glass
    // keeps one shade from top to foot.
    return {Ramp::Asphalt, .9, 4, 2.5, 0, 0, true};
}

// The channels' bars side by side.
void AddUprightBars(Canvas& canvas, int left, int top, int bottom, int step) {
    for (Channel const& channel : kChannels) {
        // Two pixels less than the step leave a gap between neighbours.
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

Canvas Shell(int width, int height, double radius) {
    Canvas canvas(width, height);
    // The plate touches all four sides of the canvas, so just its corners stay uncovered and
    // become holes in CutOut.
    Shape const shell = Plate(0, 0, width, height, radius);
    canvas.Add(shell, {Ramp::Concrete, 12, 11, 3.4});
    canvas.Fill(Rim(shell, 6.5, .7), Ramp::Concrete, 9, .7);
    return canvas;
}

Picture MessageBoxFrame() {
    return MessageBox().CutOut();
}

Picture TypingField(int width) {
    constexpr int left = 100, top = 100, height = 100, room = 270;
    Canvas canvas = MessageBox();
    canvas.Add(Plate(left, top, left + width, top + 25, 4), SunkGlass());
    // Finish rather than CutOut, as this part, from 100 to 370 across and 100 to 200 down, lies
    // wholly on the card. Dithering happens before the cut, at the same places as in the frame. A
    // field wider than 270 would lose its right end.
    return PartOf(canvas.Finish(), {left, top, left + room, top + height});
}

Picture LevelsWindow() {
    Canvas canvas = Shell(490, 408, 30);
    canvas.Add(Tube(92, 28, 452, 336, 9), {Ramp::Asphalt, 3.4, 11, 4});
    // Ten pixels inside the dark tube on all sides, which leaves that much of it as a surround.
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

}  // namespace content
