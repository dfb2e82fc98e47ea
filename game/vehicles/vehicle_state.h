// What a vehicle stands on, and what has become of it.
#pragma once

namespace tarmavox {

// Players tell each other these numbers.
enum class Surface : int {
    kRoad = 0,
    kHighway = 1,
    kRail = 2,
    kBridge = 3,
    kYard = 4,  // the open ground of a building's tile
    kSlopedRoad = 5,
    kShore = 6,
    kDeepWater = 7,
    kOpenLand = 8,
    kOffCity = 9,
    kTunnel = 10,
    kTunnelMouth = 11,
    kUpper = 12,   // on top of a building, or above a tunnel's mouth
    kGarage = 13,  // the yard of a garage
    kPowerLine = 14,
};

enum class Life : int {
    kDriving,
    kDying,
    kDead,
    kWaitingToRespawn,
    kOutOfPlay,      // in the garage; another player's car before its first position
    kLeavingGarage,  // until it is out of the yard
};

constexpr bool IsWater(Surface surface) {
    return surface == Surface::kShore || surface == Surface::kDeepWater;
}
constexpr bool IsInTunnel(Surface surface) {
    return surface == Surface::kTunnel || surface == Surface::kTunnelMouth;
}
constexpr bool IsAlive(Life life) {
    return life != Life::kDying && life != Life::kDead && life != Life::kWaitingToRespawn;
}

}  // namespace tarmavox
