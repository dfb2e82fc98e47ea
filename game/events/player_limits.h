// What one player may cost the programs of the others. The busiest fighter stays far below all of it, so
// whoever goes beyond is no player.
#pragma once

#include <cstddef>
#include <cstdint>

namespace tarmavox::PlayerLimits {

// --- In the world ---
// Alive at once. A car with ten oil nozzles leaves some hundred puddles.
inline constexpr int kMostObjects = 2000;
// That his wrecks have scattered and nobody has taken. There are no more of them before somebody does.
inline constexpr int kMostPacks = 500;

// --- What a host handles of his messages ---
// Three thousand records a second, and some six hundred in one picture. The rest waits.
inline constexpr std::int64_t kBytesForEachMs = 150, kMostBytesAtOnce = 32 << 10;
// What he can say while his host stands still for ten seconds.
inline constexpr std::size_t kMostBytesWaiting = 10'000 * kBytesForEachMs;
// What may be done a few times at once, and then once in each pause.
struct Allowance {
    std::uint32_t pauseMs, mostAtOnce;
};
// Chat lines, names and questions each go out by themselves. More aren't heard.
inline constexpr Allowance kTalk{200, 20};
// From one address, behind which a whole party may live: all players are told of each newcomer.
inline constexpr Allowance kVisits{10'000, 10};

}  // namespace tarmavox::PlayerLimits
