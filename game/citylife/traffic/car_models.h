// What the city's ordinary cars look like.
#pragma once

#include "game/base/random.h"
#include "game/engine/models/object.h"

namespace tarmavox {

bool IsOrdinaryCarModel(int model);
int PickOrdinaryCarModel(ClassicRandom& random);
// Gives the body of an ordinary car another colour.
void Repaint(VRObject& car, int model, ClassicRandom& random);

}  // namespace tarmavox
