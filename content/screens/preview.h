// The small view in the settings of the 3D view: a house, the ground that it stands on, and the sky.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content {

std::vector<Maker> PreviewMakers();

}  // namespace content
