/*
 * Damages and demolishes buildings in a small flat city and looks at the build map and the cells
 * afterwards. The fixture places the buildings before it builds terrain, cell grid and strengths
 * from them. A building leaves the map at once, while its sinking body and flames stay among the
 * movers until UpdateDemolitions has run often enough.
 */
#include "game/weapons/demolition.h"

#include <gtest/gtest.h>

#include "game/engine/models/object.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class DemolitionTest : public testing::Test {
protected:
    DemolitionTest() {
        auto city = FlatCity();
        PlaceBuilding(*city, {20, 20}, 201, 4);
        PlaceBuilding(*city, {30, 20}, 112, 1);
        PlaceBuilding(*city, {31, 21}, 112, 1);
        SetCity(*city);
        BuildTerrain();
        BuildCellGrid();
        InitBuildingStrength();
    }
    // Sinking buildings outlive a test unless they are cleared here.
    ~DemolitionTest() override { ClearDemolitions(); }
    static bool Stands(Tile tile) { return City().BuildMap[tile.x][tile.y] != 0; }
    static int CountMovers(Tile tile) {
        int count = 0;
        for (CellItem const* item = CellAt(tile).movers; item; item = item->next) ++count;
        return count;
    }

    TestModels models_;
};

TEST_F(DemolitionTest, ALargeBuildingFallsAsAWhole) {
    DamageBuildingAt({20, 20}, 600);
    // Damage to different tiles of one building adds up: 600 + 599 = 1199 leaves it standing, and
    // one more point fells it.
    DamageBuildingAt({23, 23}, 599);
    EXPECT_TRUE(Stands({20, 20}));
    DamageBuildingAt({22, 21}, 1);
    for (int x = 20; x < 24; ++x)
        for (int y = 20; y < 24; ++y) EXPECT_FALSE(Stands({x, y}));
    CellObject const* const left = CellAt({20, 20}).objects;
    ASSERT_TRUE(left && !left->next);
    EXPECT_EQ(left->object->id, 338u) << "the rubble of four tiles";
    // The building itself and nine flames, until it has sunk.
    EXPECT_EQ(CountMovers({21, 21}), 10);
    for (int step = 0; step < 20; ++step) UpdateDemolitions();
    EXPECT_EQ(CountMovers({21, 21}), 10);
    for (int step = 0; step < 100; ++step) UpdateDemolitions();
    EXPECT_EQ(CountMovers({21, 21}), 0);
}

TEST_F(DemolitionTest, AnAreaReachesOneTileLessTowardHigherNumbers) {
    // The area runs from the centre minus the reach up to, but not including, the centre plus the
    // reach. Reach 0 therefore fells nothing, and reach 1 around 30 covers 29 and 30 but not 31.
    DemolishArea({31, 21}, 0);
    EXPECT_TRUE(Stands({30, 20}));
    DemolishArea({30, 20}, 1);
    EXPECT_FALSE(Stands({30, 20}));
    EXPECT_TRUE(Stands({31, 21}));
    // Nothing is expected of these two calls except that they return, though they reach beyond the
    // map.
    DemolishArea({127, 0}, 3);  // the edge of the map
    DemolishBuildingAt({-1, 500});
}

}  // namespace
}  // namespace tarmavox
