// Texts as they are built into a program from the files in texts/.
#pragma once

#include <span>

namespace tarmavox {

struct TextEntry {
    int id;  // moved to the block of its language
    char const* text;
};

// Sorted by id.
std::span<TextEntry const> GameTexts();

}  // namespace tarmavox
