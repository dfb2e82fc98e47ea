/*
 * Sets up picture files, a texture library and a body with two faces, and lets a CarSkin paint,
 * dent and restore that body. Each picture is filled with a single colour, so a test learns what
 * the skin did by counting texels of that colour in the texture that face 0 wears at the time. The
 * files lie in a temporary folder that serves as both data roots.
 */
#include "game/vehicles/car/car_skin.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>

#include "game/base/directories.h"
#include "platform/files.h"
#include "platform/surface.h"
#include "tests/base/temporary_folder.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

constexpr std::uint8_t kPaint = 10, kDent = 99;

void SavePicture(std::filesystem::path const& file, int width, int height, std::uint8_t color) {
    std::filesystem::create_directories(file.parent_path());
    platform::Surface picture(width, height);
    platform::Fill(picture, picture.Bounds(), color);
    platform::SaveBitmap(file, picture, {});
}

// Rectangles with their codes.
void SaveHotSpots(std::filesystem::path const& file,
                  std::vector<std::array<std::uint32_t, 5>> const& rectangles) {
    ByteWriter out;
    out.Tag("HSPT"_tag);
    // Three words follow the tag, the last of them the number of rectangles, and then come eight
    // words for each.
    for (std::uint32_t const word : {0u, 1u, static_cast<std::uint32_t>(rectangles.size())}) out.U32Le(word);
    for (auto const& [code, left, top, right, bottom] : rectangles)
        for (std::uint32_t const word : {0u, code, 1u, 2u, left, top, right, bottom}) out.U32Le(word);
    std::filesystem::create_directories(file.parent_path());
    platform::WriteFile(file, out.Data());
}

// A van's body: a roof that is painted and one window that isn't.
class CarSkinTest : public testing::Test {
protected:
    CarSkinTest() {
        std::filesystem::path const root = folder / "data";
        SetDataRoots(root, root);
        SavePicture(root / "bmp/damdecal.bmp", 256, 256, 1);
        SavePicture(root / "bmp/dam8.bmp", 256, 256, kDent);
        // Damage lies on the right side alone, at the top of the skin.
        SaveHotSpots(root / "resources/116.dat", {{4 | 2, 0, 0, 63, 9}});
        SaveHotSpots(root / "resources/122.dat", {{1, 0, 0, 99, 99}, {1, 90, 17, 109, 42}, {5, 0, 0, 9, 9}});
        SavePicture(root / "games/skins/van/flames.bmp", 128, 128, 20);
        SavePicture(root / "games/skins/van/huge.bmp", 512, 512, 20);
        SavePicture(root / "games/skins/secret.bmp", 128, 128, 20);

        auto library = std::make_unique<TextureLibrary>();
        library->entries.resize(90);
        // Entry 82 is the paint that the van wears when no picture is chosen. The library only
        // points at these texels, which belong to the fixture.
        texels.assign(64 * 64, kPaint);
        Texture& paint = library->entries[82].image;
        paint.texels = texels.data();
        paint.width = paint.height = paint.pitch = 64;
        SetGameTextures(std::move(library));

        Model model = Plate(9001, 10, 0, 0);
        AddFace(model, {{-1_fx, 5_fx, 1_fx}, {1_fx, 5_fx, 1_fx}, {1_fx, 5_fx, -1_fx}, {-1_fx, 5_fx, -1_fx}});
        constexpr Fixed kCorners[4][2] = {{0_fx, 0_fx}, {1_fx, 0_fx}, {1_fx, 1_fx}, {0_fx, 1_fx}};
        for (int i = 0; i < 4; ++i) model.faces[0].corners[i].texture = {kCorners[i][0], kCorners[i][1]};
        body = CreateObject(model);
        SetFaceTexture(body->faces[0], own);
    }
    // The library has to go first, because it points into texels, a member that is destroyed after
    // this body has run.
    ~CarSkinTest() override { SetGameTextures(nullptr); }

    int CountTexels(std::uint8_t color) const {
        Texture const& texture = *body->faces[0].texture;
        // Width times height in one run is right only where the pitch equals the width.
        return static_cast<int>(
            std::count(texture.texels, texture.texels + texture.width * texture.height, color));
    }

    TemporaryFolder folder;
    std::vector<std::uint8_t> texels, ownTexels = std::vector<std::uint8_t>(16 * 16, 3);
    // Keep ownTexels declared ahead of own: members are initialised in that order, and own takes
    // its pointer from it.
    Texture own{{ownTexels.data(), 16, 16, 16}};
    ObjectPtr body;
    CarSkin skin;
};

TEST_F(CarSkinTest, OnlyThePaintedFacesChange) {
    EXPECT_EQ(skin.Paint(*body, 422, "", false), CarSkin::Result::kOk);
    EXPECT_EQ(CountTexels(kPaint), 64 * 64);
    EXPECT_EQ(body->faces[1].texture, nullptr);
    EXPECT_EQ(skin.Paint(*body, 422, "flames.bmp", false), CarSkin::Result::kOk);
    EXPECT_EQ(CountTexels(20), 128 * 128);
    skin.RestoreBodyTexture(*body);
    EXPECT_EQ(body->faces[0].texture, &own);
}

TEST_F(CarSkinTest, WhatIsNoSkinIsRefused) {
    // A skin is put on first, to show that a refusal leaves it where it was.
    ASSERT_EQ(skin.Paint(*body, 422, "flames.bmp", false), CarSkin::Result::kOk);
    // secret.bmp does exist one folder above the van's, so the last two cases are refused for
    // their path and not for a missing file. Both kinds of slash are tried.
    struct {
        int model;
        char const* name;
        CarSkin::Result result;
    } const cases[] = {
        {423, "", CarSkin::Result::kRefused},
        {422, "nothing.bmp", CarSkin::Result::kNotFound},
        {422, "huge.bmp", CarSkin::Result::kRefused},
        {422, "..\\secret.bmp", CarSkin::Result::kRefused},
        {422, "../secret.bmp", CarSkin::Result::kRefused},
    };
    for (auto const& c : cases) EXPECT_EQ(skin.Paint(*body, c.model, c.name, false), c.result) << c.name;
    EXPECT_EQ(skin.Name(), "flames.bmp");
    EXPECT_EQ(CountTexels(20), 128 * 128);
}

TEST_F(CarSkinTest, HitsLeaveMarksUntilTheRepair) {
    skin.ApplyDamage(50, 0, 1);  // without paint nothing can be scratched
    ASSERT_EQ(skin.Paint(*body, 422, "", false), CarSkin::Result::kOk);
    skin.ApplyDamage(0, 1, 1);
    skin.ApplyDamage(10, 4, 1);  // the left side
    skin.ApplyDamage(50, 1, 5);  // there is no decal 9
    EXPECT_EQ(CountTexels(kDent), 0);
    skin.ApplyDamage(10, 1, 1);
    // The decal is the rectangle from 90, 17 to 109, 42 with both ends counted: 20 by 26, or 520
    // texels.
    EXPECT_EQ(CountTexels(kDent), 20 * 26);
    Texture const& texture = *body->faces[0].texture;
    // The mark belongs at the top of the skin, yet the first 32 of the 64 rows hold none of it, as
    // the rows are stored from the bottom up.
    EXPECT_EQ(std::count(texture.texels, texture.texels + 64 * 32, kDent), 0) << "paint begins at the bottom";
    // After a hundred hits, spread over sides 0 to 5 and kinds 1 to 8, the paint must still come
    // back whole.
    for (int i = 0; i < 100; ++i) skin.ApplyDamage(90, i % 6, 1 + i % 8);
    skin.ClearDamage();
    EXPECT_EQ(CountTexels(kPaint), 64 * 64);
}

}  // namespace
}  // namespace tarmavox
