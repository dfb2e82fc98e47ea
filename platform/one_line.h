// Texts that strangers have written, without the characters that end a line, move a cursor or command a
// terminal.
#pragma once

#include <string>

namespace platform {

constexpr bool IsControlCharacter(char c) {
    return (c >= 0 && c < ' ') || c == 0x7F;
}

inline std::string OneLine(std::string text) {
    std::erase_if(text, IsControlCharacter);
    return text;
}

}  // namespace platform
