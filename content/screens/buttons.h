// Buttons: moulded, lit from the upper left, and each kind with one meaning.
#pragma once

#include "content/screens/canvas.h"

namespace content {

enum class ButtonKind {
    Key,    // dark: does something to the car
    Pill,   // red: leaves
    Plate,  // yellow: costs money
    Cream,  // on the shell of the television
};
enum class ButtonLook { Disabled, Normal, Pressed };

void AddButton(Canvas& canvas, ButtonKind kind, Box box, ButtonLook look = ButtonLook::Normal);

// The three looks side by side, each of this size.
Picture ButtonStrip(ButtonKind kind, int width, int height);

// A switch with a lamp: disabled off, disabled on, off, on.
Picture SwitchStrip(int width, int height);
// A round one of that kind.
Picture RadioStrip(int width, int height);

Picture SliderTrack(int width, int height);
Picture SliderThumb(int width, int height);
// Twelve square cells: left, pressed, thumb, track, right, pressed; then the same for up and down.
Picture ScrollBarStrip();
// Nine cells: the corners, edges and middle of a menu that opens over the dashboard.
Picture PopupMenuSkin();

// Frames side by side, drawn by a function (canvas, frame) on canvases of one frame each.
template <class DrawFrame>
Picture Strip(int width, int height, int frames, DrawFrame draw) {
    Picture strip = BlankPicture(frames * width, height, kOpen);
    for (int frame = 0; frame < frames; ++frame) {
        Canvas canvas(width, height);
        draw(canvas, frame);
        Picture const picture = canvas.CutOut();
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) strip.At(frame * width + x, y) = picture.At(x, y);
    }
    return strip;
}

}  // namespace content
