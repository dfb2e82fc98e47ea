// Starting the parts of SDL, which several files of this room share.
#pragma once

#include <cstdint>

namespace platform {

// Starts SDL_INIT_VIDEO and the like; false when the machine has no such thing. Ends with the program.
bool StartSdl(std::uint32_t parts);

}  // namespace platform
