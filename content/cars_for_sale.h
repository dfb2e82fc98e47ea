// The cars that wait on the lot.
#pragma once

#include <vector>

#include "content/makers.h"

namespace content {

std::vector<Maker> CarMakers();

}  // namespace content
