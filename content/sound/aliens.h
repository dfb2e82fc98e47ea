// Two visitors talk about the player. Their lines are written below them in his language; this is theirs.
#pragma once

#include <string>

#include "content/sound/wave.h"

namespace content::sound {

inline constexpr int kAlienClips = 20;
std::string AlienClipName(int clip);  // "al01.wav"; the left one speaks those with odd numbers

Wave AlienSpeech(int clip);

}  // namespace content::sound
