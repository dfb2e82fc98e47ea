#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "content/textures/ground.h"
#include "content/textures/library.h"
#include "game/engine/textures/texture_file.h"

namespace content {
namespace {

// How much neighbouring texels differ along two columns, on average. A flower counts no more than a blade.
double Jump(Picture const& left, int leftColumn, Picture const& right, int rightColumn) {
    double sum = 0;
    for (int y = 0; y < left.height; ++y)
        sum += std::min(3, std::abs(left.At(leftColumn, y) - right.At(rightColumn, y)));
    return sum / left.height;
}

TEST(GroundTest, TilesOfOneBandJoinWithoutASeam) {
    for (int band = 16; band < 112; band += 16) {
        Picture const tile = PaintGroundClass(band, Hour::Day);
        EXPECT_LT(Jump(tile, 31, tile, 0), 2 * Jump(tile, 15, tile, 16) + 1) << band;
    }
}

// The shore's line leaves a tile where the next one takes it up.
TEST(GroundTest, ShoresContinueOnTheNextTile) {
    constexpr int waterAbove = 16 + 1;
    Picture const shore = PaintGroundClass(waterAbove, Hour::Day);
    auto const isSand = [&](int x, int y) { return shore.At(x, y) >= 208 && shore.At(x, y) < 224; };
    int changes = 0;
    for (int y = 0; y < 32; ++y) changes += isSand(0, y) != isSand(31, y);
    EXPECT_LE(changes, 3);
}

TEST(SkyTest, BothSkyFilesBringTheBackdropAndElevenPages) {
    for (Hour const hour : {Hour::Day, Hour::Night}) {
        auto const pictures = tarmavox::ReadTextureFile(MakeSkyFile(hour)).value();
        ASSERT_EQ(pictures.size(), 12u);
        EXPECT_EQ(pictures[0].width, 640u);
        EXPECT_EQ(pictures[0].height, 200u);
        for (std::size_t page = 1; page < 12; ++page)
            EXPECT_EQ(pictures[page].width * pictures[page].height, 65'536u);
    }
}

}  // namespace
}  // namespace content
