// What a weapon lets all players see and hear.
#pragma once

#include "game/base/vector.h"

namespace tarmavox {

// The sound 0 is none.
void PostExplosion(Vector3 const& position, int sizeA, int sizeB, int sound);
void PostSmoke(Vector3 const& position, int puffKind);
// Here at once, for the others by an event.
void PlayWorldSound(int sound, Vector3 const& position);

}  // namespace tarmavox
