/*
 * Measures and normalizes vectors by way of doubles, since squares soon outgrow a Fixed: 200 * 200
 * is already too much. FixedFastLength and FixedCross stay in Fixed.
 */
#include "game/base/vector.h"

#include <algorithm>
#include <cmath>

namespace tarmavox {

namespace {

// Lengths beyond the largest Fixed stay there.
Fixed FromLength(double length) {
    return Fixed::FromDouble(std::min(length, 32767.99));
}

}  // namespace

Fixed FixedLength(Vector3 const& v) {
    return FromLength(std::hypot(v.x.ToDouble(), v.y.ToDouble(), v.z.ToDouble()));
}

Fixed FixedDistance(Vector3 const& a, Vector3 const& b) {
    // Subtracts as doubles, because -20000 and 20000 lie 40000 apart, more than a Fixed holds.
    return FromLength(std::hypot(b.x.ToDouble() - a.x.ToDouble(), b.y.ToDouble() - a.y.ToDouble(),
                                 b.z.ToDouble() - a.z.ToDouble()));
}

Fixed FixedNormalize(Vector3& v) {
    double const x = v.x.ToDouble(), y = v.y.ToDouble(), z = v.z.ToDouble();
    double const length = std::hypot(x, y, z);
    // A zero vector stays as it is, and the zero returned tells the caller so.
    if (length == 0) return {};
    v = {Fixed::FromDouble(x / length), Fixed::FromDouble(y / length), Fixed::FromDouble(z / length)};
    return FromLength(length);
}

Fixed FixedFastLength(Vector3 const& v) {
    Fixed const x = Abs(v.x), y = Abs(v.y), z = Abs(v.z);
    Fixed const longest = Max(x, Max(y, z));
    // The longest side plus a quarter of the others: (3, 4, 0) gives 4.75 instead of 5.
    return longest + Fixed::FromRaw((x + y + z - longest).Raw() >> 2);
}

// The negative of the textbook product: x cross y gives -z. FixedMatrixFromDirection relies on
// this order for its up.
Vector3 FixedCross(Vector3 const& a, Vector3 const& b) {
    return {a.z * b.y - a.y * b.z, a.x * b.z - a.z * b.x, a.y * b.x - a.x * b.y};
}

}  // namespace tarmavox
