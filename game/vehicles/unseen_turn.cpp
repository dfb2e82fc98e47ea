#include "game/vehicles/unseen_turn.h"

#include <algorithm>
#include <cstdlib>

#include "game/vehicles/car/car_angles.h"

namespace tarmavox {

// One sees the car go on turning as it did, and a third of what is missing. A wall leaves the most at its
// first touch; on oil a car turns faster than one could follow.
void UnseenTurn::Follow(int heading, bool evenly) {
    constexpr int kFastest = 150;  // tenths of a degree in one step
    constexpr int kMostUnseen = 450;
    constexpr int kRolledOver = 1350;
    int turn = ShortWay(heading - heading_);
    // Who turns so far has rolled over, and looks the same.
    if (std::abs(turn) > kRolledOver) turn = ShortWay(turn + 1800);
    int const missing = unseen_ + turn, expected = evenly ? turning_ : turn;
    int const seen = missing - (missing - expected) * 2 / 3;
    int const left = missing - (evenly ? std::clamp(seen, -kFastest, kFastest) : seen);
    unseen_ = std::clamp(left, -kMostUnseen, kMostUnseen);
    turning_ = (turning_ * 3 + std::clamp(turn, -kFastest, kFastest)) / 4;
    heading_ = heading;
}

}  // namespace tarmavox
