/*
 * Works out sines, cosines and headings for fixed-point angles from a quarter-turn table that is
 * filled once. SinCos normalizes its angle first, so the mirrored look-ups stay inside the table.
 */
#include "game/base/angle.h"

#include <array>
#include <cmath>
#include <numbers>

namespace tarmavox {

namespace {

constexpr int kQuarterTenths = 900;

// The cosines of 0 to 90 degrees in steps of a tenth.
std::array<Fixed, kQuarterTenths + 1> const kCosines = [] {
    std::array<Fixed, kQuarterTenths + 1> table;
    for (int i = 0; i <= kQuarterTenths; ++i) {
        double const radians = i * std::numbers::pi / 1800.0;
        table[i] = Fixed::FromRaw(static_cast<std::int32_t>(std::lround(65536.0 * std::cos(radians))));
    }
    return table;
}();

}  // namespace

Angle NormalizeAngle(Angle angle) {
    // The remainder takes the sign of the angle: -900.0 stays -900.0 here, and the next line makes
    // it 2700.0.
    std::int32_t raw = angle.Raw() % kFullTurn.Raw();
    if (raw < 0) raw += kFullTurn.Raw();
    if (raw == 0 && angle > Fixed()) raw = kFullTurn.Raw();
    return Fixed::FromRaw(raw);
}

SineCosine SinCos(Angle angle) {
    int const tenths = NormalizeAngle(angle).Floor();
    if (tenths <= 900) return {kCosines[900 - tenths], kCosines[tenths]};
    if (tenths <= 1800) return {kCosines[tenths - 900], -kCosines[1800 - tenths]};
    // 1900 tenths, or 190 degrees, reads entry 800 for the sine and 100 for the cosine, both
    // negated.
    if (tenths < 2700) return {-kCosines[2700 - tenths], -kCosines[tenths - 1800]};
    return {-kCosines[tenths - 2700], kCosines[3600 - tenths]};
}

Angle WrapAngle(Angle angle) {
    std::int32_t raw = angle.Raw() % kFullTurn.Raw();
    // Half a turn itself goes to the negative end: 1800.0 becomes -1800.0, and 2700.0 becomes
    // -900.0.
    if (raw >= kHalfTurn.Raw()) raw -= kFullTurn.Raw();
    if (raw < -kHalfTurn.Raw()) raw += kFullTurn.Raw();
    return Fixed::FromRaw(raw);
}

Angle FixedAtan2(Fixed a, Fixed b) {
    double radians = std::atan2(a.ToDouble(), b.ToDouble());
    if (radians < 0) radians += 2 * std::numbers::pi;
    return Fixed::FromInt(static_cast<int>(std::nearbyint(radians * 1800.0 / std::numbers::pi)));
}

}  // namespace tarmavox
