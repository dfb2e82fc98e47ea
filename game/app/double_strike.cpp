#include "game/app/double_strike.h"

#include <cstdlib>
#include <limits>

#include "game/input/key_state.h"

namespace tarmavox {

namespace {

constexpr int kLookMs = 500, kHammeringMs = 250;
constexpr int kHammeredLookMs[] = {kLookMs, 2000, std::numeric_limits<int>::max()};  // by Front::Strikes
constexpr int kSamePlacePixels = 8;

bool IsSame(Strike const& one, Strike const& other) {
    return one.key == other.key && one.button == other.button &&
           std::abs(one.at.x - other.at.x) <= kSamePlacePixels &&
           std::abs(one.at.y - other.at.y) <= kSamePlacePixels;
}

}  // namespace

bool DoubleStrikes::IsFor(Front const& front, Strike const& strike, std::uint32_t nowMs) {
    if (IsModifierKey(strike.key)) return true;  // what it is held for comes after it
    Last& last = strike.key ? key_ : click_;
    bool const isHammered = MsSince(last.atMs) < kHammeringMs;
    last.atMs = nowMs;
    // All that skip a film are the same.
    bool const isSecond =
        IsSame(strike, strike_) || (front.strikes == Front::kSkip && last.screen != Front::Screen());
    int const lookMs = isHammered ? kHammeredLookMs[front.strikes] : kLookMs;
    bool const hasLooked = front.screen == shown_ && MsSince(shownSinceMs_) >= lookMs;
    if (isSecond && !hasLooked) return last.screen == front.screen;
    strike_ = strike;
    last.screen = front.screen;
    return true;
}

bool DoubleStrikes::IsRepeatFor(Front const& front, std::uint32_t nowMs) {
    key_.atMs = nowMs;
    return key_.screen == front.screen;
}

// While pictures are slow strikes wait: one may be as old as the picture before the present one.
int DoubleStrikes::MsSince(std::uint32_t ms) const {
    return static_cast<int>(pictureBeforeMs_ - ms);
}

void DoubleStrikes::Show(Front const& front, std::uint32_t nowMs) {
    if (front.screen != shown_) shown_ = front.screen, shownSinceMs_ = nowMs;
    pictureBeforeMs_ = pictureMs_;
    pictureMs_ = nowMs;
}

}  // namespace tarmavox
