/*
 * Picks the waiting caller who must go when a newcomer arrives, and gives out caller numbers that
 * aren't taken.
 */
#include "platform/network/callers.h"

#include <algorithm>

namespace platform {

std::optional<std::size_t> WhoMakesRoom(std::span<IpAddress const> waiting, IpAddress newcomer) {
    auto const howMany = [&](IpAddress address) { return std::ranges::count(waiting, address); };
    auto const numberOf = [&](auto one) { return static_cast<std::size_t>(one - waiting.begin()); };
    if (howMany(newcomer) >= kMostFromOneAddress) return numberOf(std::ranges::find(waiting, newcomer));
    if (waiting.size() < kMostCallers) return std::nullopt;
    // max_element returns the first of equals, so the oldest caller from the busiest address goes.
    return numberOf(std::ranges::max_element(waiting, {}, howMany));
}

std::uint32_t NextCallersId(std::uint32_t last, std::function<bool(std::uint32_t)> const& isTaken) {
    constexpr std::uint32_t kIds = 100'000;
    // After 100000 comes 1; 0 is never given out.
    do last = last % kIds + 1;
    while (isTaken(last));
    return last;
}

}  // namespace platform
