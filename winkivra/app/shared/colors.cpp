/*
 * Reads the kit's palette and moves its two cycling ranges on as the timer ticks. CyclingColors
 * keeps the palette and a Qt colour table side by side; each rotation changes the first and
 * rebuilds the second, so both show the same colours.
 */
#include "winkivra/app/shared/colors.h"

#include <cstdio>
#include <sstream>

#include "built_in/palette.h"

namespace winkivra {
namespace {

constexpr int kTicksPerFastStep = 5, kTicksPerSlowStep = 30;

// Which entry of its range each takes its colour from.
constexpr int kFastSteps[kFastCycleCount] = {
    1,  2,  3,  4,  5,  6,  7,  0,  9,  10, 11, 12, 13, 14, 15, 8,  17, 18, 19, 20, 21, 22, 23, 16, 25,
    26, 27, 24, 28, 36, 29, 30, 31, 32, 33, 34, 35, 40, 37, 38, 39, 48, 41, 42, 43, 44, 45, 46, 47};
constexpr int kSlowSteps[kSlowCycleCount] = {1, 0, 3, 2, 5, 4, 7, 6, 9, 8, 11, 10, 13, 12, 14, 0};

platform::Palette ReadPalette() {
    platform::Palette palette{};
    std::istringstream lines(kPaletteFile);
    std::size_t index = 0;
    for (std::string line; index < palette.size() && std::getline(lines, line);) {
        platform::Color& color = palette[index];
        // A line without three numbers doesn't advance the index, so the next line that has them
        // overwrites whatever it left in the entry.
        if (std::sscanf(line.c_str(), "%hhu %hhu %hhu", &color.red, &color.green, &color.blue) == 3) ++index;
    }
    return palette;
}

}  // namespace

platform::Palette const& KitPalette() {
    static platform::Palette const palette = ReadPalette();
    return palette;
}

platform::Palette mCreateDeadPalette() {
    platform::Palette palette = KitPalette();
    for (int index = 0; index < 256; ++index)
        if (IsCycling(index)) palette[index] = {};
    return palette;
}

QList<QRgb> ToColorTable(platform::Palette const& palette) {
    QList<QRgb> table;
    for (platform::Color const color : palette) table.append(qRgb(color.red, color.green, color.blue));
    return table;
}

bool CyclingColors::mCycleColors() {
    // The counters start at 0 but go back to 1, so the first fast step comes on the sixth tick and
    // later ones every five ticks.
    bool const isFastDue = fastCount_ == kTicksPerFastStep, isSlowDue = slowCount_ == kTicksPerSlowStep;
    if (isFastDue) mRotateColors(kFastCycleFirst, kFastSteps);
    if (isSlowDue) mRotateColors(kSlowCycleFirst, kSlowSteps);
    fastCount_ = isFastDue ? 1 : fastCount_ + 1;
    slowCount_ = isSlowDue ? 1 : slowCount_ + 1;
    return isFastDue || isSlowDue;
}

void CyclingColors::mRotateColors(int first, std::span<int const> from) {
    // Entries take colours from one another, so they must be read from a copy: 171 takes that of
    // 172, and 178 takes the old one of 171.
    platform::Palette const before = palette_;
    for (std::size_t i = 0; i < from.size(); ++i) palette_[first + i] = before[first + from[i]];
    table_ = ToColorTable(palette_);
}

}  // namespace winkivra
