/*
 * Loads a sky with its picture and texture pages over a prepared texture library and checks that
 * the pages replace those already there, whatever tiles they were split into. A second sky whose
 * picture is one row short must be refused.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "game/base/directories.h"
#include "game/display/sky_image.h"
#include "game/engine/textures/texture.h"
#include "game/engine/textures/texture_file.h"
#include "tests/display/screen_fixture.h"

namespace tarmavox {
namespace {

TextureFilePicture Filled(std::uint32_t width, std::uint32_t height, int color) {
    return {width, height, 0, std::vector<std::uint8_t>(width * height, static_cast<std::uint8_t>(color))};
}

// The first picture counts as one of the pages. With 12 pages and colour 100, eleven pages follow
// it, filled with 101 to 111.
std::vector<TextureFilePicture> Pictures(TextureFilePicture first, int pages, int color) {
    std::vector<TextureFilePicture> pictures{std::move(first)};
    for (int i = 1; i < pages; ++i) pictures.push_back(Filled(256, 256, color + i));
    return pictures;
}

TEST_F(ScreenTest, TheSkyBringsTheTexturesOfItsHour) {
    auto const save = [](std::string const& name, auto const& pictures) {
        platform::WriteFile(GetSavePath(DirBitmaps, name), WriteTextureFile(pictures));
    };
    save("sky.bmp", Pictures(Filled(640, 200, 7), 12, 100));
    save("skydark.bmp", Pictures(Filled(640, 199, 8), 12, 200));

    SetGameTextures(LoadTextureLibrary(WriteTextureFile(Pictures(Filled(256, 256, 1), 60, 0))));
    SplitTexturePage(*GameTextures(), TileSize::Side32, 2);
    auto const ground = Pictures(Filled(256, 256, 9), 1, 0);
    LoadTexturePage(WriteTextureFile(ground), *GameTextures(), TileSize::Side64, 20);

    SkyImage sky(false);
    EXPECT_EQ(sky.Pixels().Row(199)[639], 7);
    // Page 2 was split into 8 by 8 tiles, so 63 is its last one; it has to get its texels from the
    // sky's first page.
    EXPECT_EQ(GetTexture(*GameTextures(), PageTile(2, 63))->texels[0], 101);
    EXPECT_EQ(GetTexture(*GameTextures(), PageTile(20, 0))->texels[0], 104);
    EXPECT_EQ(GetTexture(*GameTextures(), 58)->mainColour, 111);
    EXPECT_FALSE(sky.SetSky(true));  // too low
    EXPECT_EQ(sky.Pixels().Row(0)[0], 7);
    // The library is shared by the whole program, so later tests mustn't find this one.
    SetGameTextures(nullptr);
}

}  // namespace
}  // namespace tarmavox
