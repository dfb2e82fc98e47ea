// Pictures of every city tile, painted by formula. Grounds, zones and what lies below keep them; buildings
// and networks get photographs, see photographs.h.
#pragma once

#include <memory>

#include "winkivra/engine/object_set.h"

namespace content {

std::unique_ptr<winkivra::cEditableTileSet> Diagrams();

}  // namespace content
