// The three model files of the game.
#pragma once

#include "game/base/bytes.h"

namespace content {

// File 1 to 3 of the game's models. The first one also holds the palette.
tarmavox::Bytes MakeModelFile(int number);

}  // namespace content
