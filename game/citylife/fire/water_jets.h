// The jet of a fire engine, one drop a step. It is seen, and puts nothing out.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

struct FlameRecord;

// Both are true when it is time for another target: this one is gone, or has had enough for now.
bool SprayWaterAtFlame(FlameRecord const& flame, Fixed distance, CellItem const& engine, Vector3 const& aim);
bool SprayWaterAtObject(CellItem const& item, Fixed distance, CellItem const& engine, Vector3 const& aim);

}  // namespace tarmavox
