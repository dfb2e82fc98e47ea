// The city's own models under the wheels of a car.
#include <gtest/gtest.h>

#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/world/cells.h"
#include "game/world/land/solid.h"
#include "game/world/land/terrain.h"
#include "tests/world/test_city.h"

namespace content {
namespace {

using tarmavox::Fixed;
using tarmavox::operator""_fx;

// Creates the engine's objects from all models once per test, so that the pieces which Build
// places have shapes to stand on.
class DrivingTest : public testing::Test {
protected:
    DrivingTest() {
        for (int id = 0; id < kModels; ++id) {
            objects_.push_back(
                tarmavox::CreateObject(ToEngine(AllModels().Make(id), static_cast<std::uint32_t>(id))));
        }
    }

    // How high a point of tile (40, 40) lies above the land, for a car that comes from some height. x and z
    // count from the middle of the tile.
    double HeightAt(double x, double z, int from = 40) const {
        // Puts a point from units above the land and returns the floor that the engine finds for
        // it, measured from the land. The start matters where floors lie above each other: over a
        // highway, 33 finds the deck at 32, while 1 finds the street at 0. The land that Build
        // lays has to be at 160, or all results shift.
        auto const centre = tarmavox::TileCentre({40, 40});
        Fixed const ground = 160_fx;
        tarmavox::Vector3 const point{centre.x + Fixed::FromDouble(x), ground + Fixed::FromInt(from),
                                      centre.z + Fixed::FromDouble(z)};
        return (tarmavox::OpenSpaceAt(point).floor - ground).ToDouble();
    }

    // Starts from a new flat city, so nothing of an earlier piece remains. SetCity has to come
    // before the two builders, which take no argument and work on the current city.
    void Build(int code, int side = 1) {
        auto city = tarmavox::FlatCity(4);
        tarmavox::PlaceBuilding(*city, {40, 40}, static_cast<std::uint8_t>(code), side);
        tarmavox::SetCity(*city);
        tarmavox::BuildTerrain();
        tarmavox::BuildCellGrid();
    }

    // Keeps the created objects for as long as the test runs.
    std::vector<tarmavox::ObjectPtr> objects_;
};

TEST_F(DrivingTest, EveryPointOfARoadOrADeckIsLevel) {
    // Heights count from the land. The default start of 40 in HeightAt lies above the decks at 32,
    // so one start serves all pieces.
    struct {
        int code;
        double height;
    } const pieces[] = {{29, 0},  {30, 0},  {35, 0},  {39, 0},  {43, 0},  {44, 0},
                        {58, 0},  {67, 0},  {69, 0},                                 // streets and rails
                        {73, 32}, {74, 32}, {75, 32}, {76, 32}, {77, 32}, {78, 32},  // highways
                        {81, 32}, {83, 32}, {86, 32}, {87, 32}};                     // bridges
    for (auto const& piece : pieces) {
        Build(piece.code);
        // So closely that a wheel finds nothing that the test hasn't.
        for (double x = -24; x <= 24; x += .25) {
            // 193 by 225 points per piece. A step of .25 is exact in binary, so the loops do reach
            // 24 and 28. ASSERT ends the test at the first bad point instead of reporting
            // thousands.
            for (double z = -28; z <= 28; z += .25) {
                ASSERT_NEAR(HeightAt(x, z), piece.height, .6)
                    << "code " << piece.code << " at " << x << ", " << z;
            }
        }
    }
}

TEST_F(DrivingTest, OneDrivesOverAndUnderAHighway) {
    for (int const code : {73, 74, 75, 76, 77, 78}) {
        Build(code);
        // Walks the tile's diagonal with x equal to z and asks twice at each point, from just
        // above the deck and from just above the land.
        for (double place = -24; place <= 24; place += .5) {
            ASSERT_NEAR(HeightAt(place, place, 33), 32, .6) << "code " << code << " at " << place;
            ASSERT_NEAR(HeightAt(place, place, 1), 0, .6) << "code " << code << " at " << place;
        }
    }
}

TEST_F(DrivingTest, SlopesClimbALevel) {
    // High in the west, north, east and south.
    struct {
        // x and z point uphill: code 31 has x = -1, so it rises towards the west.
        int code;
        double x, z;
    } const slopes[] = {{31, -1, 0}, {32, 0, 1}, {33, 1, 0}, {34, 0, -1}};
    for (auto const& slope : slopes) {
        Build(slope.code);
        for (double way = -30; way <= 30; way += 6) {
            // The slope gains 32 over 64 units and passes 16 in the middle. At way 30 that makes
            // 31, at way -30 it makes 1.
            EXPECT_NEAR(HeightAt(slope.x * way, slope.z * way), 16 + way / 2, .2)
                << slope.code << " at " << way;
        }
    }
}

TEST_F(DrivingTest, RoofsCarryWhoeverLandsOnThem) {
    struct {
        // Offsets count from the middle of tile (40, 40), so on pieces with a longer side they
        // reach over neighbouring tiles. Code 251 appears twice because it has roofs at two
        // heights.
        int code, side;
        double x, z, height;
    } const roofs[] = {{128, 1, 20, -20, 30.4}, {130, 1, 18, 18, 30.4}, {150, 2, 70, -70, 30.4},
                       {251, 4, 96, -96, 416},  {251, 4, 190, -96, 96}, {253, 4, 96, -96, 400}};
    for (auto const& roof : roofs) {
        Build(roof.code, roof.side);
        // The first start is close above the roof: 30.4 is cut to 30, and 4 more give 34. The
        // second, from 3000, must find the same roof, however long the fall.
        EXPECT_NEAR(HeightAt(roof.x, roof.z, static_cast<int>(roof.height) + 4), roof.height, .1)
            << roof.code;
        EXPECT_NEAR(HeightAt(roof.x, roof.z, 3000), roof.height, .1) << roof.code;
    }
}

}  // namespace
}  // namespace content
