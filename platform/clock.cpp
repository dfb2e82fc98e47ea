#include "platform/clock.h"

#include <chrono>
#include <ctime>
#include <thread>

#include "platform/time_zone.h"

namespace platform {

namespace {

using Steady = std::chrono::steady_clock;
Steady::time_point const programStart = Steady::now();

}  // namespace

std::uint32_t Milliseconds() {
    using namespace std::chrono;
    return static_cast<std::uint32_t>(duration_cast<milliseconds>(Steady::now() - programStart).count());
}

std::int64_t PerformanceCount() {
    using namespace std::chrono;
    // Whole seconds apart: the product with all nanoseconds would overflow after two hours.
    std::int64_t const ns = duration_cast<nanoseconds>(Steady::now() - programStart).count();
    constexpr std::int64_t kNsPerSecond = 1'000'000'000;
    return ns / kNsPerSecond * kCountsPerSecond + ns % kNsPerSecond * kCountsPerSecond / kNsPerSecond;
}

void SleepMs(int durationMs) {
    std::this_thread::sleep_for(std::chrono::milliseconds(durationMs));
}

std::int64_t SecondsSince1970() {
    return std::time(nullptr);
}

LocalTime Now() {
    return ToLocalTime(SecondsSince1970());
}

std::optional<std::int64_t> FromLocalTime(LocalTime const& time) {
    std::tm t{};
    t.tm_year = time.year - 1900, t.tm_mon = time.month - 1, t.tm_mday = time.day;
    t.tm_hour = time.hour, t.tm_min = time.minute, t.tm_sec = time.second, t.tm_isdst = -1;
    std::int64_t const seconds = std::mktime(&t);
    return t.tm_hour == time.hour && t.tm_min == time.minute ? std::optional(seconds) : std::nullopt;
}

LocalTime ToLocalTime(std::int64_t secondsSince1970) {
    std::time_t const seconds = secondsSince1970;
    std::tm t{};
    localtime_r(&seconds, &t);
    return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_wday, t.tm_hour, t.tm_min, t.tm_sec};
}

}  // namespace platform
