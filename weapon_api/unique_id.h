// Names for records that players exchange: courses, cars, catalogue items.
#pragma once

#include <array>
#include <compare>
#include <cstdint>

namespace tarmavox {

struct UniqueId {
    std::array<std::uint32_t, 6> words{};

    auto operator<=>(UniqueId const&) const = default;
    // All zero means that there is none.
    explicit operator bool() const { return *this != UniqueId(); }
};

}  // namespace tarmavox
