// Texts that strangers have written, without the characters that end a line, move a cursor or command a
// terminal.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace platform {

// The last five stand for nothing in the Western code page, and for commands in a terminal's.
constexpr bool IsControlCharacter(char c) {
    constexpr std::string_view kOthers = "\x7F\x81\x8D\x8F\x90\x9D";
    return (c >= 0 && c < ' ') || kOthers.find(c) != kOthers.npos;
}

inline std::string OneLine(std::string text) {
    std::ranges::replace(text, '\n', ' ');
    std::erase_if(text, IsControlCharacter);
    return text;
}

}  // namespace platform
