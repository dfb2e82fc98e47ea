// Sound in a quarter of its size: four bits a sample, which tell how far it is from the one before.
#pragma once

#include <vector>

#include "content/sound/wave.h"

namespace content {

constexpr int kPackedBlockBytes = 512;
constexpr int kPackedBlockSamples = (kPackedBlockBytes - 4) * 2 + 1;

// Blocks of equal size; the last one ends in silence.
std::vector<tarmavox::Bytes> PackSound(sound::Wave const& sound);

}  // namespace content
