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
    // While pictures are slow strikes wait: this one may be as old as the picture before the present one.
    auto const since = [this](std::uint32_t ms) { return static_cast<int>(pictureBeforeMs_ - ms); };
    bool const isHammered = since(last.atMs) < kHammeringMs;
    int const lookedMs = front.number == shown_ ? since(shownSinceMs_) : 0;
    last.atMs = nowMs;
    bool const hasLooked = lookedMs >= (isHammered ? kHammeredLookMs[front.strikes] : kLookMs);
    bool const isSame = IsSame(strike, strike_) || (front.strikes == Front::kSkip && last.front);
    if (!isSame || hasLooked) strike_ = strike, last.front = front.number;
    return last.front == front.number;
}

bool DoubleStrikes::IsRepeatFor(Front const& front, std::uint32_t nowMs) {
    key_.atMs = nowMs;
    return key_.front == front.number;
}

void DoubleStrikes::Show(Front const& front, std::uint32_t nowMs) {
    if (front.number != shown_) shown_ = front.number, shownSinceMs_ = nowMs;
    pictureBeforeMs_ = pictureMs_;
    pictureMs_ = nowMs;
}

}  // namespace tarmavox
