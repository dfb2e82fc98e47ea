// Texture library files and texture page files: 8-bit pictures, one after another. The content builder
// writes them with the same records that the game reads.
//
// All numbers are little-endian. A page file is a library file with one picture of 256 x 256.
//
//   16            four u32; the third is the number of pictures n
//   12 x n        a directory that nobody reads; zeros
//   each picture  u32 width, u32 height, u32 remap selector,
//                 height x u32 offset of each row from the first texel,
//                 width x height palette indices
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "game/base/bytes.h"

namespace tarmavox {

struct TextureFilePicture {
    std::uint32_t width = 0;
    std::uint32_t height = 0;
    // Only for colour tables that faces of type 11 look the picture below them up in: 0 sends every pixel
    // through the first row, n changes only the colour n & 255. Elsewhere 0.
    std::uint16_t remapSelector = 0;
    std::vector<std::uint8_t> texels;  // row by row from the top

    bool operator==(TextureFilePicture const&) const = default;
};

std::optional<std::vector<TextureFilePicture>> ReadTextureFile(std::span<std::byte const> file);
Bytes WriteTextureFile(std::span<TextureFilePicture const> pictures);

}  // namespace tarmavox
