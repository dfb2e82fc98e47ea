/*
 * Takes texture libraries through their whole life in memory: pictures are written to file bytes,
 * loaded, split into tiles or replaced by a page, and looked up again with GetTexture. Damaged
 * bytes and unsuitable pages must be turned down. Expected values are worked out from the position
 * of a texel in its picture.
 */
#include "game/engine/textures/texture.h"

#include <gtest/gtest.h>

#include <numeric>

#include "game/engine/engine_error.h"
#include "game/engine/textures/texture_file.h"

namespace tarmavox {
namespace {

// Missing texels become 0, so a test that cares only about sizes can leave them out.
TextureFilePicture Picture(std::uint32_t width, std::uint32_t height, std::vector<std::uint8_t> texels = {}) {
    texels.resize(width * height);
    return {width, height, 0, std::move(texels)};
}

// Every texel of the page tells its row, folded into a byte, plus its column.
TextureFilePicture Page() {
    TextureFilePicture page = Picture(256, 256);
    // Row 32, column 32 gives 32 * 3 + 32 = 128; higher sums wrap at 256.
    for (int i = 0; i < 256 * 256; ++i) page.texels[i] = static_cast<std::uint8_t>(i / 256 * 3 + i % 256);
    return page;
}

TEST(TextureTest, ALibraryComesBackFromItsFile) {
    std::vector<TextureFilePicture> const pictures{
        Picture(2, 3, {1, 2, 3, 4, 5, 6}), Picture(0, 0), {1, 1, 300, {9}}};
    Bytes const file = WriteTextureFile(pictures);
    EXPECT_EQ(ReadTextureFile(file), pictures);

    auto const library = LoadTextureLibrary(file);
    ASSERT_TRUE(library);
    Texture const* const first = GetTexture(*library, 0);
    EXPECT_EQ(first->texels[2 * first->pitch + 1], 6);
    EXPECT_EQ(GetTexture(*library, 2)->remapSelector, 300);
    EXPECT_EQ(GetTexture(*library, 3), nullptr);
    EXPECT_EQ(GetTexture(*library, PageTile(2, 0)), nullptr) << "a picture that isn't split has no tiles";
}

TEST(TextureTest, AShortenedFileIsRefused) {
    Bytes const file = WriteTextureFile(std::vector{Picture(2, 2), Picture(3, 1)});
    for (std::size_t length = 0; length < file.size(); ++length) {
        // Reset for each length, or the error left by the previous one would satisfy the check
        // below.
        SetEngineError(EngineError::None);
        EXPECT_FALSE(LoadTextureLibrary(std::span(file).first(length))) << length;
        EXPECT_EQ(LastEngineError(), EngineError::ShortRead);
    }
}

TEST(TextureTest, SizesBeyondTheFileAreRefusedBeforeAnythingIsAllocated) {
    Bytes file = WriteTextureFile(std::vector{Picture(2, 2)});
    // Both sizes become 0xFFFFFFFF, whose product wraps to 1 in 32 bits, so a careless size check
    // would let them pass.
    std::fill_n(file.begin() + 28, 8, std::byte{0xFF});  // width and height
    EXPECT_FALSE(LoadTextureLibrary(file));
}

TEST(TextureTest, APageSplitsIntoTiles) {
    auto const library =
        LoadTextureLibrary(WriteTextureFile(std::vector{Picture(1, 1), Page(), Picture(8, 8)}));
    struct {
        TileSize size;
        int tiles, tile, row, column;
    } const cases[] = {{TileSize::Side64, 16, 5, 64, 64},
                       {TileSize::Side128, 4, 2, 128, 0},
                       {TileSize::Side32, 64, 63, 224, 224}};
    // The same page is split anew each time. Tiles are numbered row by row: with side 64 there are
    // four to a row, so tile 5 starts at row 64, column 64. A tile points into the page's own
    // texels, hence the pitch of 256.
    for (auto const& c : cases) {
        ASSERT_TRUE(SplitTexturePage(*library, c.size, 1));
        Texture const* const tile = GetTexture(*library, PageTile(1, c.tile));
        ASSERT_TRUE(tile);
        EXPECT_EQ(tile->texels, GetTexture(*library, 1)->texels + c.row * 256 + c.column);
        EXPECT_EQ(tile->pitch, 256);
        // After the change from 16 tiles to 4, this also shows that the old tiles are gone.
        EXPECT_EQ(GetTexture(*library, PageTile(1, c.tiles)), nullptr);
    }
    EXPECT_FALSE(SplitTexturePage(*library, TileSize::Side32, 2)) << "too small";
    EXPECT_FALSE(SplitTexturePage(*library, TileSize::Side32, 3)) << "no such texture";
}

TEST(TextureTest, APageFileTakesThePlaceOfATexture) {
    auto const library = LoadTextureLibrary(WriteTextureFile(std::vector{Picture(1, 1), Picture(4, 4)}));
    ASSERT_TRUE(LoadTexturePage(WriteTextureFile(std::vector{Page()}), *library, TileSize::Side32, 1));
    // Eight tiles of side 32 fit in a row, so tile 9 starts at row 32, column 32.
    EXPECT_EQ(GetTexture(*library, PageTile(1, 9))->texels[0], 32 * 3 + 32);

    // Refused in turn for a picture of the wrong size, a second picture in the file, and an index
    // past the last texture.
    EXPECT_FALSE(
        LoadTexturePage(WriteTextureFile(std::vector{Picture(128, 128)}), *library, TileSize::Side32, 1));
    EXPECT_FALSE(
        LoadTexturePage(WriteTextureFile(std::vector{Page(), Page()}), *library, TileSize::Side32, 1));
    EXPECT_FALSE(LoadTexturePage(WriteTextureFile(std::vector{Page()}), *library, TileSize::Side32, 2));
}

TEST(TextureTest, TheMainColourIsTheMostFrequentTexel) {
    TextureFilePicture page = Page();
    // Puts 64 texels of 77 into the first tile of side 32, where any other value occurs at most
    // once per row, so 32 times at most. The next tile starts at column 32 and is untouched.
    std::fill_n(page.texels.begin(), 32, 77);
    std::fill_n(page.texels.begin() + 256, 32, 77);
    auto const library = LoadTextureLibrary(WriteTextureFile(std::vector{Picture(2, 2, {7, 3, 3, 7}), page}));
    // The split comes first, so that the tiles exist when PrepareForDistance runs.
    SplitTexturePage(*library, TileSize::Side32, 1);
    PrepareForDistance(*library);
    EXPECT_EQ(GetTexture(*library, 0)->mainColour, 3) << "the lower colour wins a tie";
    EXPECT_EQ(GetTexture(*library, PageTile(1, 0))->mainColour, 77);
    EXPECT_NE(GetTexture(*library, PageTile(1, 1))->mainColour, 77);
}

}  // namespace
}  // namespace tarmavox
