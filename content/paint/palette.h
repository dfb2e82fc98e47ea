// The game's colour table, and the tables that change colours on the screen: fog, shadow, lamplight.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "content/paint/painting.h"

namespace content {

struct Rgb {
    double red, green, blue;  // 0 to 255
};
Rgb Mix(Rgb one, Rgb other, double part);
using ColourMap = std::array<std::uint8_t, 256>;

// A colour table of content/data.
std::array<Rgb, 256> ReadPalette(std::string_view file);

// The table of data/palette.gpl.
std::array<Rgb, 256> const& Palette();

// The nearest colour that pictures may use: no system colours, signals or hazes.
std::uint8_t Nearest(Rgb colour);

// The true colour of a shade, which may be a fraction.
Rgb ShadeColour(Ramp ramp, double shade);
// The two entries that a colour lies between, and how much of the second it has.
struct Blend {
    std::uint8_t first, second;
    double part;
};
Blend BlendFor(Rgb colour);

// Moves every colour along its own ramp, so that shadows and glows keep its hue.
ColourMap StepMap(double steps);
// Makes every colour darker by a factor, for the night.
ColourMap DimMap(double factor);
// The way to a haze: row 0 changes nothing, row 31 is all haze.
Picture FogTable(std::uint8_t haze);
// Everything turns blue, the brighter the more it was lit: electricity. Phases from 0 to 3 make it flicker.
ColourMap SparkMap(int phase);
// Every colour goes a part of the way toward one.
ColourMap TintMap(Rgb tint, double part);
// Lamplight of a strength from 0 to 1: dark colours gain most, and all turn a little towards the lamp's hue.
ColourMap LamplightMap(double strength);

}  // namespace content
