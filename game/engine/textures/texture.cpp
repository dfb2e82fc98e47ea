/*
 * Keeps the game's pictures and finds them by id. LoadTextureLibrary copies all pictures into one
 * block, and a page can then be split into tiles, which are windows on its texels and not copies.
 * Splitting overwrites the tiles together with their main colours and links to smaller sizes, so
 * PrepareForDistance has to run after it, as after any change of texels.
 */
#include "game/engine/textures/texture.h"

#include <algorithm>
#include <array>

#include "game/engine/engine_error.h"
#include "game/engine/textures/texture_file.h"

namespace tarmavox {

namespace {

std::unique_ptr<TextureLibrary> gameTextures;

// The texture doesn't own its texels; the block that they lie in must outlive it.
Texture MakeTexture(std::uint8_t* texels, int width, int height, int pitch, TextureId id) {
    Texture texture;
    texture.texels = texture.canvas = texels;
    texture.width = width;
    texture.height = height;
    texture.pitch = pitch;
    texture.id = id;
    return texture;
}

void SplitIntoTiles(TextureLibrary::Entry& entry, std::uint8_t* page, TileSize size, int number) {
    int const side = static_cast<int>(size);
    int const tilesInRow = kPageSide / side;
    // Faces point to tiles: a page that is split again keeps them where they are.
    entry.tiles.resize(tilesInRow * tilesInRow);
    for (int i = 0; i < tilesInRow * tilesInRow; ++i) {
        // With 4 tiles in a row, tile 6 is in row 1 and column 2: it starts side whole rows down
        // and 2 * side texels across. Its pitch stays that of the page.
        std::uint8_t* const first = page + (i / tilesInRow * kPageSide + i % tilesInRow) * side;
        entry.tiles[i] = MakeTexture(first, side, side, kPageSide, PageTile(number, i));
    }
}

}  // namespace

std::unique_ptr<TextureLibrary> LoadTextureLibrary(std::span<std::byte const> file) {
    auto const pictures = ReadTextureFile(file);
    if (!pictures) {
        SetEngineError(EngineError::ShortRead);
        return nullptr;
    }

    // The sizes are added up first, so that the block is allocated once and the pointers into it
    // stay valid.
    std::size_t total = 0;
    std::size_t widest = 0;
    for (auto const& picture : *pictures) {
        total += picture.texels.size();
        widest = std::max<std::size_t>(widest, picture.width);
    }
    // Steps are rounded, so that a drawer may look one row above a picture or below it.
    std::size_t const margin = widest + 1;

    auto library = std::make_unique<TextureLibrary>();
    library->texels.resize(total + 2 * margin);
    std::uint8_t* next = library->texels.data() + margin;
    for (auto const& picture : *pictures) {
        std::ranges::copy(picture.texels, next);
        int const width = static_cast<int>(picture.width);
        // A picture's place in the file becomes its id.
        auto const number = static_cast<TextureId>(library->entries.size());
        Texture image = MakeTexture(next, width, static_cast<int>(picture.height), width, number);
        image.remapSelector = picture.remapSelector;
        library->entries.push_back({.image = image, .tiles = {}, .page = {}});
        next += picture.texels.size();
    }
    return library;
}

Texture* GetTexture(TextureLibrary& library, TextureId id) {
    std::size_t const number = TextureNumber(id);
    // Page 0 means that the number is a picture's own, otherwise it counts the tiles of that page.
    // A page that hasn't been split has no tiles, and the answer is null.
    if (std::size_t const page = TexturePage(id); page != 0) {
        if (page >= library.entries.size() || number >= library.entries[page].tiles.size()) return nullptr;
        return &library.entries[page].tiles[number];
    }
    return number < library.entries.size() ? &library.entries[number].image : nullptr;
}

bool SplitTexturePage(TextureLibrary& library, TileSize size, int number) {
    if (number < 0 || number >= static_cast<int>(library.entries.size())) return false;
    auto& entry = library.entries[number];
    if (entry.image.width != kPageSide || entry.image.height != kPageSide) return false;
    SplitIntoTiles(entry, entry.image.canvas, size, number);
    return true;
}

bool LoadTexturePage(std::span<std::byte const> file, TextureLibrary& library, TileSize size, int number) {
    if (number < 0 || number >= static_cast<int>(library.entries.size())) return false;
    auto pictures = ReadTextureFile(file);
    // The file must hold exactly one picture of a full page's size. The entry is touched only
    // after this test, so a failure leaves the old tiles in place.
    if (!pictures || pictures->size() != 1 || pictures->front().width != kPageSide ||
        pictures->front().height != kPageSide) {
        SetEngineError(EngineError::ShortRead);
        return false;
    }
    auto& entry = library.entries[number];
    // The entry takes over the texels, which the tiles will point into. This gives up the former
    // page's texels, so the tiles must be made anew at once. The entry's image keeps its own
    // texels.
    entry.page = std::move(pictures->front().texels);
    SplitIntoTiles(entry, entry.page.data(), size, number);
    return true;
}

// The lowest colour wins a tie.
std::uint8_t MostFrequentTexel(Texture const& texture) {
    std::array<int, 256> counts{};
    for (int row = 0; row < texture.height; ++row) {
        // Rows are a pitch apart but only the width is counted, so a tile's neighbours on the page
        // don't join in.
        std::uint8_t const* const first = texture.texels + row * texture.pitch;
        for (std::uint8_t const texel : std::span(first, texture.width)) ++counts[texel];
    }
    return static_cast<std::uint8_t>(std::ranges::max_element(counts) - counts.begin());
}

static void ComputeTextureMainColours(TextureLibrary& library) {
    for (auto& entry : library.entries) {
        entry.image.mainColour = MostFrequentTexel(entry.image);
        for (Texture& tile : entry.tiles) tile.mainColour = MostFrequentTexel(tile);
    }
}

void PrepareForDistance(TextureLibrary& library) {
    ComputeTextureMainColours(library);
    if (library.small) library.small->Make(library);
}

TextureLibrary* GameTextures() {
    return gameTextures.get();
}
void SetGameTextures(std::unique_ptr<TextureLibrary> library) {
    // The former library is destroyed here, and with it every texture that GetTexture has found in
    // it.
    gameTextures = std::move(library);
}

}  // namespace tarmavox
