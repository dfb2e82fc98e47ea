/*
 * Reads a whole file beneath the content source directory as raw bytes; one that can't be opened
 * or is empty throws.
 */
#include "content/source.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace content {

std::string ReadSource(std::string_view name) {
    std::ifstream file(std::string(CONTENT_SOURCE "/").append(name), std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file || text.view().empty()) throw std::runtime_error("no content source " + std::string(name));
    return text.str();
}

}  // namespace content
