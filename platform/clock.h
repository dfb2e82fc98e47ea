// The two clocks of the game, and the time of day.
#pragma once

#include <cstdint>

namespace platform {

// Since the program's start; wraps like any 32-bit number, so compare differences.
std::uint32_t Milliseconds();

// The rate for which the game's raw thresholds were made.
inline constexpr std::int64_t kCountsPerSecond = 1'193'182;
std::int64_t PerformanceCount();

void SleepMs(int durationMs);

struct LocalTime {
    int year, month, day, weekday, hour, minute, second;  // month 1-12, weekday 0 = Sunday
};
LocalTime Now();

}  // namespace platform
