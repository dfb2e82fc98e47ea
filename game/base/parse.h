// Numbers in text files: always with a decimal point, whatever the player's language.
#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string_view>
#include <type_traits>

namespace tarmavox {

// The number that a text starts with, after blanks; 0 when it starts with none.
template <class Number>
Number ParseNumber(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number{};
    std::from_chars(text.data(), text.data() + text.size(), number);
    if constexpr (std::is_floating_point_v<Number>) return std::isfinite(number) ? number : Number{};
    return number;
}

}  // namespace tarmavox
