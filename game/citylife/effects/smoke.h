// Puffs of smoke, spray and flame: each rises for two seconds.
#pragma once

#include "game/base/vector.h"

namespace tarmavox {

// Weapons and other players send these numbers. Any other one gives a pale puff.
namespace SmokeKind {
inline constexpr int kSpray = 0;
inline constexpr int kThick = 1;
inline constexpr int kCrackling = 2;  // a flame that is sometimes heard
inline constexpr int kLowSpray = 3;
inline constexpr int kThin = 4;
inline constexpr int kFlame = 5;
inline constexpr int kMist = 8;
inline constexpr int kGas = 9;
inline constexpr int kSlowFlame = 10;
inline constexpr int kPale = 11;
inline constexpr int kHangingThick = 100;
inline constexpr int kHanging = 101;
}  // namespace SmokeKind

inline constexpr int kMostPuffs = 100;

// Nothing happens while all puffs are in the air.
void SpawnSmokePuff(Vector3 const& position, int kind);
// The next puff above something that burns: flames and smoke in turn. `step` is the caller's place in that
// round.
void SpawnTrailPuff(Vector3 const& position, int& step);
// A puff of water that flies there in an arc.
void ThrowSpray(Vector3 const& from, Vector3 const& to);
int CountSmokePuffs();

// Called with the explosions' operations of the same kind.
void InitSmoke();
void FreeSmoke();
void ResetSmoke();
void UpdateSmoke();

}  // namespace tarmavox
