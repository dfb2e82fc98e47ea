// The five notes that hold the game together, one for each bar on the screen.
#pragma once

#include <array>

namespace content::sound {

inline constexpr std::array kFiveNotes = {60, 62, 67, 64, 69};

}  // namespace content::sound
