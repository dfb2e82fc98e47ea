// When the next step of the world is due, and how far the present one has gone by.
#pragma once

#include <algorithm>
#include <cstdint>

#include "game/base/step.h"

namespace tarmavox {

// Time comes in milliseconds of a clock that wraps.
class StepClock {
public:
    // The world never goes on by more than half a second at once, however long a picture or a box has taken.
    static constexpr int kMostSteps = 10;

    // The number of steps since the last call.
    int TakeSteps(std::uint32_t nowMs) {
        lastAsked_ = nowMs;
        auto const elapsed = static_cast<std::int32_t>(nowMs - lastStep_);
        if (elapsed < 0 || elapsed > kMostSteps * kStepMs) {
            // The clock was set back, or the game has stood still.
            lastStep_ = nowMs;
            return elapsed < 0 ? 0 : kMostSteps;
        }
        int const steps = elapsed / kStepMs;
        lastStep_ += steps * kStepMs;
        return steps;
    }
    // The time since the last step as a share of a step.
    Fixed ShareGoneBy(std::uint32_t nowMs) const {
        auto const elapsed = static_cast<std::int32_t>(nowMs - lastStep_);
        return Fixed::FromInt(std::clamp(elapsed, 0, kStepMs)) / kStepMs;
    }
    // To be called while the world stands still: the time since the last call didn't go by.
    void Hold(std::uint32_t nowMs) {
        lastStep_ += nowMs - lastAsked_;
        lastAsked_ = nowMs;
    }
    // A step has just been done.
    void Restart(std::uint32_t nowMs) { lastStep_ = lastAsked_ = nowMs; }

private:
    std::uint32_t lastStep_ = 0, lastAsked_ = 0;
};

}  // namespace tarmavox
