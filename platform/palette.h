// The 256 colours that the indices of every picture stand for.
#pragma once

#include <array>
#include <cstdint>

namespace platform {

struct Color {
    std::uint8_t red = 0, green = 0, blue = 0;
    constexpr bool operator==(Color const&) const = default;
};

using Palette = std::array<Color, 256>;

// Entries 0-9 and 246-255 are fixed; only those between can be chosen.
inline constexpr int kFirstFreeColor = 10;
inline constexpr int kLastFreeColor = 245;

// Black everywhere but for the twenty fixed colours.
Palette const& SystemPalette();

// The entry that looks most like the colour; the first of equals.
std::uint8_t NearestColor(Palette const& palette, Color color);
// The same for what is drawn into a picture that will fade: a fixed colour would stay when all others have
// gone, and is taken only where no other one is like it.
std::uint8_t NearestFadingColor(Palette const& palette, Color color);

}  // namespace platform
