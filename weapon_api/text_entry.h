// A line of the tables that are made from the files in texts/, for the game and for each weapon library.
#pragma once

namespace tarmavox {

struct TextEntry {
    int id;  // moved to the block of its language
    char const* text;
};

}  // namespace tarmavox
