// What a vehicle drives on, or what has become of it.
#pragma once

#include "game/world/land/surface.h"

namespace tarmavox {

// The first kinds are those of SurfaceKind.
enum class VehicleState : int {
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
    kUpper = 12,  // on top of a building, or above a tunnel's mouth
    kPowerLine = 14,

    kDying = 15,
    kDead = 16,
    kWaitingToRespawn = 17,
    kOutOfPlay = 18,         // in the garage; another player's car before its first position
    kPlacementPending = 19,  // just out of the garage

    kBlocked = 20,
};

constexpr SurfaceKind ToSurfaceKind(VehicleState state) {
    return static_cast<SurfaceKind>(state);
}
constexpr bool IsWater(VehicleState state) {
    return state == VehicleState::kShore || state == VehicleState::kDeepWater;
}
constexpr bool IsInTunnel(VehicleState state) {
    return state == VehicleState::kTunnel || state == VehicleState::kTunnelMouth;
}
constexpr bool IsAlive(VehicleState state) {
    return state != VehicleState::kDying && state != VehicleState::kDead &&
           state != VehicleState::kWaitingToRespawn;
}

}  // namespace tarmavox
