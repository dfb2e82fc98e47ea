// What a hit leaves on the paint of a car: decals, how they mix with it, and where they may lie.
#pragma once

#include "content/models/bodies.h"
#include "game/base/bytes.h"

namespace content {

// The decals' texels are rows of the blend table, whose columns are the colours of the paint below.
tarmavox::Bytes MakeDecals();
tarmavox::Bytes MakeBlendTable();
// Where the decals lie in their picture.
tarmavox::Bytes MakeDecalMap();
// The zones of a skin: 4 is right, 8 left, 1 front and 2 rear.
tarmavox::Bytes MakeDamageZones(BodyKind kind);

}  // namespace content
