/*
 * Checks between which floor and ceiling a point lies and how far a line of sight gets before
 * something solid ends it. The fixture writes codes and altitudes, builds the terrain and the cell
 * grid, and only then swaps in box models of known size, because it puts them into objects that
 * the grid holds. Heights in the tests are absolute, with the land at 160, while those of the
 * models count from the ground they stand on.
 */
#include "game/world/land/solid.h"

#include <gtest/gtest.h>

#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// Flat land at a height of 160: a house on 10,10 that is 60 high, a hill with a tunnel through it from 20,40
// to 30,40, a highway's plate on 50,50, 32 above the street and 5 thick, another on a pillar on 50,54, a tank
// on one leg on 55,55, and trees on 60,60.
class SolidTest : public testing::Test {
protected:
    SolidTest() : city_(FlatCity(4)) {
        city_->BuildMap[10][10] = 112;
        for (int x = 21; x < 30; ++x) {
            // Five levels of 32 above the land, which makes the hill's top 320.
            for (int y = 38; y < 43; ++y) city_->AltMap[x][y] = 9;
        }
        city_->BuildMap[20][40] = 65;
        city_->BuildMap[30][40] = 63;
        city_->BuildMap[50][50] = 73;
        city_->BuildMap[50][54] = 73;
        city_->BuildMap[60][60] = 6;
        city_->BuildMap[55][55] = 112;
        // The underside lies at 160 + 27 = 187 and the top at 192.
        models_.Add(HangingBox(2000, 27, 5));
        // The tank reaches from 180 to 220 and its leg up to 185, so the two overlap and leave no
        // gap between them.
        models_.Add(OnALeg(HangingBox(2001, 20, 40), 25));
        models_.Add(OnALeg(HangingBox(2002, 27, 5), 27));
        SetCity(*city_);
        BuildTerrain();
        BuildCellGrid();
        // Replaces what the grid chose for these codes. It has to follow BuildCellGrid, and a test
        // that builds the grid again loses these models.
        CellAt({50, 50}).objects->object = FindObject(2000);
        CellAt({55, 55}).objects->object = FindObject(2001);
        CellAt({50, 54}).objects->object = FindObject(2002);
    }
    static Model HangingBox(std::uint32_t id, int bottom, int height) {
        Model box = BoxModel(id, 64, height);
        box.faces.push_back(box.faces[0]);
        // Takes the vertices in the order 3, 2, 1, 0, so that the added face looks the opposite
        // way to one that runs from 0 to 3.
        for (int corner = 0; corner < 4; ++corner)
            box.faces.back().corners[corner].vertex = static_cast<std::uint16_t>(3 - corner);
        for (Vector3& vertex : box.vertices) vertex.y += Fixed::FromInt(bottom);
        return box;
    }
    // The leg, 16 wide, ends inside a tank.
    static Model OnALeg(Model tank, int height) {
        Model leg = BoxModel(tank.id, 16, height);
        // The leg's vertices go behind the tank's, so its corners move on by the tank's count.
        // This must come before the insertion, which changes that count.
        for (ModelFace& face : leg.faces)
            for (auto& corner : face.corners)
                corner.vertex += static_cast<std::uint16_t>(tank.vertices.size());
        tank.vertices.insert(tank.vertices.end(), leg.vertices.begin(), leg.vertices.end());
        tank.faces.insert(tank.faces.end(), leg.faces.begin(), leg.faces.end());
        return tank;
    }
    // Places of the map count from a tile's middle.
    static Vector3 At(Tile tile, int height, int aside = 0) {
        GroundPoint const centre = TileCentre(tile);
        return {centre.x, Fixed::FromInt(height), centre.z + Fixed::FromInt(aside)};
    }

    TestModels models_;
    std::unique_ptr<CityGrids> city_;
};

TEST_F(SolidTest, AHeightTellsWhatIsBelowAndAbove) {
    int const sky = kOpenSky.Floor();
    // A point inside something solid gets the space on top of it: 180 in the house gives the roof
    // at 220, and 190 in the deck gives 192. Below a deck the ceiling is the underside. In the
    // tunnel, 31 aside is already wall, since a tile ends at 32, and the floor there is the
    // hilltop.
    struct {
        char const* where;
        Vector3 point;
        int floor, ceiling;
    } const cases[] = {
        {"open land", At({5, 5}, 170), 160, sky},
        {"under the land", At({5, 5}, 100), 160, sky},
        {"a roof", At({10, 10}, 300), 220, sky},
        {"in the house", At({10, 10}, 180), 220, sky},
        {"a tunnel's road", At({25, 40}, 165), 160, 188},
        {"in a tunnel's wall", At({25, 40}, 165, 31), 320, sky},
        {"on the hill", At({25, 40}, 330), 320, sky},
        {"a highway's deck", At({50, 50}, 195), 192, sky},
        {"sunk into the deck", At({50, 50}, 190), 192, sky},
        {"below the highway", At({50, 50}, 170), 160, 187},
        {"in the yard below a tank", At({55, 55}, 165, 20), 161, 180},
        {"in the leg that carries it", At({55, 55}, 165), 220, sky},
        {"among trees", At({60, 60}, 170), 160, sky},
    };
    for (auto const& c : cases) {
        OpenSpace const space = OpenSpaceAt(c.point);
        EXPECT_EQ(space.floor.Floor(), c.floor) << c.where;
        EXPECT_EQ(space.ceiling.Floor(), c.ceiling) << c.where;
    }
}

TEST_F(SolidTest, OneSeesAsFarAsTheNextWall) {
    // Tiles are 64 wide, so a house begins 32 from the middle of the tile before it. A look from
    // inside a house ends at its wall too. The way up past the pillar climbs 36 over 128 and meets
    // the underside at 187 after 17/36 of its length of 133, which is 63; by then it has already
    // entered the pillar.
    struct {
        char const* way;
        Vector3 from, to;
        int free;
    } const cases[] = {
        {"over open land", At({5, 5}, 170), At({9, 5}, 170), 256},
        {"through a house", At({9, 10}, 170), At({12, 10}, 170), 32},
        {"out of a house", At({10, 10}, 170), At({12, 10}, 170), 32},
        {"over its roof", At({9, 10}, 221), At({12, 10}, 221), 192},
        {"into the ground", At({5, 5}, 170), At({5, 5}, 100), 10},
        {"along a tunnel", At({22, 40}, 170), At({27, 40}, 170), 320},
        {"out through a tunnel's wall", At({25, 40}, 170), At({25, 42}, 170), 30},
        {"up through a highway", At({50, 50}, 170), At({50, 50}, 270), 17},
        {"along below it", At({48, 50}, 170), At({52, 50}, 170), 256},
        {"past a pillar below it", At({48, 54}, 170), At({52, 54}, 170), 256},
        {"past a pillar and up through the deck", At({49, 54}, 170), At({51, 54}, 206), 63},
        {"through trees", At({59, 60}, 170), At({61, 60}, 170), 128},
    };
    for (auto const& c : cases) EXPECT_NEAR(FreeSight(c.from, c.to).ToDouble(), c.free, 4) << c.way;
}

// What one sees past must not stand in the picture either.
TEST_F(SolidTest, WhatCarriesADeckGivesWayToTheEye) {
    for (int const code : {73, 74, 75, 76, 77, 78, 79, 80, 81, 86, 87, 88, 90, 91}) {
        city_->BuildMap[70][70] = static_cast<std::uint8_t>(code);
        // The flag is read from the grid, so each code needs the city set and the grid built anew.
        SetCity(*city_);
        BuildCellGrid();
        EXPECT_TRUE(CellAt(Tile{70, 70}).objects->flags & ModelUse::kClearable) << code;
    }
}

TEST_F(SolidTest, InAClearingHousesGiveWayToTheEyeAndNothingElse) {
    // The house fills the way from 32 to 96. A clearing of 20 ends before its wall, so the wall
    // still stops the eye at 32. One of 110 ends behind the house, and so does the sight. With 500
    // the whole way of 192 is free, yet neither the hill nor the highway's deck gives way, however
    // long the clearing is.
    struct {
        char const* way;
        Vector3 from, to;
        int clearing, free;
    } const cases[] = {
        {"to a house beyond it", At({9, 10}, 170), At({12, 10}, 170), 20, 32},
        {"that ends behind a house", At({9, 10}, 170), At({12, 10}, 170), 110, 110},
        {"that is longer than the way", At({9, 10}, 170), At({12, 10}, 170), 500, 192},
        {"in a hill", At({18, 39}, 170), At({25, 39}, 170), 500, 104},
        {"below a highway", At({50, 50}, 170), At({50, 50}, 270), 500, 17},
    };
    for (auto const& c : cases)
        EXPECT_NEAR(FreeSight(c.from, c.to, Fixed::FromInt(c.clearing)).ToDouble(), c.free, 4) << c.way;
}

}  // namespace
}  // namespace tarmavox
