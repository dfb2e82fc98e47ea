#include "game/base/debug.h"

#include <algorithm>
#include <array>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>

namespace tarmavox {

void DebugPrintf(char const* format, ...) {
    static bool const shown = std::getenv("TARMAVOX_DEBUG") != nullptr;
    if (!shown) return;
    std::array<char, 256> line;
    va_list values;
    va_start(values, format);
    std::vsnprintf(line.data(), line.size(), format, values);
    va_end(values);
    std::fprintf(stderr, "%s\n", line.data());
}

int SplitWords(std::string_view line, std::vector<std::string>& words) {
    int count = 0;
    while (true) {
        line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
        if (line.empty()) return count;
        std::string_view const word = line.substr(0, line.find(' '));
        words.emplace_back(word);
        line.remove_prefix(word.size());
        ++count;
    }
}

}  // namespace tarmavox
