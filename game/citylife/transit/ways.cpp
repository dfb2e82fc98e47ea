/*
 * Finds how tiles lie to each other, and turns a vehicle's distance from the camera into the
 * volume of its looping sound.
 */
#include "game/citylife/transit/ways.h"

#include "game/engine/view.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

std::optional<Direction> DirectionBetween(Tile from, Tile to) {
    for (Direction direction = 0; direction < 4; ++direction)
        if (Neighbour(from, direction) == to) return direction;
    return std::nullopt;
}

bool IsAround(Vector3 const& position, Tile tile) {
    Tile const at = WorldToTile(position);
    return tile.x >= at.x - 1 && tile.x <= at.x + 1 && tile.y >= at.y - 1 && tile.y <= at.y + 1;
}

void Drone(int sound, Mover const* source) {
    constexpr int kSoftest = -4000;
    // No source counts as one out of hearing, which stops the sound. Halfway to kHearingDistance
    // the volume offset is -2000.
    Fixed const distance =
        source ? FixedFastLength(source->position - View().cameraPosition) : kHearingDistance;
    if (distance >= kHearingDistance || distance < 0_fx) {
        if (IsSoundPlaying(sound)) StopSound(sound);
        return;
    }
    PlaySoundAt(sound, source->position, PlayFlags::kLoop);
    SetSoundVolumeOffset(sound, (distance / kHearingDistance * kSoftest).Floor());
}

}  // namespace tarmavox
