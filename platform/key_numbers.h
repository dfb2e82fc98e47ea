// From the keyboard's own numbers to virtual-key numbers.
#pragma once

#include <SDL2/SDL_keyboard.h>

namespace platform {

// 0 for a key that the game has no number for.
int KeyNumber(SDL_Keysym const& keysym);

}  // namespace platform
