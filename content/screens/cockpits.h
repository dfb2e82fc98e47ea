// What the driver sees of his own car: cockpits by day and by night, steering wheels, and the small pictures
// that the dashboard moves about.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content {

std::vector<Maker> CockpitMakers();

}  // namespace content
