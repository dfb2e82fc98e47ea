/*
 * Measures palette colours in OKLab and builds tables that replace one entry by another. There are
 * two ways to do it: MoveShades stays inside each ramp and leaves entries outside the ramps alone,
 * while Nearest searches all paintable entries and may change the ramp. The palette and its OKLab
 * copy are both made on first use and then kept, so every table rests on the same colours.
 */
#include "content/paint/palette.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "content/source.h"

namespace content {
namespace {

// OKLab: distances between colours as the eye sees them.
struct Lab {
    double light, a, b;
};

// The gamma curve has to be undone first, since the weights below hold for linear light only.
// Channels outside 0 to 255 are clamped.
Lab ToLab(Rgb colour) {
    auto const linear = [](double value) {
        value = std::clamp(value / 255, 0., 1.);
        return value <= .04045 ? value / 12.92 : std::pow((value + .055) / 1.055, 2.4);
    };
    double const r = linear(colour.red), g = linear(colour.green), b = linear(colour.blue);
    double const l = std::cbrt(.41222 * r + .53633 * g + .05145 * b);
    double const m = std::cbrt(.21190 * r + .68070 * g + .10740 * b);
    double const s = std::cbrt(.08830 * r + .28172 * g + .62998 * b);
    return {.21045 * l + .79362 * m - .00407 * s, 1.97800 * l - 2.42859 * m + .45059 * s,
            .02590 * l + .78277 * m - .80868 * s};
}

Lab operator+(Lab one, Lab other) {
    return {one.light + other.light, one.a + other.a, one.b + other.b};
}
Lab operator-(Lab one, Lab other) {
    return {one.light - other.light, one.a - other.a, one.b - other.b};
}
double Product(Lab one, Lab other) {
    return one.light * other.light + one.a * other.a + one.b * other.b;
}

std::array<Lab, 256> const& KnownColours() {
    static std::array<Lab, 256> const known = [] {
        std::array<Lab, 256> labs{};
        std::ranges::transform(Palette(), labs.begin(), ToLab);
        return labs;
    }();
    return known;
}

// These are exactly the entries that the rows in ramps.cpp cover, so a ramp that moves or grows
// needs new bounds here.
bool Paintable(int entry) {
    return (entry >= 10 && entry < 224 && entry != kDayHaze && entry != 207) || (entry >= 234 && entry < 246);
}

// Squared distances are enough for comparing. Of equally near entries the lowest wins.
std::uint8_t NearestTo(Lab wanted, int except = -1) {
    std::uint8_t best = kBlack;
    double smallest = 1e9;
    for (int entry = 0; entry < 256; ++entry) {
        if (!Paintable(entry) || entry == except) continue;
        Lab const way = KnownColours()[static_cast<std::size_t>(entry)] - wanted;
        double const distance = Product(way, way);
        if (distance < smallest) smallest = distance, best = static_cast<std::uint8_t>(entry);
    }
    return best;
}

ColourMap Unchanged() {
    ColourMap map;
    for (std::size_t entry = 0; entry < map.size(); ++entry) map[entry] = static_cast<std::uint8_t>(entry);
    return map;
}

// Gives every entry of every ramp the shade that `moved` makes of its own.
template <class Function>
ColourMap MoveShades(Function moved) {
    // Starting from the identity keeps entries outside the ramps, such as the hole, as they are.
    ColourMap map = Unchanged();
    for (int number = 0; number < kRampCount; ++number) {
        auto const ramp = static_cast<Ramp>(number);
        RampRow const& row = RowOf(ramp);
        for (int shade = 0; shade < row.shades; ++shade) {
            // Entry rounds and clamps, so shades pushed past an end of the ramp all land on its
            // last one.
            map[static_cast<std::size_t>(row.first + row.step * shade)] = Entry(ramp, moved(shade));
        }
    }
    return map;
}

}  // namespace

Rgb Mix(Rgb one, Rgb other, double part) {
    auto const mix = [part](double a, double b) { return a * (1 - part) + b * part; };
    return {mix(one.red, other.red), mix(one.green, other.green), mix(one.blue, other.blue)};
}

std::array<Rgb, 256> ReadPalette(std::string_view file) {
    std::istringstream lines(ReadSource(file));
    std::array<Rgb, 256> palette{};
    std::size_t count = 0;
    for (std::string line; std::getline(lines, line) && count < palette.size();) {
        std::istringstream words(line);
        Rgb colour{};
        // Lines that don't begin with three numbers, such as headings, take no entry. A short file
        // leaves the rest black.
        if (words >> colour.red >> colour.green >> colour.blue) palette[count++] = colour;
    }
    return palette;
}

std::array<Rgb, 256> const& Palette() {
    static std::array<Rgb, 256> const palette = ReadPalette("palette.gpl");
    return palette;
}

std::uint8_t Nearest(Rgb colour) {
    return NearestTo(ToLab(colour));
}

Rgb ShadeColour(Ramp ramp, double shade) {
    RampRow const& row = RowOf(ramp);
    shade = std::clamp(shade, 0., row.shades - 1.);
    // Stops one below the top so that `low + 1` exists: shade 15 of 16 becomes low 14 with a part
    // of 1.
    int const low = std::min(static_cast<int>(shade), row.shades - 2);
    auto const colour = [&](int whole) {
        return Palette()[static_cast<std::size_t>(row.first + row.step * whole)];
    };
    return Mix(colour(low), colour(low + 1), shade - low);
}

// The second entry is sought as far beyond the wanted colour as the first falls short of it. For
// greys of lightness .50 and .60 and a wanted .53, the part is .03 * .1 / .01 = .3. `tooFar` is a
// squared distance, about .11 in OKLab; beyond it the part is 0 and the first entry stands alone.
Blend BlendFor(Rgb colour) {
    constexpr double tooFar = .012;  // mixtures of distant colours would speckle
    Lab const wanted = ToLab(colour);
    std::uint8_t const first = NearestTo(wanted);
    Lab const error = wanted - KnownColours()[first];
    std::uint8_t const second = NearestTo(wanted + error, first);  // on the far side of the wanted colour
    Lab const way = KnownColours()[second] - KnownColours()[first];
    double const length = Product(way, way);
    return {first, second, length < tooFar ? Product(error, way) / length : 0};
}

ColourMap StepMap(double steps) {
    return MoveShades([steps](int shade) { return shade + steps; });
}

// A factor of .5 takes asphalt shade 11 to 5.5, which rounds up to 6: entry 59 becomes 54.
ColourMap DimMap(double factor) {
    return MoveShades([factor](int shade) { return shade * factor; });
}

Picture FogTable(std::uint8_t haze) {
    Picture table = BlankPicture(256, 32);
    for (int row = 0; row < 32; ++row) {
        for (int entry = 0; entry < 256; ++entry) {
            Rgb const towards = Mix(Palette()[static_cast<std::size_t>(entry)], Palette()[haze], row / 31.);
            // The end rows bypass Nearest, which would replace unpaintable entries in row 0 and
            // could never return the day haze in row 31.
            table.At(entry, row) = row == 0    ? static_cast<std::uint8_t>(entry)
                                   : row == 31 ? haze
                                               : Nearest(towards);
        }
    }
    return table;
}

// The old shade counts for less than a third, so all ramps end in the upper half of blue: shade 0
// in phase 0 gives 7, and shade 15 in phase 3 gives 16, clamped to 15.
ColourMap SparkMap(int phase) {
    ColourMap map = Unchanged();
    for (int number = 0; number < kRampCount; ++number) {
        RampRow const& row = RowOf(static_cast<Ramp>(number));
        for (int shade = 0; shade < row.shades; ++shade) {
            map[static_cast<std::size_t>(row.first + row.step * shade)] =
                Entry(Ramp::Blue, 7 + .3 * shade + 1.5 * phase);
        }
    }
    return map;
}

ColourMap TintMap(Rgb tint, double part) {
    ColourMap map = Unchanged();
    // Without this return, even a part of 0 would send unpaintable entries through Nearest and
    // change them.
    if (part <= 0) return map;
    for (std::uint8_t& entry : map) entry = Nearest(Mix(Palette()[entry], tint, part));
    return map;
}

ColourMap LamplightMap(double strength) {
    constexpr Rgb lamp{255, 186, 84};
    if (strength <= 0) return Unchanged();
    ColourMap map =
        MoveShades([strength](int shade) { return shade + std::max(0, 10 - shade) * .6 * strength; });
    // Works on the entries already raised, so the hue is mixed into the brightened colour.
    for (std::uint8_t& entry : map) entry = Nearest(Mix(Palette()[entry], lamp, .42 * strength));
    return map;
}

}  // namespace content
