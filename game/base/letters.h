// Letters of the Western code page, and texts compared without regard to their case.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace tarmavox {

constexpr char CharToLower(char c) {
    // Plain char may be signed; letters from 0xC0 up would then be negative and fail the
    // comparisons.
    auto const code = static_cast<unsigned char>(c);
    bool const upper = (code >= 'A' && code <= 'Z') || (code >= 0xC0 && code <= 0xDF);
    return upper ? static_cast<char>(code + 0x20) : c;
}

constexpr char CharToUpper(char c) {
    auto const code = static_cast<unsigned char>(c);
    // No upper limit is needed, as 0xFF is the largest code. 0xE4 becomes 0xC4.
    bool const lower = (code >= 'a' && code <= 'z') || code >= 0xE0;
    return lower ? static_cast<char>(code - 0x20) : c;
}

inline std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), CharToLower);
    return lower;
}

// Texts of different lengths are never the same. Neither is copied.
constexpr bool SameIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, CharToLower, CharToLower);
}

}  // namespace tarmavox
