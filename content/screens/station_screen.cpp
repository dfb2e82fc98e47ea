/*
 * Paints the television of the stations' menu and, apart from it, its numbers, knob and keys.
 * Strip calls a key's drawing function for three looks, of which look 2 is sunk. Rings, bars and
 * numbers follow kChannels, so the row lists here need an entry for each channel.
 */
#include "content/screens/station_screen.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "content/screens/buttons.h"
#include "content/screens/lettering.h"
#include "content/screens/television.h"
#include "content/textures/signs.h"

namespace content {
namespace {

constexpr std::uint8_t kGold = 127;

// The rows of the channels on the panel.
constexpr int kChannelRows[] = {38, 69, 103, 137, 170};

void AddArrow(Canvas& canvas, double x, double y, double size, double up) {
    canvas.Fill(Shape(canvas.Whole(),
                      [=](double px, double py) {
                          double const along = (py - y) * up;
                          // Negative inside. With size 5.5 the tip lies 6.1 from the middle and
                          // the base 3.85 on the other side, about 16 wide; up is 1 or -1 and
                          // turns the arrow over.
                          return std::max(along - size * .7, std::abs(px - x) * 1.1 - along * .9 - size);
                      }),
                Ramp::Asphalt, 0);
}

}  // namespace

Picture StationScreen() {
    Canvas canvas = Television(Ramp::Fire, 8);
    // kChannelRows gives the tops of the rings: 38 puts the middle at 54.
    for (std::size_t channel = 0; channel < kChannels.size(); ++channel) {
        // The knobs are alike; their channels' colours shine around them.
        Shape const ring = Disc(579, kChannelRows[channel] + 16, 16);
        canvas.Add(ring, {kChannels[channel].ramp, kChannels[channel].shade, 4, 3, 0, 0, true});
    }
    AddSlots(canvas, 512, 256, 605, 5, 14);
    canvas.Face(356, 296, 32);
    int left = 402;
    for (Channel const& channel : kChannels) {
        canvas.Fill(Plate(left, 266, left + 8, 326, 2), channel.ramp, channel.shade);
        left += 11;
    }
    Picture picture = canvas.Finish();
    return picture;
}

// Printed on the panel beside the knobs. That of the channel that is on shines.
Picture ChannelNumbers() {
    constexpr int width = 27, height = 166;
    constexpr int middles[] = {15, 48, 82, 116, 147};
    Picture strip = BlankPicture(2 * width, height, kOpen);
    for (std::size_t channel = 0; channel < kChannels.size(); ++channel) {
        auto const [ramp, shade] = kChannels[channel];
        std::string const number = std::to_string(channel + 1);
        WriteAround(strip, width / 2., middles[channel], number, Letters::Menu, 30, Entry(Ramp::Asphalt, 8));
        // The lit copy, one width to the right and two shades up in the channel's own ramp.
        WriteAround(strip, width * 1.5, middles[channel], number, Letters::Menu, 30, Entry(ramp, shade + 2));
    }
    return strip;
}

Picture ChannelKnob() {
    constexpr int size = 30;
    return Strip(size, size, 3, [](Canvas& canvas, int look) {
        // Only look 2 differs, with a lower shade and sunk; looks 0 and 1 come out alike.
        bool const sunk = look == 2;
        canvas.Add(Disc(size / 2., size / 2., 11.5),
                   {Ramp::Concrete, sunk ? 10. : 12.5, 6, 3.6, .8, 0, sunk});
    });
}

Picture ListKeyStrip(ListKey key) {
    constexpr int size = 28;
    return Strip(size, size, 3, [key](Canvas& canvas, int look) {
        // Look 0 is a key that cannot be used, 1 one that can, and 2 a pressed one. The select key
        // keeps its shade and changes its ramp instead; the arrows go from 8 to 12.
        bool const select = key == ListKey::Select, enabled = look != 0, sunk = look == 2;
        canvas.Add(Plate(0, 0, size, size, 7), {select && enabled ? Ramp::Red : Ramp::Concrete,
                                                select    ? 8.
                                                : enabled ? 12.
                                                          : 8.,
                                                6, enabled ? 3.4 : 1.5, .8, 0, sunk});
        // A sunk key adds 1, so its mark moves right and down from 14 to 15.
        double const middle = size / 2. + sunk;
        if (select)
            canvas.Fill(Disc(middle, middle, 4.5), Ramp::Concrete, 15);
        else
            AddArrow(canvas, middle, middle, 5.5, key == ListKey::Up ? 1 : -1);
    });
}

Picture ListArrow(ListKey key) {
    Canvas canvas(8, 8);
    bool const up = key == ListKey::Up;
    // For Down, 8 - y turns the arrow over; its tip lies about .67 from the edge.
    canvas.Fill(Shape(canvas.Whole(),
                      [up](double x, double y) { return std::abs(x - 4) - (up ? y : 8 - y) * .6 + .4; }),
                Ramp::Concrete, 14);
    return canvas.CutOut();
}

Picture ListEdge() {
    Canvas canvas(8, 104);
    canvas.Cover(Ramp::Night, .6);
    canvas.Fill(Plate(3, 10, 5, 94, 1), Ramp::Asphalt, 6);
    return canvas.Finish();
}

}  // namespace content
