// What is said on air: hosts, effects, and the band under a commercial.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/sound/wave.h"

namespace content::sound {

struct TalkItem {
    std::string station;  // "KJAZ"
    std::string kind;     // "dj", "commercl", or "calls" of the city's own radio
    std::string name;
    struct Line {
        std::string who;  // a host, an effect in brackets, or a pause in seconds
        std::string words;
    };
    std::vector<Line> lines;

    std::string Text() const;  // all of it
};

// Everything that talk.txt holds.
std::vector<TalkItem> ReadTalk();

// The score of the piece that a station's commercials are spoken over.
std::string BedScore(std::string_view station);
Wave OnAir(TalkItem const& item);

}  // namespace content::sound
