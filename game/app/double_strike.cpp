#include "game/app/double_strike.h"

#include <cstdlib>

#include "game/input/key_state.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kLookMs = 500, kHammeringMs = 250;
constexpr int kSamePlacePixels = 8;

bool IsSame(Strike const& one, Strike const& other) {
    return one.key == other.key && one.button == other.button &&
           std::abs(one.at.x - other.at.x) <= kSamePlacePixels &&
           std::abs(one.at.y - other.at.y) <= kSamePlacePixels;
}

}  // namespace

bool DoubleStrikes::IsFor(int screenInFront, Strike const& strike, std::uint32_t nowMs) {
    if (IsModifierKey(strike.key)) return true;  // what it is held for comes after it
    bool const hasLooked = nowMs - answeredMs_ >= kLookMs && nowMs - struckMs_ >= kHammeringMs;
    if (!IsSame(strike, last_) || hasLooked) last_ = strike, screen_ = screenInFront;
    return IsRepeatFor(screenInFront, nowMs);
}

bool DoubleStrikes::IsRepeatFor(int screenInFront, std::uint32_t nowMs) {
    struckMs_ = nowMs;
    if (screenInFront != screen_) return false;
    answeredMs_ = nowMs;
    return true;
}

}  // namespace tarmavox
