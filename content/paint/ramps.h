// Colours as ramps and shades: everything is painted as a hue and a brightness, never in RGB.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace content {

enum class Ramp : std::uint8_t {
    Night,
    Fire,
    Blue,
    Asphalt,
    Concrete,
    Grass,
    Red,
    Yellow,
    Teal,
    Glass,
    Sky,
    Brick,
    Dusk,
    Earth,
    Skin
};
constexpr int kRampCount = 15;

// Where a ramp lies in the palette: the entry of its darkest shade, the step to the next one, their number.
struct RampRow {
    std::string_view name;
    int first;
    int step;
    int shades;
};
RampRow const& RowOf(Ramp ramp);
std::optional<Ramp> FindRamp(std::string_view name);

// Colours of the palette with a meaning of their own.
constexpr std::uint8_t kHole = 0, kBlack = 48, kWhite = 63, kDayHaze = 175, kNightHaze = 10;

// The palette entry of a shade, which may be a fraction. `dither` is added before it is rounded.
std::uint8_t Entry(Ramp ramp, double shade, double dither = 0);

// The 4 x 4 dither pattern that repeats over a picture, from -0.5 to 0.5.
double Dither(int x, int y);

}  // namespace content
