// The two steps in which the land is made. Both draw from one generator: the order of all draws is part of
// the result, and machines that disagree about it can't play together.
#pragma once

#include "game/base/random.h"
#include "game/world/land/terrain.h"

namespace tarmavox {

// The city's heights from its tiles, then hills beyond it.
void BuildHeights(Terrain& land, ClassicRandom& random);

// What the ground looks like, from water, shore and height. Levels the ground under roads and buildings.
void ClassifyGround(Terrain& land, ClassicRandom& random);

}  // namespace tarmavox
