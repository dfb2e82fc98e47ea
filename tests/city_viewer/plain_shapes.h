// Simple pictures for every city tile, drawn by code: enough to see what stands where.
#pragma once

#include <memory>

#include "winkivra/engine/object_set.h"

namespace winkivra {

std::unique_ptr<cEditableTileSet> PlainShapes();

}  // namespace winkivra
