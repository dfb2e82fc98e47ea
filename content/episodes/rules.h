// What no episode may do to its player: the build stops at one that does.
#pragma once

#include <string>

#include "content/episodes/episode.h"

namespace content::episodes {

// Empty for a sound one.
std::string FaultOf(Episode const& episode);

}  // namespace content::episodes
