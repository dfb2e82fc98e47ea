// What lies how far along something that is seen in perspective.
#pragma once

#include <algorithm>
#include <cstdint>

#include "game/engine/drawers/texels.h"

namespace tarmavox {

// How far along a line in the world a point lies that is seen part t of the way along its picture: with the
// depths a and b of the line's ends, t a / (t a + (1 - t) b). Both sides of the quotient grow evenly with t.
class WorldFraction {
public:
    WorldFraction() = default;
    WorldFraction(double t, double a, double b) : numerator_(t * a), denominator_(b + t * (a - b)) {}

    WorldFraction& operator+=(WorldFraction const& step) {
        numerator_ += step.numerator_;
        denominator_ += step.denominator_;
        return *this;
    }
    friend WorldFraction operator-(WorldFraction a, WorldFraction const& b) {
        a.numerator_ -= b.numerator_;
        a.denominator_ -= b.denominator_;
        return a;
    }

    double Value() const { return std::clamp(numerator_ / denominator_, 0.0, 1.0); }

private:
    double numerator_ = 0, denominator_ = 1;
};

inline std::int64_t Between(std::int64_t from, std::int64_t to, double fraction) {
    return from + static_cast<std::int64_t>(static_cast<double>(to - from) * fraction);
}

inline TexelPlace Between(TexelPlace const& from, TexelPlace const& to, double fraction) {
    return {Between(from.u, to.u, fraction), Between(from.v, to.v, fraction)};
}

}  // namespace tarmavox
