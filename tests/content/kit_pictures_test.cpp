/*
 * Reads the kit's generated files back and checks what the editor and the game get from them. The
 * tile database goes through a temporary file, because the tile set loads from a path, while the
 * blank city is read straight from memory.
 */
#include <gtest/gtest.h>

#include "content/kit/kit_files.h"
#include "game/formats/city_file.h"
#include "platform/files.h"
#include "tests/base/temporary_folder.h"
#include "winkivra/engine/city_view.h"

namespace content {
namespace {

using namespace winkivra;

TEST(KitPicturesTest, EveryTileHasAPictureOfItsSize) {
    tarmavox::TemporaryFolder const folder;
    platform::WriteFile(folder / "tiles.db", MakeTilesDatabase());
    cEditableTileSet set;
    ASSERT_TRUE(set.mReadFromFile(folder / "tiles.db"));
    for (int zoom = 0; zoom <= 2; ++zoom) {
        for (int number = 1; number < 300; ++number) {
            // Each zoom has its own bank of shapes, and the number counts within the bank.
            Shape const& shape = set.mGetTile(kShapeBank * zoom + number);
            int const tiles = IsLargeHighwayPiece(number)   ? 2
                              : IsBetween(number, 112, 255) ? tarmavox::GetTileFootprint(number)
                                                            : 1;
            // A tile is 8, 16 or 32 pixels wide at zooms 0 to 2, so a large highway piece at zoom
            // 1 needs 2 * 16 = 32.
            EXPECT_EQ(shape.width, tiles * (8 << zoom)) << number;
            EXPECT_GT(shape.height, 1) << number;
        }
    }
}

TEST(KitPicturesTest, TheBlankCityIsFlatLand) {
    auto const city = tarmavox::ReadCityImage(MakeBlankCity(), "blank");
    ASSERT_TRUE(city);
    // A value-initialised map holds zeros throughout, so nothing may be built and no land raised.
    EXPECT_EQ(city->BuildMap, tarmavox::TileMap{});
    EXPECT_EQ(city->TerrainMap, tarmavox::TileMap{});
}

}  // namespace
}  // namespace content
