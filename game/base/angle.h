// Angles in tenths of a degree, 3600.0 to the turn, with the game's sine and arctangent.
#pragma once

#include "game/base/fixed.h"

namespace tarmavox {

using Angle = Fixed;

inline constexpr Angle kQuarterTurn = Fixed::FromInt(900);
inline constexpr Angle kHalfTurn = Fixed::FromInt(1800);
inline constexpr Angle kFullTurn = Fixed::FromInt(3600);

struct SineCosine {
    Fixed sine;
    Fixed cosine;
};

// Looks the whole tenths up in a table, without interpolation.
SineCosine SinCos(Angle angle);

// The angle brought into 0..3600.0; a full turn stays a full turn.
Angle NormalizeAngle(Angle angle);

// The angle brought into -1800.0 .. just below 1800.0.
Angle WrapAngle(Angle angle);

// The direction whose sine goes with a and whose cosine goes with b, in whole tenths, 0..3600.0.
// With a direction's x and z it is the heading, measured from +z toward +x.
Angle FixedAtan2(Fixed a, Fixed b);

}  // namespace tarmavox
