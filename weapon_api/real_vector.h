// The three doubles in which the contract passes places and directions, as one value.
#pragma once

#include <cmath>

#include "weapon_api/host.h"

namespace tarmavox {

struct RealVector {
    // Zero by default, so a vector without values is the origin as a place and no direction at
    // all. There is no constructor, which lets {x, y, z} build one.
    double x = 0, y = 0, z = 0;

    static constexpr RealVector Of(double const (&v)[3]) { return {v[0], v[1], v[2]}; }
    constexpr void WriteTo(double* toX, double* toY, double* toZ) const { *toX = x, *toY = y, *toZ = z; }
    constexpr void WriteTo(double (&v)[3]) const { WriteTo(&v[0], &v[1], &v[2]); }
    // hypot doesn't overflow where squaring large parts would. {2, 3, 6} gives 7.
    double Length() const { return std::hypot(x, y, z); }

    // Compares exactly, without tolerance: a sum of 0.1 and 0.2 differs from 0.3.
    constexpr bool operator==(RealVector const&) const = default;
    constexpr RealVector operator+(RealVector const& b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr RealVector operator-(RealVector const& b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr RealVector operator*(double k) const { return {x * k, y * k, z * k}; }
    constexpr RealVector& operator+=(RealVector const& b) { return *this = *this + b; }
};

inline constexpr RealVector kUpward{0, 1, 0};

// Of an object or a weapon's context.
RealVector PositionOf(auto& thing) {
    // A template, because objects and weapon contexts have the same getters but no common base
    // class.
    RealVector v;
    thing.GetPosition(&v.x, &v.y, &v.z);
    return v;
}
RealVector DirectionOf(auto& thing) {
    RealVector v;
    thing.GetDirection(&v.x, &v.y, &v.z);
    return v;
}
void SetPositionOf(auto& thing, RealVector const& v) {
    thing.SetPosition(v.x, v.y, v.z);
}
void SetDirectionOf(auto& thing, RealVector const& v) {
    thing.SetDirection(v.x, v.y, v.z);
}

// The weapon's share of a record.
inline void CompleteHit(HitRecord& hit, int points, HitDamageKind kind, int ownerDriver,
                        RealVector const& push) {
    // Kind, target, offset and distance stay as the contact test left them. A zero push is allowed
    // and means that the hit pushes nowhere.
    hit.points = points;
    hit.damageKind = kind;
    hit.ownerDriver = ownerDriver;
    push.WriteTo(hit.direction);
}

}  // namespace tarmavox
