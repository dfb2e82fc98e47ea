// What is heard in the opening film.
#pragma once

#include <vector>

#include "content/sound/wave.h"

namespace content {

// `cuts` holds the second at which each scene begins, and the end of the last.
sound::Wave IntroSound(std::vector<double> const& cuts);

}  // namespace content
