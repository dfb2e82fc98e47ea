/*
 * Ties shades to palette entries: RowOf finds a ramp's row, and Entry rounds a shade within it,
 * helped by the offset from Dither.
 */
#include "content/paint/ramps.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace content {
namespace {

// RowOf indexes by enum value, so the rows must keep the order of Ramp. Skin runs downwards, from
// 245 to 234.
constexpr std::array<RampRow, kRampCount> kRows{{
    {"night", 10, 1, 6},
    {"fire", 16, 1, 16},
    {"blue", 32, 1, 16},
    {"asphalt", 48, 1, 16},
    {"concrete", 64, 1, 16},
    {"grass", 80, 1, 16},
    {"red", 96, 1, 16},
    {"yellow", 112, 1, 16},
    {"teal", 128, 1, 16},
    {"glass", 144, 1, 16},
    {"sky", 160, 1, 15},
    {"brick", 176, 1, 16},
    {"dusk", 192, 1, 15},
    {"earth", 208, 1, 16},
    {"skin", 245, -1, 12},
}};

constexpr int kPattern[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};

}  // namespace

RampRow const& RowOf(Ramp ramp) {
    return kRows[static_cast<std::size_t>(ramp)];
}

std::optional<Ramp> FindRamp(std::string_view name) {
    auto const row = std::ranges::find(kRows, name, &RampRow::name);
    if (row == kRows.end()) return std::nullopt;
    return static_cast<Ramp>(row - kRows.begin());
}

// A shade of 4.25 rounds up to 5 only where the dither is at least .25, which is 4 of the
// pattern's 16 places: a quarter.
std::uint8_t Entry(Ramp ramp, double shade, double dither) {
    RampRow const& row = RowOf(ramp);
    int const whole = std::clamp(static_cast<int>(std::floor(shade + .5 + dither)), 0, row.shades - 1);
    return static_cast<std::uint8_t>(row.first + row.step * whole);
}

double Dither(int x, int y) {
    return (kPattern[y & 3][x & 3] - 7.5) / 16;
}

}  // namespace content
