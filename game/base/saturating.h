// Sums of numbers that come from files: they stop at the limits of an int.
#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace tarmavox {

constexpr int Saturated(std::int64_t number) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(number, Limits::min(), Limits::max()));
}

constexpr int SaturatingSum(std::int64_t a, std::int64_t b) {
    return Saturated(a + b);
}

}  // namespace tarmavox
