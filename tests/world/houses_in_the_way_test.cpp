/*
 * Stands houses and a highway between an eye and a car and reads from the cells' leftOut flags
 * which of them HousesInTheWay takes away. Each look calls PutBack and then LeaveOut with a step
 * number that never falls, and what the object remembers between looks decides when a house
 * returns. The city is set before the terrain and the cell grid are built, and the flags are read
 * from that grid.
 */
#include "game/world/view/houses_in_the_way.h"

#include <gtest/gtest.h>

#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

TEST(HousesInTheWayTest, OnlyWhatHidesTheCarGoesAndItComesBackAfterAMoment) {
    constexpr int kHighway = 73, kSmallHouse = 112, kLargeHouse = 150;
    TestModels const models;
    auto const city = FlatCity();
    city->BuildMap[10][10] = kSmallHouse;
    // Covers 12,10 to 13,11. The flag is checked on 13,11, which lies off the line of sight along
    // y 10, so the whole building must go, not just the tiles the line crosses.
    PlaceBuilding(*city, {12, 10}, kLargeHouse, 2);
    city->BuildMap[11][10] = kHighway;
    city->BuildMap[10][12] = kSmallHouse;
    SetCity(*city);
    BuildTerrain();
    BuildCellGrid();
    auto const at = [](Tile tile, int height) {
        GroundPoint const centre = TileCentre(tile);
        return Vector3{centre.x, Fixed::FromInt(height), centre.z};
    };
    auto const isAway = [](Tile tile) { return (CellAt(tile).leftOut & ModelUse::kHouse) != 0; };

    HousesInTheWay houses;
    // The large house last hides the car at step 0. At step 5 the car stands before it at x 11,
    // yet the house is still away; by step 31 it is back. The small house, last in the way at step
    // 31, is back by step 62.
    struct {
        char const* what;
        int step;
        Vector3 eye, car;
        bool smallIsAway, largeIsAway;
    } const pictures[]{
        {"the car is behind both", 0, at({8, 10}, 180), at({15, 10}, 162), true, true},
        {"it has come out between them", 5, at({8, 10}, 180), at({11, 10}, 162), true, true},
        {"a moment later", 31, at({8, 10}, 180), at({11, 10}, 162), true, false},
        {"from above both", 62, at({8, 10}, 500), at({15, 10}, 162), false, false},
    };
    for (auto const& picture : pictures) {
        houses.PutBack();
        houses.LeaveOut(picture.eye, picture.car, picture.step);
        EXPECT_EQ(isAway({10, 10}), picture.smallIsAway) << picture.what;
        EXPECT_EQ(isAway({13, 11}), picture.largeIsAway) << picture.what;
        EXPECT_FALSE(isAway({10, 12})) << "beside the way: " << picture.what;
        EXPECT_EQ(CellAt({11, 10}).leftOut, 0u) << "a highway: " << picture.what;
    }
    // Takes the small house away once more, so that the next line shows PutBack alone bringing it
    // back, without another LeaveOut.
    houses.LeaveOut(pictures[0].eye, pictures[0].car, 70);
    houses.PutBack();
    EXPECT_FALSE(isAway({10, 10})) << "for who sits in the car";

    // Somebody pushes along a wall, and the eye swings behind him.
    HousesInTheWay swinging;
    int comings = 0;
    // Compares the flag before PutBack with the one after LeaveOut. A house that is put back and
    // left out again within one look therefore doesn't count as a coming.
    auto const look = [&](int aside, int step) {
        bool const wasAway = isAway({10, 10});
        swinging.PutBack();
        // At the house on x 10 the line passes halfway between the two shifts: 15 from the tile's
        // middle with no aside, 45 with an aside of 60. A tile reaches 32 from its middle, so only
        // the first line crosses it.
        swinging.LeaveOut(at({8, 10}, 180) + Vector3{{}, {}, Fixed::FromInt(aside)},
                          at({12, 10}, 162) + Vector3{{}, {}, 30_fx}, step);
        comings += wasAway && !isAway({10, 10});
    };
    // The aside changes every 50 steps and is 60 from step 350 on. At step 399 the house is still
    // away, 50 steps after a line last crossed it, because the swinging prolongs its absence.
    for (int step = 0; step < 400; ++step) look(step / 50 % 2 == 0 ? 0 : 60, step);
    EXPECT_TRUE(isAway({10, 10}));
    EXPECT_EQ(comings, 0);

    // He stops there, and sees what stands beside him.
    for (int step = 400; step < 450; ++step) look(60, step);
    EXPECT_FALSE(isAway({10, 10}));
    EXPECT_EQ(comings, 1);
}

}  // namespace
}  // namespace tarmavox
