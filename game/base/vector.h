// Points and directions in the world: y is up.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

struct Vector3 {
    Fixed x, y, z;

    constexpr bool operator==(Vector3 const&) const = default;
    friend constexpr Vector3 operator+(Vector3 const& a, Vector3 const& b) {
        return {a.x + b.x, a.y + b.y, a.z + b.z};
    }
    friend constexpr Vector3 operator-(Vector3 const& a, Vector3 const& b) {
        return {a.x - b.x, a.y - b.y, a.z - b.z};
    }
    friend constexpr Vector3 operator-(Vector3 const& a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector3 operator*(Vector3 const& a, Fixed f) { return {a.x * f, a.y * f, a.z * f}; }
    constexpr Vector3& operator+=(Vector3 const& b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 const& b) { return *this = *this - b; }
};

constexpr Fixed Dot(Vector3 const& a, Vector3 const& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Fixed FixedLength(Vector3 const& v);
Fixed FixedDistance(Vector3 const& a, Vector3 const& b);
// Makes v one unit long and returns the length it had. A zero vector stays zero.
Fixed FixedNormalize(Vector3& v);
// An estimate without a square root: the longest side and a quarter of the other two.
Fixed FixedFastLength(Vector3 const& v);
// b x a: the game's cross product has its operands the other way round.
Vector3 FixedCross(Vector3 const& a, Vector3 const& b);

}  // namespace tarmavox
