/*
 * Tells the time since the program's start and the time of day, and lets threads sleep. Counts and
 * sleeps go through SteadyNow and SleepUntil, so both obey a StandingClock, which stops time for
 * its own thread alone. The time of day comes from the system and takes no notice of it.
 */
#include "platform/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>
#include <thread>

#include "platform/steady_clock.h"
#include "platform/time_zone.h"

namespace platform {

namespace {

SteadyTime const programStart = std::chrono::steady_clock::now();
thread_local std::optional<SteadyTime> standingAt;

}  // namespace

SteadyTime SteadyNow() {
    return standingAt ? *standingAt : std::chrono::steady_clock::now();
}

void SleepUntil(SteadyTime time) {
    if (!standingAt) return std::this_thread::sleep_until(time);
    // Nobody waits: the standing time jumps to the end of the sleep, and never goes back if that
    // has passed already.
    standingAt = std::max(*standingAt, time);
}

StandingClock::StandingClock() {
    standingAt = SteadyNow();
}

StandingClock::~StandingClock() {
    standingAt.reset();
}

std::uint32_t Milliseconds() {
    using namespace std::chrono;
    return static_cast<std::uint32_t>(duration_cast<milliseconds>(SteadyNow() - programStart).count());
}

std::int64_t PerformanceCount() {
    using namespace std::chrono;
    // Whole seconds apart: the product with all nanoseconds would overflow after two hours.
    std::int64_t const ns = duration_cast<nanoseconds>(SteadyNow() - programStart).count();
    constexpr std::int64_t kNsPerSecond = 1'000'000'000;
    // After 1.5 seconds this is 1,193,182 + 596,591 = 1,789,773 counts.
    return ns / kNsPerSecond * kCountsPerSecond + ns % kNsPerSecond * kCountsPerSecond / kNsPerSecond;
}

void SleepMs(int durationMs) {
    SleepUntil(SteadyNow() + std::chrono::milliseconds(durationMs));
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
    // With -1 the library finds out itself whether summer time applies.
    t.tm_hour = time.hour, t.tm_min = time.minute, t.tm_sec = time.second, t.tm_isdst = -1;
    std::int64_t const seconds = std::mktime(&t);
    // mktime moves a time that the clocks skip in spring, such as 2:30, to another hour. The
    // changed fields give that away, and the result is nothing.
    return t.tm_hour == time.hour && t.tm_min == time.minute ? std::optional(seconds) : std::nullopt;
}

LocalTime ToLocalTime(std::int64_t secondsSince1970) {
    std::time_t const seconds = secondsSince1970;
    std::tm t{};
    localtime_r(&seconds, &t);
    return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_wday, t.tm_hour, t.tm_min, t.tm_sec};
}

}  // namespace platform
