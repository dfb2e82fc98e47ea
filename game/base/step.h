// The step of the simulation: the world moves twenty times a second, however often it is drawn.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

inline constexpr int kStepMs = 50;
// Rounded up, so that whole milliseconds, miles and tenths of a degree come out of it.
inline constexpr Fixed kStepSeconds = Fixed::FromRaw((kStepMs * 65536 + 999) / 1000);

inline constexpr Fixed kFeetPerSecondPerMph = 1.47_fx;

}  // namespace tarmavox
