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
        palette[kLastFreeColor + 1 + i] = kLast[i];
    }
    return palette;
}

}  // namespace

Palette const& SystemPalette() {
    static constexpr Palette kPalette = MakeSystemPalette();
    return kPalette;
}

std::uint8_t NearestColor(Palette const& palette, Color color) {
    int nearest = 0, leastDistance = std::numeric_limits<int>::max();
    for (int i = 0; i < static_cast<int>(palette.size()); ++i) {
        int const red = palette[i].red - color.red;
        int const green = palette[i].green - color.green;
        int const blue = palette[i].blue - color.blue;
        int const distance = red * red + green * green + blue * blue;
        if (distance < leastDistance) nearest = i, leastDistance = distance;
    }
    return static_cast<std::uint8_t>(nearest);
}

}  // namespace platform
