#include "game/app/double_strike.h"

#include <cstdlib>

#include "game/input/key_state.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kPauseMs = 500;
constexpr int kSamePlacePixels = 8;

bool IsSame(Strike const& one, Strike const& other) {
    return one.key == other.key && one.button == other.button &&
           std::abs(one.at.x - other.at.x) <= kSamePlacePixels &&
           std::abs(one.at.y - other.at.y) <= kSamePlacePixels;
}

}  // namespace

bool DoubleStrikes::IsFor(int screenInFront, Strike const& strike, std::uint32_t nowMs) {
    if (IsModifierKey(strike.key)) return true;  // what it is held for comes after it
    if (!IsSame(strike, last_) || nowMs - answeredMs_ >= kPauseMs) last_ = strike, screen_ = screenInFront;
    return IsRepeatFor(screenInFront, nowMs);
}

bool DoubleStrikes::IsRepeatFor(int screenInFront, std::uint32_t nowMs) {
    answeredMs_ = nowMs;
    return screenInFront == screen_;
}

}  // namespace tarmavox
