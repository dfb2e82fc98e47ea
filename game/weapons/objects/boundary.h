// Weapons count in doubles and the world in Fixed. What a library says may be any number at all.
#pragma once

#include <algorithm>
#include <cmath>

#include "game/base/vector.h"
#include "weapon_api/real_vector.h"

namespace tarmavox {

// The nearest number that a Fixed can hold; 0 for what is no number.
inline double Tamed(double value) {
    constexpr double kLargest = 32767;
    return std::isnan(value) ? 0 : std::clamp(value, -kLargest, kLargest);
}
inline RealVector Tamed(RealVector const& v) {
    return {Tamed(v.x), Tamed(v.y), Tamed(v.z)};
}

inline Fixed ToFixed(double value) {
    return Fixed::FromDouble(Tamed(value));
}
inline Vector3 ToFixed(RealVector const& v) {
    return {ToFixed(v.x), ToFixed(v.y), ToFixed(v.z)};
}
inline RealVector ToReal(Vector3 const& v) {
    return {v.x.ToDouble(), v.y.ToDouble(), v.z.ToDouble()};
}

}  // namespace tarmavox
