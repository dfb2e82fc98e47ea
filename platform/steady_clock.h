// The time behind the clocks of clock.h, for what needs more than milliseconds.
#pragma once

#include <chrono>

namespace platform {

using SteadyTime = std::chrono::steady_clock::time_point;
SteadyTime SteadyNow();
void SleepUntil(SteadyTime time);

// For tests, which must not depend on how busy the machine is. While one lives, the time of its thread passes
// only by sleeping, and sleeping takes no real time.
class StandingClock {
public:
    StandingClock();
    ~StandingClock();
    StandingClock(StandingClock const&) = delete;
    StandingClock& operator=(StandingClock const&) = delete;
};

}  // namespace platform
