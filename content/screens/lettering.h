// Texts in finished pictures, in one palette entry and without smoothing, as the game writes them.
#pragma once

#include <string_view>

#include "content/paint/painting.h"

namespace content {

enum class Letters { Menu, Bold, Plain };

// The text's cell begins at the point.
void Write(Picture& picture, int x, int y, std::string_view text, Letters letters, int height,
           std::uint8_t entry);
// What can be seen of the text lies around the point.
void WriteAround(Picture& picture, double x, double y, std::string_view text, Letters letters, int height,
                 std::uint8_t entry);

}  // namespace content
