// Hands models over to the engine's own records, which write them to their files.
#pragma once

#include <cstdint>

#include "content/models/model.h"
#include "game/engine/models/model_file.h"

namespace content {

// Throws when the model is too large for a file.
tarmavox::Model ToEngine(Model const& model, std::uint32_t id);

}  // namespace content
