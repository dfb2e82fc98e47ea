// The packing of city files: literal packets of up to 127 bytes and runs of up to 128 equal bytes.
#pragma once

#include "game/base/bytes.h"

namespace tarmavox {

Bytes PackRuns(std::span<const std::byte> data);

// Fills the target, whose end keeps its values when the data is shorter. False when the packed data is
// damaged or goes on after the target is full.
bool UnpackRuns(std::span<const std::byte> packed, std::span<std::byte> target);

}  // namespace tarmavox
