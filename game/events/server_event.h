// The record in which everything that all players must learn travels through the game server.
#pragma once

#include <array>
#include <cstdint>

namespace tarmavox {

// The numbers are the same in every player's program.
enum class EventKind : std::uint32_t {
    kNone = 0,
    kDriverState = 1,
    kVehiclePosition,
    kIdentifyPlayer,
    kPickupRequest,
    kDeliveryReport,
    kPickupGranted,
    kDeliveryNotice,
    kPackagePlaced,
    kStartPlay,
    kPlayerDropped,
    kSpare,
    kApplyVehicleSpec,
    kSmokePuff,
    kExplosion,
    kObjectCreated,
    kObjectState,
    kObjectRemoved,
    kVehicleHit,
    kVehicleModel,
    kVehicleSkin,
    kDemolition,
    kAmmoPackPlaced,
    kAmmoPackClaim,
    kAmmoPackCollected,
    kAmmoPackRemoved,
    kKill,
    kDynamicObjectDamaged,
    kStaticObjectDamaged,
    kWeaponFlash,
    kPlaySoundAt,
    kStopSound,
    kFire,
    kWreckAtRest,
};

struct ServerEvent {
    std::uint32_t origin = 0;  // the player whose program posted it; filled in by the server
    std::uint32_t sender = 0;  // the player whose program sent it last
    EventKind kind = EventKind::kNone;
    std::array<std::uint32_t, 10> data{};  // what they mean belongs to the kind

    bool operator==(ServerEvent const&) const = default;
};

}  // namespace tarmavox
