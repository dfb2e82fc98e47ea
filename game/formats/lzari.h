// The one compressor of the game: courses, network cities, and what is sent between players.
#pragma once

#include <optional>
#include <span>

#include "game/base/bytes.h"

namespace tarmavox {

Bytes LzariCompress(std::span<const std::byte> data);

// Nothing when the packed bytes are damaged, end too early, or would give more than sizeLimit bytes.
std::optional<Bytes> LzariExpand(std::span<const std::byte> packed, std::size_t sizeLimit);

}  // namespace tarmavox
