// Between the machine's wall clock and seconds since 1970, by the system's zone and summer time.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/clock.h"

namespace platform {

std::int64_t SecondsSince1970();
LocalTime ToLocalTime(std::int64_t secondsSince1970);
// Nothing for an hour that the change to summer time leaves out. The weekday isn't looked at.
std::optional<std::int64_t> FromLocalTime(LocalTime const& time);

}  // namespace platform
