/*
 * Builds the palette of fixed colours when compiling, and finds the entry nearest to a colour by
 * trying each one in a range. Colours are compared by the square of their distance, which orders
 * them as the distance would and needs no root.
 */
#include "platform/palette.h"

#include <limits>

namespace platform {

namespace {

constexpr Palette MakeSystemPalette() {
    constexpr Color kFirst[] = {
        {0, 0, 0},     {128, 0, 0},   {0, 128, 0},     {128, 128, 0},   {0, 0, 128},
        {128, 0, 128}, {0, 128, 128}, {192, 192, 192}, {192, 220, 192}, {166, 202, 240},
    };
    constexpr Color kLast[] = {
        {255, 251, 240}, {160, 160, 164}, {128, 128, 128}, {255, 0, 0},   {0, 255, 0},
        {255, 255, 0},   {0, 0, 255},     {255, 0, 255},   {0, 255, 255}, {255, 255, 255},
    };
    Palette palette{};
    for (int i = 0; i < kFirstFreeColor; ++i) {
        palette[i] = kFirst[i];
        // The last ten begin behind the free entries: 245 + 1 + 0 is 246, and i = 9 reaches 255.
        palette[kLastFreeColor + 1 + i] = kLast[i];
    }
    return palette;
}

// The square of how far apart two colours are.
int Distance(Color a, Color b) {
    // The bytes become ints before the subtraction, so differences may be negative. The largest
    // sum is 3 * 255 * 255 = 195075.
    int const red = a.red - b.red, green = a.green - b.green, blue = a.blue - b.blue;
    return red * red + green * green + blue * blue;
}

std::uint8_t NearestWithin(Palette const& palette, Color color, int first, int last) {
    int nearest = first, leastDistance = std::numeric_limits<int>::max();
    for (int i = first; i <= last; ++i) {
        int const distance = Distance(palette[i], color);
        // Only a smaller distance replaces the entry found, so the first of equals stays.
        if (distance < leastDistance) nearest = i, leastDistance = distance;
    }
    return static_cast<std::uint8_t>(nearest);
}

}  // namespace

Palette const& SystemPalette() {
    static constexpr Palette kPalette = MakeSystemPalette();
    return kPalette;
}

std::uint8_t NearestColor(Palette const& palette, Color color) {
    return NearestWithin(palette, color, 0, static_cast<int>(palette.size()) - 1);
}

std::uint8_t NearestFadingColor(Palette const& palette, Color color) {
    constexpr int kStillAlike = 100;
    std::uint8_t const fading = NearestWithin(palette, color, kFirstFreeColor, kLastFreeColor);
    // Both sides are squares. A free entry that is off by 50 in each part has 7500 and is taken;
    // one off by 60 has 10800, more than 10000, and the whole palette is searched.
    bool const alike = Distance(palette[fading], color) <= kStillAlike * kStillAlike;
    return alike ? fading : NearestColor(palette, color);
}

}  // namespace platform
