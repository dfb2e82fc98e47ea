// The step of the simulation: the world moves twenty times a second, however often it is drawn.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

inline constexpr int kStepMs = 50;
inline constexpr Fixed kStepSeconds = Fixed::FromDouble(kStepMs / 1000.0);

}  // namespace tarmavox
