#include "platform/network/callers.h"

#include <algorithm>

namespace platform {

std::size_t WhoMakesRoom(std::span<IpAddress const> waiting) {
    auto const howMany = [&](IpAddress address) { return std::ranges::count(waiting, address); };
    return static_cast<std::size_t>(std::ranges::max_element(waiting, {}, howMany) - waiting.begin());
}

std::uint32_t NextCallersId(std::uint32_t last, std::function<bool(std::uint32_t)> const& isTaken) {
    constexpr std::uint32_t kIds = 100'000;
    do last = last % kIds + 1;
    while (isTaken(last));
    return last;
}

}  // namespace platform
