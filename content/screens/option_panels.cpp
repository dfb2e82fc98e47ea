/*
 * Builds the option panels from a shell with sunken plates, slots and window frames at fixed
 * places, and cuts each out at the end. The dial and its needle are separate pictures with shared
 * measures, so that one fits the other. Call signs are written after the cut, because lettering
 * works on a Picture and not on a Canvas.
 */
#include "content/screens/option_panels.h"

#include <cmath>
#include <string>

#include "content/screens/boxes.h"
#include "content/screens/joystick.h"
#include "content/screens/lettering.h"
#include "content/textures/signs.h"

namespace content {
namespace {

// A dark plate for amber writing, sunk into the shell.
void AddPlate(Canvas& canvas, Box box, double radius = 10) {
    auto const [left, top, right, bottom] = box;
    canvas.Add(Plate(left, top, right, bottom, radius), {Ramp::Asphalt, 3.4, 5, 3.5, .3, 0, true});
    // The inner plate lies 5 further in with a radius 4 smaller, so a radius below 4 would turn
    // negative here; the default 10 leaves 6.
    canvas.Fill(Plate(left + 5, top + 5, right - 5, bottom - 5, radius - 4), Ramp::Asphalt, 1.8);
}

void AddSlot(Canvas& canvas, Box box) {
    canvas.Add(Plate(box.left, box.top, box.right, box.bottom, 2.5), {Ramp::Asphalt, 2, 3, 2.5, 0, 0, true});
}

// The edge of a window in the shell, around what the game draws there.
void AddFrame(Canvas& canvas, Box box, double edge = 6) {
    // The box is the window itself and the edge is added outside it, but the plate fills the
    // window too.
    auto const [left, top, right, bottom] = box;
    canvas.Add(Plate(left - edge, top - edge, right + edge, bottom + edge, edge),
               {Ramp::Asphalt, 3.4, 5, 3.5, 0, 0, true});
}

}  // namespace

Picture RenderPanel() {
    Canvas canvas = Shell(560, 400);
    canvas.Bars(62, 24, 300, 4);
    AddPlate(canvas, {58, 52, 304, 186});
    AddPlate(canvas, {58, 202, 304, 276});
    AddPlate(canvas, {58, 284, 304, 378});
    AddFrame(canvas, {331, 56, 531, 304}, 8);
    // As wide as the frame above: 331 - 8 is 323 and 531 + 8 is 539.
    AddPlate(canvas, {323, 314, 539, 354});
    AddSlot(canvas, {331, 362, 531, 367});
    AddSlot(canvas, {331, 371, 531, 376});
    return canvas.CutOut();
}

Picture SoundPanel() {
    Canvas canvas = Shell(432, 376);
    AddPlate(canvas, {88, 206, 306, 276});
    AddPlate(canvas, {88, 286, 286, 356});
    AddPlate(canvas, {296, 286, 412, 360});
    AddPlate(canvas, {314, 62, 412, 276});
    constexpr double speakerX = 193, speakerY = 116;
    canvas.Add(Disc(speakerX, speakerY, 82), {Ramp::Asphalt, 3.4, 7, 4, 0, 0, true});
    for (int ring = 0; ring < 4; ++ring)
        canvas.Fill(Rim(Disc(speakerX, speakerY, 76 - 9 * ring), 0, 1.5), Ramp::Asphalt, 1);
    canvas.Face(speakerX, speakerY, 42);
    for (int left = 26; left < 76; left += 10) AddSlot(canvas, {left, 46, left + 5, 346});
    return canvas.CutOut();
}

namespace {

constexpr int kDialWidth = 45, kDialHeight = 195, kNeedleHeight = 19;

}  // namespace

Picture StationDial() {
    // In the order in which the game finds their folders, from below.
    constexpr struct {
        char const* callSign;
        // Index into kChannels for the station's colour, not its place on the dial.
        std::size_t channel;
    } stations[]{{"KYAL", 1}, {"KJAZ", 2}, {"KROC", 4}, {"KMIX", 0}, {"KTEC", 3}};
    constexpr int inset = 8;
    Canvas canvas(kDialWidth, kDialHeight);
    canvas.Add(Plate(0, 0, kDialWidth, kDialHeight, 5), {Ramp::Concrete, 13, 4, 2.5, 0, 0, true});
    // Gives the row of a station's middle. The ends lie at 177.5 and 17.5, so that the needle
    // stays 8 inside the dial, and the five stations are 40 apart; the divisor 4 is their number
    // less one.
    auto const middle = [](int station) {
        double const lowest = kDialHeight - inset - kNeedleHeight / 2., highest = inset + kNeedleHeight / 2.;
        return lowest + (highest - lowest) * station / 4;
    };
    for (int station = 0; station < 5; ++station) {
        Channel const& channel = kChannels[stations[station].channel];
        canvas.Fill(Plate(3, middle(station) - 10, 8, middle(station) + 10, 1), channel.ramp, channel.shade);
        // The marks stand between a station and the one below it, and the lowest has none below.
        if (station == 0) continue;
        double const halfWay = (middle(station - 1) + middle(station)) / 2;
        for (int const line : {-1, 0, 1})
            canvas.Fill(Plate(12, halfWay + 7 * line, line ? 22 : 30, halfWay + 7 * line + 1, 0),
                        Ramp::Asphalt, 4);
    }
    Picture dial = canvas.CutOut();
    for (int station = 0; station < 5; ++station)
        WriteAround(dial, 26, middle(station), stations[station].callSign, Letters::Bold, 13, kBlack);
    return dial;
}

Picture StationNeedle() {
    Canvas canvas(kDialWidth, kNeedleHeight);
    canvas.Add(Plate(0, 0, kDialWidth, kNeedleHeight, 4), {Ramp::Red, 9, 3, 3});
    // A frame 3 wide remains around an opening of 39 by 13, and 13 is also the height of the call
    // signs.
    canvas.Open(Plate(3, 3, kDialWidth - 3, kNeedleHeight - 3, 2));
    return canvas.CutOut();
}

Picture ControlsPanel() {
    Canvas canvas = Shell(592, 420);
    canvas.Add(Plate(22, 6, 570, 222, 12), {Ramp::Asphalt, 3.4, 5, 3.5, 0, 0, true});
    canvas.Fill(Plate(27, 10, 565, 218, 8), Ramp::Asphalt, kDeviceGlass);
    // With an edge of 3 this frame ends at 319, where the one below it begins.
    AddFrame(canvas, {31, 230, 294, 316}, 3);
    AddFrame(canvas, {31, 322, 294, 406}, 3);
    AddFrame(canvas, {301, 230, 560, 325}, 3);
    AddPlate(canvas, {332, 332, 562, 410});
    return canvas.CutOut();
}

Picture SummaryPanel() {
    Canvas canvas = Shell(512, 408);
    canvas.Bars(62, 20, 450, 3);
    AddPlate(canvas, {48, 38, 464, 342});
    AddPlate(canvas, {338, 350, 464, 396});
    for (int const top : {362, 371, 380}) AddSlot(canvas, {62, top, 310, top + 5});
    return canvas.CutOut();
}

}  // namespace content
