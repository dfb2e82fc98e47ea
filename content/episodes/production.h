// From an episode as it is written to the scenario that the game plays.
#pragma once

#include "content/episodes/episode.h"

namespace content::episodes {

struct SpokenLine {
    std::string file;  // below the sound folder
    std::string host, words;
};

struct Production {
    std::string file;  // below the data folder
    tarmavox::CScenario scenario;
    std::vector<SpokenLine> lines;
};
// Episodes count from 1.
Production Produce(Channel const& channel, int number);

}  // namespace content::episodes
