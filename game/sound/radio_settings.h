// What the player has chosen on the car radio.
#pragma once

namespace tarmavox {

struct RadioSettings {
    int volume = 10000;      // as that of every sound
    bool switchedOn = true;  // plays while driving
    int station = 4;
    bool announcements = true;
    bool commercials = true;  // and jingles
    bool quietForCalls = true;
    bool englishFallback = true;  // announcements that lack the player's language are heard in English
};

}  // namespace tarmavox
