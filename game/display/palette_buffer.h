// A chart of the screen's 256 colours with their numbers, for those who draw for the game.
#pragma once

#include "game/display/image.h"

namespace tarmavox {

class PaletteBuffer : public CBackBuffer {
public:
    PaletteBuffer();
};

}  // namespace tarmavox
