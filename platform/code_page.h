// One character of the Western code page, for drawing it.
#pragma once

#include <cstdint>

namespace platform {

char32_t UnicodeOf(std::uint8_t character);

}  // namespace platform
