/*
 * Checks that FitTexture gives a polygon a texture reduced to suit its size on the screen, and
 * rescales the corners' u and v to match. Fit lays the fixture's one picture on a rectangle and
 * returns the view chosen. The rewritten corners stay in the fixture for a test to read, until the
 * next Fit replaces them.
 */
#include "game/engine/textures/small_textures.h"

#include <gtest/gtest.h>

#include "game/engine/textures/texture.h"
#include "game/engine/textures/texture_file.h"

namespace tarmavox {
namespace {

// Texels 10 and 30 take turns from column to column; 20 lies between them.
class SmallTexturesTest : public testing::Test {
protected:
    static constexpr int kSide = 64;

    SmallTexturesTest() {
        TextureFilePicture picture{kSide, kSide, 0, std::vector<std::uint8_t>(kSide * kSide)};
        // The side is even, so the parity of i is that of the column: even columns hold 30, odd
        // ones 10.
        for (int i = 0; i < kSide * kSide; ++i) picture.texels[i] = i % 2 ? 10 : 30;
        library = LoadTextureLibrary(WriteTextureFile({&picture, 1}));
        platform::Palette colours{};
        colours[10] = {200, 0, 100}, colours[20] = {150, 50, 100}, colours[30] = {100, 100, 100};
        library->small.emplace(colours);
        PrepareForDistance(*library);
    }

    // The whole texture on a part of the screen.
    TextureView const* Fit(int width, int height, bool liesOnItsSide = false) {
        std::int32_t const right = width * kPixel, bottom = height * kPixel;
        Fixed const last = Fixed::FromInt(kSide);
        corners = {{0, 0, 9_fx, 0_fx, 0_fx},
                   {right, 0, 9_fx, last, 0_fx},
                   {right, bottom, 9_fx, last, last},
                   {0, bottom, 9_fx, 0_fx, last}};
        PolygonHeader polygon{corners, GetTexture(*library, 0)};
        FitTexture(polygon, corners, liesOnItsSide);
        return polygon.texture;
    }

    std::unique_ptr<TextureLibrary> library;
    std::vector<ScreenVertex> corners;
};

TEST_F(SmallTexturesTest, ATexelIsAboutAsLargeAsAPixel) {
    // Width and height are matched separately: 30 gives 32 and 15 gives 16, but 3 stops at 16 and
    // 200 at the full 64.
    struct {
        int width, height, textureWidth, textureHeight;
    } const cases[] = {{200, 200, 64, 64}, {64, 64, 64, 64}, {64, 30, 64, 32},
                       {64, 15, 64, 16},   {30, 64, 32, 64}, {3, 3, 16, 16}};
    for (auto const& c : cases) {
        TextureView const* const texture = Fit(c.width, c.height);
        EXPECT_EQ(std::pair(texture->width, texture->height), std::pair(c.textureWidth, c.textureHeight))
            << c.width << " x " << c.height;
        EXPECT_EQ(corners[2].u, Fixed::FromInt(c.textureWidth));
        EXPECT_EQ(corners[2].v, Fixed::FromInt(c.textureHeight));
    }
    // On its side, the texture's width follows the screen height of 30.
    EXPECT_EQ(Fit(64, 30, true)->width, 32);
}

TEST_F(SmallTexturesTest, NeighboursAreMixed) {
    // Halving the height joins equal texels of one column, so 30 stays; halving the width joins 30
    // with 10, giving 20.
    EXPECT_EQ(Fit(64, 30)->texels[0], 30);
    EXPECT_EQ(Fit(30, 64)->texels[0], 20);
}

TEST_F(SmallTexturesTest, APageInThePlaceOfASmallerImageHasItsSizesToo) {
    TextureFilePicture const page{kPageSide, kPageSide, 0,
                                  std::vector<std::uint8_t>(kPageSide * kPageSide, 30)};
    ASSERT_TRUE(LoadTexturePage(WriteTextureFile({&page, 1}), *library, TileSize::Side32, 0));
    PrepareForDistance(*library);
    // The replaced picture would give 20 when narrowed, so 30 must come from the page.
    EXPECT_EQ(library->entries[0].tiles.back().lower->narrower->texels[0], 30);
}

}  // namespace
}  // namespace tarmavox
