/*
 * Checks the lists that ListVisibleTiles makes, which are in drawing order: what is far comes
 * first and what hides it later. The fixture fills a flat city with large buildings, and each test
 * asks for the view of one or more eyes from EyeAt. Places in a list are compared by the address
 * of the CityCell, because a building that is drawn whole may be listed under another of its
 * tiles.
 */
#include "game/world/view/visible_tiles.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// Heading 0 looks along +z, towards smaller tile y, and a positive pitch looks down. The ground is
// taken to be at 160. Standing off the tile's centre, the eye has lines of sight at 45 degrees
// that miss the corners of the tiles.
Eye EyeAt(Tile tile, double headingDegrees, double pitchDegrees = 0, int height = 10) {
    double const heading = headingDegrees * M_PI / 180, pitch = pitchDegrees * M_PI / 180;
    GroundPoint const centre = TileCentre(tile);
    Eye eye;
    eye.position = {centre.x + 5_fx, Fixed::FromInt(160 + height), centre.z - 3_fx};
    eye.direction = {Fixed::FromDouble(std::sin(heading) * std::cos(pitch)),
                     Fixed::FromDouble(-std::sin(pitch)),
                     Fixed::FromDouble(std::cos(heading) * std::cos(pitch))};
    eye.heightAboveGround = height;
    eye.windowSide = 25;
    return eye;
}

class VisibleTilesTest : public testing::Test {
protected:
    VisibleTilesTest() {
        auto city = FlatCity();
        // The columns are 7 apart, which the sides of 4 and 3 fill. The rows are 6 apart, so
        // streets stay free between them.
        for (int x = 30; x < 90; x += 7) {
            for (int y = 30; y < 90; y += 6) {
                PlaceBuilding(*city, {x, y}, 201, 4);
                PlaceBuilding(*city, {x + 4, y + 1}, 174, 3);
            }
        }
        SetCity(*city);
        BuildTerrain();
        BuildCellGrid();
    }
    // Made before the constructor's body runs, so the models are there when the city is built.
    TestModels models_;
};

// Follows lines of sight from the camera: whatever they pass later must have been drawn before.
TEST_F(VisibleTilesTest, WhatHidesIsDrawnAfterWhatIsHidden) {
    struct {
        int pitch, height, halfAngle, distance;  // what the picture shows of the ground around the camera
    } constexpr kViews[]{{0, 10, 29, 11 * 64}, {55, 100, 60, 250}, {75, 200, 175, 60}, {90, 200, 180, 80}};
    for (auto const& view : kViews) {
        for (Tile const camera : {Tile{58, 58}, Tile{58, 59}, Tile{51, 64}, Tile{10, 60}, Tile{29, 31}}) {
            for (int heading = 0; heading < 360; heading += 15) {
                Eye const eye = EyeAt(camera, heading, view.pitch, view.height);
                std::vector<Tile> tiles;
                ListVisibleTiles(eye, tiles);
                std::map<CityCell const*, int> order;
                // A cell that is listed more than once counts with its last place.
                for (std::size_t i = 0; i < tiles.size(); ++i) order[&CellAt(tiles[i])] = static_cast<int>(i);
                for (int turn = -view.halfAngle; turn <= view.halfAngle; ++turn) {
                    double const angle = (heading + turn) * M_PI / 180;
                    // One beyond the last place, so the first tile of a line passes wherever it is
                    // listed.
                    int before = static_cast<int>(tiles.size());
                    // Steps of 4 units are sixteen to a tile, so a line often meets the same cell
                    // again. That is why an equal place passes below.
                    for (double distance = 0; distance < view.distance; distance += 4) {
                        Tile const tile =
                            WorldToTile(eye.position.x + Fixed::FromDouble(distance * std::sin(angle)),
                                        eye.position.z + Fixed::FromDouble(distance * std::cos(angle)));
                        auto const found = order.find(&CellAt(tile));
                        ASSERT_NE(found, order.end()) << "missing " << tile.x << ", " << tile.y << " at "
                                                      << heading << ", " << view.pitch;
                        ASSERT_LE(found->second, before)
                            << tile.x << ", " << tile.y << " at " << heading << ", " << view.pitch;
                        before = found->second;
                    }
                }
            }
        }
    }
}

// Seen from above their yard, each of the four hides a part of the next.
TEST_F(VisibleTilesTest, ARingOfBuildingsIsBrokenByOneInPieces) {
    auto city = FlatCity();
    constexpr Tile kYard{60, 60};
    // Offsets of each building's tile with the smallest x and y. The first covers x from -1 to 0
    // and y from -2 to -1, and so touches the yard from the north. Together they leave only the
    // yard free.
    for (Tile const corner : {Tile{-1, -2}, Tile{1, -1}, Tile{0, 1}, Tile{-2, 0}})
        PlaceBuilding(*city, kYard + corner, 140, 2);
    SetCity(*city);
    BuildTerrain();
    BuildCellGrid();
    std::vector<Tile> tiles;
    for (int heading = 0; heading < 360; heading += 45) {
        // The vector is used again for each heading, so the count of 4 below also needs the old
        // list to be replaced.
        ListVisibleTiles(EyeAt(kYard, heading, 85, 200), tiles);
        auto const placeOf = [&](Tile tile) {
            auto const listed = std::ranges::find(tiles, tile);
            // A whole building is found by its cell, a tile of one in pieces by itself.
            return IsDrawnWhole(CellAt(tile))
                       ? std::ranges::find(tiles, &CellAt(tile), [](Tile other) { return &CellAt(other); })
                       : listed;
        };
        // From each building's end to the side of the next.
        struct {
            Tile hides, isHidden;
        } constexpr kCorners[]{{{0, -1}, {1, -1}}, {{1, 0}, {1, 1}}, {{0, 1}, {-1, 1}}, {{-1, 0}, {-1, -1}}};
        // The four pairs form a circle, which no order of whole buildings can satisfy. With one in
        // pieces, its two ends can have different places in the list.
        for (auto const& [hides, isHidden] : kCorners)
            EXPECT_LT(placeOf(kYard + isHidden), placeOf(kYard + hides)) << heading;
        auto const isInPieces = [](Tile tile) { return (CellAt(tile).flags & CellFlag::kInPieces) != 0; };
        EXPECT_EQ(std::ranges::count_if(tiles, isInPieces), 4) << "the tiles of one";
    }
    // Being in pieces is kept in the cells, not in the list, so a view from elsewhere has to leave
    // these two whole.
    ListVisibleTiles(EyeAt({30, 30}, 0), tiles);
    EXPECT_TRUE(IsDrawnWhole(CellAt(kYard + Tile{1, 0})) && IsDrawnWhole(CellAt(kYard + Tile{0, 1})));
}

TEST_F(VisibleTilesTest, LargeBuildingsAreListedOnce) {
    std::vector<Tile> tiles;
    ListVisibleTiles(EyeAt({58, 59}, 45), tiles);
    std::map<CityCell const*, int> count;
    for (Tile const tile : tiles) ++count[&CellAt(tile)];
    for (auto const& [cell, times] : count) EXPECT_EQ(times, 1);
}

}  // namespace
}  // namespace tarmavox
