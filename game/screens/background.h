// A picture that fills the screen, with its colours.
#pragma once

#include <string_view>

namespace tarmavox {

// Makes the colours of a bitmap those of the game. A missing one leaves them as they are.
void TakeColorsOf(std::string_view bitmap);
// Draws the bitmap and takes its colours.
void ShowBackground(std::string_view bitmap);

}  // namespace tarmavox
