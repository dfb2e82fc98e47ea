// A film as it is made: indexed pictures in the game's palette, one after the other, and their sound.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "content/paint/painting.h"
#include "content/sound/wave.h"
#include "game/base/bytes.h"

namespace content {

// From cut to cut.
struct Scene {
    // What the engine has drawn may be a shade off where that saves space, drawings may not.
    enum class Kind { Drawn, Filmed } kind;
    std::vector<Picture> pictures;
};

struct Film {
    int frameRate = 0;
    std::vector<Scene> scenes;           // all pictures have one size
    std::function<sound::Wave()> sound;  // made while the pictures are packed; none is silence
};

// The film as a file that platform::Movie plays.
tarmavox::Bytes MakeFilmFile(Film const& film);

}  // namespace content
