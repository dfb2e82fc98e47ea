// The 8-bit pictures that are laid over OpenGL's frames, kept as textures. A cockpit is made of large ones
// that stay the same for many frames.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/geometry.h"
#include "platform/palette.h"

namespace platform {

class Surface;

class KeptPictures {
public:
    struct Place {
        unsigned texture = 0;  // OpenGL's name
        bool isFilled = false;
    };
    // Where the part of the picture is kept, or the place where the caller must put it now.
    Place Find(Surface const& picture, Rect const& part, Palette const& palette, int colorKey);
    void EndFrame();

private:
    struct Kept {
        std::uint64_t content = 0;
        int width = 0, height = 0;
        unsigned texture = 0;
        std::uint32_t lastFrame = 0;
    };
    std::vector<Kept> kept_;
    std::uint32_t frame_ = 0;
};

}  // namespace platform
