/*
 * Checks how buildings catch fire, how flames climb, spread and heat what is near, and what is
 * left when they end. A fire starts either with IgniteBuilding or PlaceFlame in the running town,
 * or with a flame record loaded by Restore, whose short timer saves the wait for a whole storey.
 * Time then passes with Run, RunUntil or single updates, and the outcome is read from the building
 * codes, the objects in the cells and the number of flames.
 */
#include "game/base/directories.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/fire/ruins.h"
#include "game/formats/tweaks.h"
#include "game/world/city_grids.h"
#include "tests/base/temporary_folder.h"
#include "tests/citylife/small_town.h"

namespace tarmavox {
namespace {

constexpr Tile kPlot{60, 60};

class FireTest : public SmallTownTest {
protected:
    static void EnterWith(Tile tile, std::uint8_t code) {
        auto const town = SmallTown();
        PlaceBuilding(*town, tile, code, GetTileFootprint(code));
        Enter(*town);
    }
    // How long a flame burns at one height, which shrinks with the level: 200 seconds at level 1
    // and 140 at level 4.
    static double StoreySeconds() { return 220 - 20 * GetParam(); }

    SavedTown saved_;
};
INSTANTIATE_TEST_SUITE_P(Level, FireTest, testing::Values(1, 4));

TEST_P(FireTest, AHouseBurnsForItsTimeAndFallsToRubble) {
    // A street, a station, open ground and a tile off the map must all refuse to burn.
    for (Tile const tile : {Tile{25, 30}, Tile{44, 31}, Tile{1, 1}, Tile{-1, 200}})
        EXPECT_FALSE(IgniteBuilding(tile, 4));
    ASSERT_TRUE(IgniteBuilding(kHouse, 4));
    EXPECT_FALSE(IgniteBuilding(kHouse, 4));
    EXPECT_TRUE(FindFlameByOrigin(4)->tile == kHouse);
    // Near means up to four tiles away along both axes, corners included. The burning tile itself
    // doesn't count as near its own fire.
    EXPECT_TRUE(IsFireNearby(kHouse + Tile{4, -4}));
    EXPECT_FALSE(IsFireNearby(kHouse + Tile{5, 0}));
    EXPECT_FALSE(IsFireNearby(kHouse));

    Run(StoreySeconds() - 1);
    EXPECT_EQ(CodeAt(kHouse), 112);
    ASSERT_TRUE(RunUntil(2, [] { return CountFlames() == 0; }));
    EXPECT_EQ(CodeAt(kHouse), 0);
    EXPECT_EQ(CellAt(kHouse).objects->object->id, 335u);
    EXPECT_EQ(CellAt(kHouse).objects->next, nullptr);
    EXPECT_EQ(CountExplosions(), 1);
    EXPECT_EQ(CountProjectiles(ProjectileKind::kFallingPiece), 3);
    EXPECT_FALSE(IsBlastPending());
    EXPECT_FALSE(IgniteBuilding(kHouse, 4));
}

TEST_P(FireTest, AFlameClimbsAsLongAsItFindsAWall) {
    EnterWith(kPlot, 174);  // three tiles a side; its stand-in is 64 wide and 60 high
    saved_.Flame(0, kPlot + Tile{1, 2}, 1_fx).Word(0, 1 | 2).Word(12, 40_fx).Word(28, 2).Word(68, 80_fx);
    // The record names the burning object by its id, which can be read only after EnterWith has
    // put the building into its cells.
    saved_.flames[0].Word(148, CellAt(kPlot).objects->object->id);
    Restore(saved_);
    FlameRecord const& flame = Flames()[0];
    Run(2);
    EXPECT_EQ(flame.offset, (Vector3{0_fx, 40_fx, 32_fx}));
    EXPECT_EQ(flame.model->vertices[0], FindObject(288)->vertices[0] + flame.offset);
    // The timer of the record ran out after 1 second and a new storey began, which ends at
    // StoreySeconds + 1. The flame must therefore still burn at StoreySeconds and be gone two
    // seconds later.
    Run(StoreySeconds() - 2);
    EXPECT_TRUE(flame.Burns());
    Run(2);
    EXPECT_FALSE(flame.Burns());
    EXPECT_EQ(CodeAt(kPlot), 0);
    EXPECT_EQ(Land().Ground(kPlot.x + 2, kPlot.y), GroundClass::kWood);
    EXPECT_EQ(CellAt(kPlot).objects->object->id, 337u);
}

TEST_P(FireTest, ItSpreadsThroughAWoodAndLeavesCharredTrees) {
    auto const town = SmallTown();
    PlaceBuilding(*town, {0, 0}, 8, 12);
    Enter(*town);
    for (int x = 0; x < 12; ++x) {
        // Only even rows are lit, so any flame on an odd row must have spread there.
        for (int y = 0; y < 12; y += 2) IgniteBuilding({x, y}, 9);
    }
    auto const hasSpread = [] {
        return std::ranges::any_of(Flames(),
                                   [](auto const& flame) { return flame.Burns() && flame.tile.y % 2; });
    };
    EXPECT_TRUE(RunUntil(StoreySeconds(), hasSpread));
    Run(StoreySeconds());
    EXPECT_EQ(CellAt({0, 0}).objects->object->id, 334u);
    EXPECT_EQ(CountProjectiles(ProjectileKind::kFallingPiece), 0);
}

TEST_P(FireTest, ATweakFileCanMakeEveryAttemptToSpreadSucceed) {
    TemporaryFolder folder;
    SetDataRoots(folder / "player", folder / "shipped");
    RegisterFireParms();
    auto const setOdds = [&](std::string const& odds) {
        folder.Make("shipped/tweak/fire.twk", "[Fire Parms]\nNumCtrl=6\nCtrl4_Value=" + odds + "\n");
        LoadTweakFile("fire.twk");
    };
    // The value is 10 * 0 = 0 at level 1 and 10 * 3 = 30 at level 4, and at both the single flame
    // must have spread within nine seconds.
    setOdds(std::to_string(10 * (GetParam() - 1)));
    auto const town = SmallTown();
    PlaceBuilding(*town, kPlot, 8, 3);
    Enter(*town);
    PlaceFlame(kPlot + Tile{1, 1}, {}, FlameFace::kNone, 0);
    Run(9);
    EXPECT_GT(CountFlames(), 1);
    // Puts 256 in place of the test's own value, so that later fires don't spread by the odds
    // chosen here.
    setOdds("256");
    InitTweaks();
}

TEST_P(FireTest, NoMoreFlamesBurnThanThereAre) {
    auto const town = SmallTown();
    PlaceBuilding(*town, {60, 60}, 8, 13);
    Enter(*town);
    // Thirteen rows of thirteen make 169 attempts, more than there are flames. The last tile comes
    // too late and must not be marked as burning without a flame.
    for (int x = 60; x < 73; ++x) {
        for (int y = 60; y < 73; ++y) IgniteBuilding({x, y}, 9);
    }
    EXPECT_EQ(CountFlames(), kMostFlames);
    EXPECT_FALSE(CellAt({72, 72}).flags & CellFlag::kBurning);
}

TEST_P(FireTest, WhatComesNearAFlameIsHeated) {
    saved_.Flame(0, kHouse, 100_fx);
    saved_.Car(kTrafficCar, {25, 30}, 1);
    Restore(saved_);
    auto& item = static_cast<Mover&>(const_cast<CellItem&>(Car(kTrafficCar).Item()));
    // The height that leaves the car cold has to come first, since a car that already burns would
    // spoil that check.
    for (Fixed const height : {51_fx, 49_fx}) {
        item.MoveTo(Flames()[0].source.position + Vector3{0_fx, height, 0_fx});
        // Calling UpdateFires alone keeps the car where it was put; a full step could drive it
        // away from the flame.
        for (int step = 0; step < 11; ++step) UpdateFires();
        EXPECT_EQ(Car(kTrafficCar).Has(CarFlag::kBurning), height == 49_fx);
    }
}

TEST_P(FireTest, ABurntDownPowerStationBringsABlastThatSparesTheStations) {
    auto const town = SmallTown();
    PlaceBuilding(*town, kPlot, 203, 4);
    // Twenty by twenty buildings of four tiles each: 400 buildings on 1600 tiles.
    for (int x = 80; x < 120; x += 2) {
        for (int y = 80; y < 120; y += 2) PlaceBuilding(*town, {x, y}, 150, 2);
    }
    Enter(*town);
    saved_.Flame(0, kPlot, 1_fx);
    // Flames 1 to 20 stand at x = 80 to 118, one on each building of the first row.
    for (int flame = 1; flame < 21; ++flame) saved_.Flame(flame, {78 + 2 * flame, 80}, 100_fx);
    Restore(saved_);
    ASSERT_TRUE(RunUntil(2, IsBlastPending));
    DemolishRandomBuildings();
    int standing = 0;
    for (auto const& row : City().BuildMap) standing += std::ranges::count(row, 150);
    // The count is of tiles, so a remainder would mean a building that fell only in part. About
    // 100 of the 400 buildings should be left.
    EXPECT_EQ(standing % 4, 0);
    EXPECT_NEAR(standing / 4, 100, 30);
    for (Tile const station : {Tile{44, 31}, Tile{17, 23}, Tile{33, 41}}) EXPECT_GE(CodeAt(station), 209);

    Step();
    int burning = 0;
    // Of the twenty burning buildings only those still standing may keep their flame after the
    // step.
    for (int x = 80; x < 120; x += 2) burning += CodeAt({x, 80}) == 150;
    EXPECT_EQ(CountFlames(), burning) << "rubble doesn't burn";
}

TEST_P(FireTest, ADamagedFlameIsLeftOutAndTheOthersBurnTheirHouseDown) {
    struct {
        std::size_t place;
        int value;
    } const faults[] = {{140, 128}, {144, 30}, {152, 140}, {152, -1}, {28, 4}, {0, 7}, {64, 0x7FFF0000}};
    int index = 0;
    // Each record is sound but for one word. With 100 seconds to burn, a flame wrongly kept would
    // show in the count and would also hold the house up past the end of the test.
    for (auto const& fault : faults) saved_.Flame(index++, kHouse, 100_fx).Word(fault.place, fault.value);
    saved_.Flame(100, kHouse, 1_fx);
    saved_.Flame(139, kHouse, 3_fx);
    Restore(saved_);
    EXPECT_EQ(CountFlames(), 2);
    // After 2 seconds the first flame is out, but the house stands while the other one burns.
    // After 4 seconds both are out and it has fallen.
    Run(2);
    EXPECT_EQ(CodeAt(kHouse), 112);
    Run(2);
    EXPECT_EQ(CodeAt(kHouse), 0);
}

}  // namespace
}  // namespace tarmavox
