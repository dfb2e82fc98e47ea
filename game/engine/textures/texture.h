// The 8-bit pictures that faces, sprites and the ground are painted with, and the library that keeps them.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "game/engine/drawers/drawer.h"
#include "game/engine/textures/small_textures.h"

namespace tarmavox {

// Names a texture of the library: the page's number in the high half and the tile's in the low half, or, with
// a high half of 0, the number of a whole texture.
using TextureId = std::uint32_t;
inline constexpr TextureId kNoTexture = 0xFFFFFFFF;
constexpr TextureId PageTile(int page, int tile) {
    return static_cast<TextureId>(page << 16 | tile);
}
constexpr int TexturePage(TextureId id) {
    return static_cast<int>(id >> 16);
}
constexpr int TextureNumber(TextureId id) {
    return static_cast<int>(id & 0xFFFF);
}

// A whole picture, or a square tile of a texture page. Texel value 0 is transparent where colours are keyed.
// Other code may make one of its own over texels that it paints itself.
struct Texture : TextureView {
    std::uint8_t* canvas = nullptr;  // the same texels, for code that repaints them
    std::uint8_t mainColour = 0;     // the most frequent texel: the colour of faces too far away for textures
    TextureId id = kNoTexture;       // its name in the library
};

inline constexpr int kPageSide = 256;

enum class TileSize : int { Side32 = 32, Side64 = 64, Side128 = 128 };

// Textures are numbered from 0 in the order of their file. Their addresses last as long as the library.
struct TextureLibrary {
    struct Entry {
        Texture image;
        std::vector<Texture> tiles;      // row by row, once the image has been split
        std::vector<std::uint8_t> page;  // the texels of a page that was loaded in the image's place
    };
    std::vector<Entry> entries;
    std::vector<std::uint8_t> texels;    // of all images
    std::optional<SmallTextures> small;  // none before somebody names the palette
};

// Reads a texture library file (see texture_file.h). Null, with LastEngineError() set, when it is damaged.
std::unique_ptr<TextureLibrary> LoadTextureLibrary(std::span<std::byte const> file);

// A whole texture or a tile; null for a name that the library doesn't have.
Texture* GetTexture(TextureLibrary& library, TextureId id);

// Divides a 256 x 256 texture into square tiles. False when there is no such texture or it has another size.
bool SplitTexturePage(TextureLibrary& library, TileSize size, int number);
// Puts a texture page file in the place of a texture and splits it.
bool LoadTexturePage(std::span<std::byte const> file, TextureLibrary& library, TileSize size, int number);

// What a texture's main colour should be.
std::uint8_t MostFrequentTexel(Texture const& texture);
// Finds what the distance shows of every texture: its main colour, and its smaller sizes if the library has
// them. To be called again when texels have changed.
void PrepareForDistance(TextureLibrary& library);

// The library that the game draws with; null until start-up has handed it over.
TextureLibrary* GameTextures();
void SetGameTextures(std::unique_ptr<TextureLibrary> library);

}  // namespace tarmavox
