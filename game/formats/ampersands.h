// A scenario's name and intro text hold each "&" twice; the player sees it once.
#pragma once

#include <string>
#include <string_view>

namespace tarmavox {

inline std::string DoubleAmpersands(std::string_view shown) {
    std::string stored;
    for (char const letter : shown) stored.append(letter == '&' ? 2 : 1, letter);
    return stored;
}

// One that stands alone stays.
inline std::string HalveAmpersands(std::string_view stored) {
    std::string shown;
    for (; !stored.empty(); stored.remove_prefix(stored.starts_with("&&") ? 2 : 1)) shown += stored.front();
    return shown;
}

}  // namespace tarmavox
