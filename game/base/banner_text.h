// What the big letters of a flying banner can spell.
#pragma once

#include <algorithm>
#include <string_view>

#include "game/base/letters.h"

namespace tarmavox {

inline constexpr std::size_t kLongestBanner = 11;  // the rest is left out
inline constexpr std::size_t kWidestBanner = 10;   // as far as one sees from the driver's seat

// There are no others: no accents, no signs.
constexpr bool IsBannerLetter(char lower) {
    return lower >= 'a' && lower <= 'z';
}
constexpr bool IsBannerDigit(char character) {
    return character >= '0' && character <= '9';
}

constexpr bool IsBannerText(std::string_view text) {
    return text.size() <= kWidestBanner && std::ranges::all_of(text, [](char c) {
               return c == ' ' || IsBannerLetter(CharToLower(c)) || IsBannerDigit(c);
           });
}

}  // namespace tarmavox
