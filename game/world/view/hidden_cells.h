// Leaving out cells that the picture doesn't show.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

// The answer is kept in the cell's flags until CellFlag::kVisibilityKnown is cleared.
bool IsCellHidden(CityCell& cell, int cameraHeight);

}  // namespace tarmavox
