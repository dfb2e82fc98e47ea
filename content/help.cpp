#include "content/help.h"

#include "content/source.h"
#include "game/base/letters.h"

namespace content {

tarmavox::Bytes MakeHelp(std::string_view language) {
    std::string const text = ReadSource("help/" + tarmavox::ToLower(language) + ".txt");
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

}  // namespace content
