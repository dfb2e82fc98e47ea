// Which body of the catalogue has which 3D model.
#pragma once

#include "game/base/unique_id.h"

namespace tarmavox {

// 418, the most common body, for anything that is no body.
int GetBodyModelId(UniqueId const& bodyItem);
// The none id when no body has that model.
UniqueId FindBodyItemByModel(int modelId);

}  // namespace tarmavox
