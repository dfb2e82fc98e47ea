// Bytes as a test writes them down.
#pragma once

#include <sstream>

#include "game/base/bytes.h"

namespace tarmavox {

// "01 ff 'Kim 00": pairs of hex digits, and words behind an apostrophe as their letters.
inline Bytes Written(std::string const& text) {
    ByteWriter out;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word[0] == '\'')
            out.Put(std::as_bytes(std::span(word).subspan(1)));
        else
            for (std::size_t at = 0; at < word.size(); at += 2)
                out.U8(std::stoul(word.substr(at, 2), nullptr, 16));
    }
    return out.Release();
}

}  // namespace tarmavox
