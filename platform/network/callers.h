// Whoever has called a host and said nothing yet is a stranger, on every transport: he costs little, and
// takes no player's place.
#pragma once

#include <span>

#include "platform/network/addresses.h"

namespace platform {

// In all, and from one address, behind which a whole party may live.
inline constexpr std::size_t kMostCallers = 256;
inline constexpr std::ptrdiff_t kMostFromOneAddress = 16;
// Nobody begins with more than his name and some records.
inline constexpr std::size_t kLongestFirstWord = 16 << 10;

// Who of those that wait makes room for one more, if any has to: the oldest from the newcomer's address when
// it has sent too many, else from the one that has sent most. The oldest comes first.
std::optional<std::size_t> WhoMakesRoom(std::span<IpAddress const> waiting, IpAddress newcomer);

// They count 1, 2, 3 ... and come round long before anything that is numbered by its player runs out of
// numbers.
std::uint32_t NextCallersId(std::uint32_t last, std::function<bool(std::uint32_t)> const& isTaken);

}  // namespace platform
