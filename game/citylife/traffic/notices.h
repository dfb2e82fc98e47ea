// What the road vehicles tell the mission event hook.
#pragma once

namespace tarmavox::CarNotice {

inline constexpr int kStillThere = 0;  // burning or halted
inline constexpr int kOnFire = 24, kHalted = 25, kFireEnded = 26, kHaltEnded = 27, kBurntOut = 28;
inline constexpr int kHorn = 33, kPulledBack = 38;
inline constexpr int kJam = 50;
inline constexpr int kHit = 52;

}  // namespace tarmavox::CarNotice
