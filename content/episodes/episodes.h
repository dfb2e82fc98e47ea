// The thirty episodes of the career: their scenario files, and what the hosts say when they end.
#pragma once

#include "content/episodes/episode.h"
#include "content/makers.h"

namespace content::episodes {

// In the order of the television's knobs.
std::vector<Channel> const& Channels();

std::vector<Maker> EpisodeMakers();

}  // namespace content::episodes
