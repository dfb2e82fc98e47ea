/*
 * Checks the step from world coordinates to tiles, 64 units to a side, and how many tiles a code's
 * piece or building takes along each side.
 */
#include "game/world/tiles.h"

#include <gtest/gtest.h>

#include "game/formats/tile_codes.h"

namespace tarmavox {
namespace {

TEST(TileTest, TheCityReachesFromItsWestAndNorthEdgeUpToZero) {
    // A tile's x grows with the world's, but its y grows as z falls: -8064 is 128 from the west
    // edge, which gives 2, and 8000 is 192 from the north edge, which gives 3. Beyond these edges
    // the result is rounded down, not towards zero.
    struct {
        Fixed x, z;
        Tile tile;
    } const cases[] = {
        {-8192_fx, 8192_fx, {0, 0}}, {Fixed::FromRaw(-1), Fixed::FromRaw(1), {127, 127}},
        {0_fx, 0_fx, {128, 128}},    {-8193_fx, 8193_fx, {-1, -1}},
        {-8064_fx, 8000_fx, {2, 3}},
    };
    for (auto const& c : cases)
        EXPECT_EQ(WorldToTile(c.x, c.z), c.tile) << c.x.ToDouble() << ", " << c.z.ToDouble();
}

TEST(TileTest, ATilesCentreLiesInIt) {
    for (Tile const tile : {Tile{0, 0}, Tile{127, 5}, Tile{200, 255}, Tile{-3, 60}}) {
        GroundPoint const centre = TileCentre(tile);
        EXPECT_EQ(WorldToTile(centre.x, centre.z), tile);
        // Half a tile on, the east edge belongs to the next tile but the north edge still to this
        // one.
        EXPECT_EQ(WorldToTile(centre.x + 32_fx, centre.z + 32_fx), (tile + Tile{1, 0}));
    }
}

TEST(TileTest, FootprintsOfPiecesAndBuildings) {
    struct {
        int code, side;
    } const cases[] = {
        {0, 1},   {72, 1},  {73, 2},  {80, 2},  {81, 1},  {100, 2}, {107, 2},
        {108, 1}, {111, 1}, {112, 1}, {140, 2}, {174, 3}, {198, 1}, {201, 4},
        {208, 3}, {215, 4}, {219, 1}, {235, 2}, {248, 3}, {251, 4}, {255, 4},
    };
    for (auto const& c : cases) EXPECT_EQ(GetTileFootprint(c.code), c.side) << c.code;
}

}  // namespace
}  // namespace tarmavox
