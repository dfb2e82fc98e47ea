// Explosions: a fireball of nine pictures that throws sparks and scrap.
#pragma once

#include <cstdint>
#include <optional>

#include "game/base/vector.h"

namespace tarmavox {

inline constexpr int kMostExplosions = 20;
// In an explosion's size word. Its low five bits say how far the sparks fly.
inline constexpr std::uint32_t kNoSparks = 0x80000000;

// On this machine only, and without a sound. Nothing happens while all explosions are going off.
void SpawnExplosion(Vector3 const& position, std::uint32_t sizeWord, int incident = -1);
int CountExplosions();

struct NearbyExplosion {
    Fixed distance;  // from the camera
    int picture;     // 0 to 9
};
// The one that was nearest to the camera in the last step.
std::optional<NearbyExplosion> GetNearbyExplosion();

// Of explosions and smoke. Once the models have been loaded, and before they are freed.
void InitEffectPools();
void FreeEffectPools();
void ResetEffectPools();
void UpdateEffects();

}  // namespace tarmavox
