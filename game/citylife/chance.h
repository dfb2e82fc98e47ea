// The dice of the city's life. All of them come from the game's one generator.
#pragma once

#include "game/base/angle.h"
#include "game/base/random.h"

namespace tarmavox {

// 0 to sides - 1.
inline int Roll(int sides) {
    return GameRandom().Next() % sides;
}
inline bool OneIn(int chances) {
    return Roll(chances) == 0;
}
// 0 to `most`, which itself hardly ever comes.
inline int RollUpTo(int most) {
    return static_cast<int>(std::int64_t{GameRandom().Next()} * most / ClassicRandom::kMax);
}
inline Angle RollAngle(int tenths = 3600) {
    return Fixed::FromInt(Roll(tenths));
}

}  // namespace tarmavox
