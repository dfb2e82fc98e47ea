// The speech synthesiser.
#pragma once

#include <string>

#include "content/sound/wave.h"

namespace content::sound {

struct Manner {
    std::string accent;  // a voice of the synthesiser, such as "en+m8"
    int wordsPerMinute = 150;
    int pitch = 50;   // 0 to 100
    int lively = 50;  // how much the pitch moves
    double head = 1;  // 0.9 is a big one (all vowels darker), 1.1 a small one

    auto operator<=>(Manner const&) const = default;
};

// The bare voice, without silence around it.
Wave Speak(std::string const& words, Manner const& manner);

}  // namespace content::sound
