#include "content/help.h"

#include "content/source.h"

namespace content {

tarmavox::Bytes MakeHelp(std::string_view language) {
    std::string const text = ReadSource("help/" + std::string(language) + ".txt");
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

}  // namespace content
