/*
 * Checks the grid of cells derived from a city map: which tiles share a cell, which models stand
 * on it, where its origin lies and how moving things are linked in. Each test edits a CityGrids
 * and hands it to the fixture's Build, which installs it and derives terrain and cells. The
 * results are then read through CellAt, and the working map through City(). City, settings and
 * grid are global, so edits to the map have to come before Build.
 */
#include "game/world/cells.h"

#include <gtest/gtest.h>

#include "game/world/city_services.h"
#include "game/world/land/terrain.h"
#include "game/world/tile_models.h"
#include "game/world/world_settings.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

class CellTest : public testing::Test {
protected:
    // Takes the grids over, so the test's own pointer is empty afterwards and later checks must go
    // through City(). Terrain is built before the cells because their base heights are read from
    // it.
    void Build(std::unique_ptr<CityGrids> city) {
        SetCity(*city);
        BuildTerrain();
        BuildCellGrid();
    }
    std::vector<int> ModelsAt(Tile tile) {
        std::vector<int> ids;
        for (CellObject* object = CellAt(tile).objects; object; object = object->next)
            ids.push_back(object->object->id);
        return ids;
    }
    // The settings outlive the fixture, and one test changes groundBlock, so the defaults are put
    // back for whatever test runs next.
    ~CellTest() override { CitySettings() = WorldSettings(); }

    TestModels models_;
};

TEST_F(CellTest, TheTilesOfABuildingShareItsCell) {
    auto city = FlatCity();
    PlaceBuilding(*city, {10, 20}, 201, 4);
    Build(std::move(city));
    CityCell const& cell = CellAt({10, 20});
    // Size 4 from {10, 20} covers x 10 to 13 and y 20 to 23: {13, 23} is the last tile inside,
    // {14, 23} lies just outside.
    EXPECT_EQ(&cell, &CellAt({13, 23}));
    EXPECT_NE(&cell, &CellAt({14, 23}));
    EXPECT_EQ(cell.size, 4);
    EXPECT_EQ(cell.baseHeight, 160);
    // The origin is the middle of the building, the corner where tiles {11, 21} and {12, 22} meet.
    // Converted back, that corner belongs to the higher tile.
    EXPECT_EQ(WorldToTile(Fixed::FromInt(cell.originX), Fixed::FromInt(cell.originZ)), (Tile{12, 22}));
    EXPECT_EQ(ModelsAt({10, 20}), (std::vector{BuildingModelFor(201), 359}));
}

TEST_F(CellTest, BrokenBuildingsBecomeGround) {
    auto city = FlatCity();
    PlaceBuilding(*city, {10, 20}, 150, 2);
    // One missing tile breaks the whole 2 by 2 building: its remaining tiles are cleared in the
    // working map, while the imported map keeps the 150. The next building ends exactly on the
    // last column, 127, and stays whole.
    city->BuildMap[11][21] = 0;
    PlaceBuilding(*city, {126, 50}, 150, 2);
    city->BuildMap[126][60] = 201;  // would reach beyond the map
    Build(std::move(city));
    EXPECT_EQ(City().BuildMap[10][20], 0);
    EXPECT_EQ(ImportedCity().BuildMap[10][20], 150);
    EXPECT_TRUE(ModelsAt({10, 20}).empty());
    EXPECT_EQ(CellAt({126, 50}).size, 2);
    EXPECT_EQ(CellAt({126, 60}).size, 1);
}

TEST_F(CellTest, PiecesHaveTheirModels) {
    struct {
        int code;
        Tile at;
        std::vector<int> models;
    } const cases[] = {
        {5, {2, 2}, {335}},       {13, {4, 2}, {323}},   {16, {6, 2}, {87}},
        {29, {8, 2}, {59}},       {33, {10, 2}, {33}},   {43, {12, 2}, {69}},
        {46, {14, 2}, {50}},      {53, {16, 2}, {49}},   {61, {18, 2}, {45}},
        {65, {20, 2}, {378, 30}}, {67, {22, 2}, {296}},  {70, {24, 2}, {60, 44, 518}},
        {75, {26, 2}, {461}},     {75, {27, 2}, {249}},  {76, {28, 2}, {250}},
        {78, {30, 2}, {248, 44}}, {80, {32, 2}, {248}},  {84, {34, 2}, {108}},
        {88, {36, 2}, {100}},     {92, {38, 2}, {116}},  {95, {40, 2}, {255}},
        {89, {42, 2}, {}},        {110, {44, 2}, {}},    {99, {46, 2}, {261}},
        {101, {50, 3}, {385}},    {104, {50, 6}, {466}}, {112, {54, 2}, {175, 356}},
        {198, {56, 2}, {217}},    {221, {58, 2}, {138}},
    };
    auto city = FlatCity();
    // All pieces share one city, and ModelsAt compares in list order. Code 75 stands on two
    // neighbouring tiles with different models, so the code alone does not decide the model.
    for (auto const& c : cases) city->BuildMap[c.at.x][c.at.y] = static_cast<std::uint8_t>(c.code);
    Build(std::move(city));
    for (auto const& c : cases) EXPECT_EQ(ModelsAt(c.at), c.models) << "code " << c.code;
    EXPECT_EQ(City().BuildMap[50][3], 0) << "the lamp corner of a junction";
}

TEST_F(CellTest, TurnedTilesAndTurnedCitiesTakeTheOtherModel) {
    auto city = FlatCity();
    city->BuildMap[2][2] = 84;
    city->BuildMap[4][2] = city->BuildMap[5][2] = 223;
    // Only one of the two tiles with code 223 gets the bit, so 140 against 268 shows its effect
    // alone.
    city->BitsMap[2][2] = city->BitsMap[4][2] = kTileTurned;
    city->MiscInfo[kMiscRotation] = 3;
    Build(std::move(city));
    EXPECT_EQ(ModelsAt({2, 2}), std::vector{109});
    EXPECT_EQ(ModelsAt({4, 2}), std::vector{140});
    EXPECT_EQ(ModelsAt({5, 2}), std::vector{268});
}

TEST_F(CellTest, BareGroundIsGatheredBesideRoads) {
    // Has to be set before Build. The block from {0, 0} is free and stays 4 wide; the next one, x
    // 4 to 7, contains the road at x 6 and is split, leaving a 2 wide piece at x 4.
    CitySettings().groundBlock = 4;
    auto city = FlatCity();
    LayRoad(*city, {6, 0}, {6, 127});
    Build(std::move(city));
    EXPECT_EQ(CellAt({0, 0}).size, 4);
    EXPECT_EQ(&CellAt({0, 0}), &CellAt({3, 3}));
    EXPECT_EQ(CellAt({4, 0}).size, 2);
    EXPECT_EQ(CellAt({6, 0}).size, 1);
}

TEST_F(CellTest, OpenLandAndTheWorldBeyondRepeat) {
    Build(FlatCity());
    // Blocks here are 16 tiles wide, so {200, 40} falls in x 192 to 207, y 32 to 47. The next line
    // takes that block's far corner, moved by 256 tiles each way, and must reach the same cell.
    EXPECT_EQ(&CellAt({200, 40}), &CellAt({192, 32}));
    EXPECT_EQ(&CellAt({200, 40}), &CellAt({207 - 256, 47 + 256}));
    EXPECT_EQ(CellAt({200, 40}).size, 16);
    EXPECT_EQ(CellAt({200, 40}).originX, 64 * 192 - 8192 + 512);
    EXPECT_EQ(CellAt({200, 40}).baseHeight, Land().Height(196, 36));
}

TEST_F(CellTest, MovingThingsComeAndGo) {
    Build(FlatCity());
    CellItem first, second;
    LinkObjectToCell({5, 5}, first);
    LinkObjectToCell({5, 5}, second);
    // The item linked last becomes the head of the list.
    EXPECT_EQ(CellAt({5, 5}).movers, &second);
    // Unlinking at a tile whose list does not hold the item must leave the lists alone.
    UnlinkObjectFromCell({6, 5}, second);
    EXPECT_EQ(CellAt({5, 5}).movers, &second);
    UnlinkObjectFromCell({5, 5}, first);
    EXPECT_EQ(second.next, nullptr);
    UnlinkObjectFromCell({5, 5}, second);
    EXPECT_EQ(CellAt({5, 5}).movers, nullptr);
}

TEST_F(CellTest, TunnelsMarkTheHillAboveThem) {
    auto city = FlatCity(4);
    for (int x = 21; x < 30; ++x) {
        for (int y = 40; y <= 41; ++y) city->AltMap[x][y] = 9;
    }
    for (int y = 40; y <= 41; ++y) {
        city->BuildMap[20][y] = 65;
        city->BuildMap[30][y] = 63;
    }
    city->BuildMap[50][60] = 66;  // leads nowhere
    Build(std::move(city));
    // The hill runs from x 21 to 29 between the two mouths at 20 and 30. Its two lanes get
    // different flags, and the mouths themselves get none.
    EXPECT_EQ(CellAt({25, 40}).flags & CellFlag::kTunnel, CellFlag::kTunnelAlongXHigh);
    EXPECT_EQ(CellAt({25, 41}).flags & CellFlag::kTunnel, CellFlag::kTunnelAlongXLow);
    EXPECT_EQ(DeckField(City().AltMap[25][40]), 6);
    EXPECT_EQ(CellAt({20, 40}).flags & CellFlag::kTunnel, 0);
    EXPECT_EQ(CellAt({50, 61}).flags & CellFlag::kTunnel, 0);
}

TEST_F(CellTest, TheSearchForATileCodeStopsAtTheCitysEdge) {
    auto city = FlatCity();
    PlaceBuilding(*city, {0, 0}, 246, 2);
    Build(std::move(city));
    SetDesignatedTile246({140, 60});
    struct {
        Tile centre;
        int code, radius;
        bool found;
    } const cases[] = {
        {{3, 3}, 246, 2, true},    {{4, 3}, 246, 2, false},  {{0, 0}, 246, 2, true},
        {{138, 60}, 246, 2, true}, {{138, 60}, 0, 2, false},
    };
    // Radius 2 around {3, 3} reaches back to {1, 1}, the building's last tile, but around {4, 3}
    // only to x 2. Around {138, 60} it finds the designated tile at 140, yet no code 0, since no
    // map tiles exist there.
    for (auto const& c : cases) EXPECT_EQ(IsTileTypeNear(c.centre, c.code, c.radius), c.found) << c.centre.x;
}

}  // namespace
}  // namespace tarmavox
