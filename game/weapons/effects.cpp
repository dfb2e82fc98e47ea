/*
 * Packs explosions and smoke into server events and posts them; a sound is posted for the others
 * and also played here directly.
 */
#include "game/weapons/effects.h"

#include "game/sound/sound_events.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

// Coordinates travel as raw fixed-point bits in slots 1 to 3, so no precision is lost. Slots from
// 4 on belong to the kind of event: two sizes and a sound for an explosion, the puff kind for
// smoke.
ServerEvent EventAt(EventKind kind, Vector3 const& position) {
    ServerEvent event;
    event.kind = kind;
    event.data[1] = static_cast<std::uint32_t>(position.x.Raw());
    event.data[2] = static_cast<std::uint32_t>(position.y.Raw());
    event.data[3] = static_cast<std::uint32_t>(position.z.Raw());
    return event;
}

}  // namespace

void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound) {
    ServerEvent event = EventAt(EventKind::kExplosion, position);
    event.data[4] = static_cast<std::uint32_t>(sizeA);
    event.data[5] = static_cast<std::uint32_t>(sizeB);
    event.data[6] = static_cast<std::uint32_t>(sound);
    Above().server->PostEvent(event);
}

void PostSmoke(Vector3 const& position, int puffKind) {
    ServerEvent event = EventAt(EventKind::kSmokePuff, position);
    event.data[4] = static_cast<std::uint32_t>(puffKind);
    Above().server->PostEvent(event);
}

void PlayWorldSound(int sound, Vector3 const& position) {
    TarmavoxSounds::PostPlaySoundAt(sound, position, PlayFlags::kRestart);
    PlaySoundAt(sound, position, PlayFlags::kRestart);
}

}  // namespace tarmavox
