// What one player may cost the programs of the others. The busiest fighter stays far below all of it, so
// whoever goes beyond is no player.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <utility>

namespace tarmavox::PlayerLimits {

// --- In the world ---
// Alive at once: ten full cans of oil, which dry up after eight minutes at most. His own program lays no
// more, either. All of eight players in one small town still leave its pictures quick; four times as much
// doesn't.
inline constexpr int kMostObjects = 500;
// That his wrecks have scattered and nobody has taken. There are no more of them before somebody does.
inline constexpr int kMostPacks = 500;

// --- What a host handles of his messages ---
// Six thousand records a second, and some twelve hundred in one picture. The rest waits. Six linked guns that
// hit three cars at once make 300 a second, all that stand on his oil 160, and every missile in the air 20:
// with fifty of those, he says 1500.
inline constexpr std::int64_t kBytesForEachMs = 300, kMostBytesAtOnce = 64 << 10;
// What he can say while his host stands still for ten seconds, or a dead line keeps it for half a minute.
inline constexpr std::size_t kMostBytesWaiting = 10'000 * kBytesForEachMs;
// What may be done a few times at once, and then once in each pause.
struct Allowance {
    std::uint32_t pauseMs, mostAtOnce;
};
// What somebody has used of one. The clock may come round.
class Account {
public:
    // Counts it, if there is one left.
    bool Use(Allowance const& allowance, std::uint32_t nowMs) {
        owedMs_ -= std::min(owedMs_, nowMs - std::exchange(countedAtMs_, nowMs));
        if (owedMs_ > (allowance.mostAtOnce - 1) * allowance.pauseMs) return false;
        owedMs_ += allowance.pauseMs;
        return true;
    }

private:
    std::uint32_t owedMs_ = 0, countedAtMs_ = 0;
};
// Chat lines, names and questions each go out by themselves. More aren't heard.
inline constexpr Allowance kTalk{200, 20};
// Packages and packs that he picks up. The host lays twenty new ones a second.
inline constexpr Allowance kTakings{500, 30};
// For which somebody gets a bounty.
inline constexpr Allowance kDeaths{3'000, 5};
// Each lies on all screens for two minutes. Whoever has left one looks at it for so long before he may come
// back.
inline constexpr Allowance kWrecks{1'500, 1};
// From one address, behind which a whole party may live: a caller is told of every package on the roads, and
// all players of each newcomer.
inline constexpr Allowance kWelcomes{100, 8};
inline constexpr Allowance kVisits{5'000, 20};

}  // namespace tarmavox::PlayerLimits
