// The numbers that players may tune while the game runs.
#pragma once

#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeTweakFile();

}  // namespace content
