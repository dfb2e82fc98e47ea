// Plays a score: gives every note its time and its sound, sets the players' levels, mixes them.
#pragma once

#include <string_view>

#include "content/sound/wave.h"

namespace content::sound {

enum class PieceEnd {
    RingsOut,
    Loops
};  // a loop's last tones ring on over its beginning: it never stops for breath

Wave PlayScore(std::string_view score, PieceEnd end = PieceEnd::RingsOut);

}  // namespace content::sound
