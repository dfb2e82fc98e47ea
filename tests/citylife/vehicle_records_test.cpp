/*
 * Checks what service costs a helicopter, how hits drain its fuel, how saved chunks bring it back
 * and which cells its equipment reaches. The records, the city, the campaign and the settings are
 * shared by the whole program, so the fixture sets up a flat city and empties the records before
 * each test. Load wraps a list of chunks into a file and passes it to the loader. The campaign's
 * equipment bits decide which helicopters then stand on the map, so a test sets them before it
 * loads.
 */
#include "game/citylife/records/vehicle_records.h"

#include <gtest/gtest.h>

#include <set>

#include "game/citylife/follow_camera.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/equipment_effect.h"
#include "game/formats/kiff.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/world_settings.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

// The parts come last and fill the chunk: 828 + 10 * 100 = 1828.
constexpr std::size_t kChunk = 1828, kPartSize = 100, kFirstPart = 828;

// The chunk of a helicopter that has landed on a tile.
struct SavedVehicle {
    ByteWriter bytes;

    explicit SavedVehicle(Tile tile) {
        // Set only replaces bytes that are there already, so the whole chunk is laid out first.
        bytes.Zeros(kChunk);
        Set(0, 4);  // type
        Set(24, tile.x);
        Set(28, tile.y);
    }
    SavedVehicle& Set(std::size_t place, std::int32_t value) {
        bytes.PatchU32Le(place, value);
        return *this;
    }
};

class VehicleRecordsTest : public testing::Test {
protected:
    VehicleRecordsTest() {
        City() = *FlatCity();
        BuildCellGrid();
        SetUpVehicleRecords();
        SelectVehicleRecord(0);
        CurrentCampaign() = {};
        for (int number = 0; number < kVehicleRecords; ++number) {
            GetVehicleRecord(number).fuel = 0;
            GetVehicleRecord(number).condition = {};
            // All stand on one tile, so that a test can put a hangar at a known distance from
            // them.
            GetVehicleRecord(number).tile = {20, 20};
        }
    }
    ~VehicleRecordsTest() override { FreeVehicleRecords(); }

    static bool Load(std::vector<SavedVehicle> const& vehicles) {
        KiffWriter file({"HVRN"_tag, "USER"_tag, 1});
        for (SavedVehicle const& vehicle : vehicles) file.Add("HELI"_tag, vehicle.bytes.Data());
        return LoadVehicleRecords(*KIFF::FromBytes(file.Finish()));
    }
    static int CountMovers(Tile tile) {
        int count = 0;
        for (CellItem const* item = CellAt(tile).movers; item; item = item->next) ++count;
        return count;
    }

    // Made before the constructor's body runs and destroyed after the destructor's, so the models
    // are there for as long as the records are.
    TestModels models_;
};

TEST_F(VehicleRecordsTest, ServiceCostsThreeTimesAsMuchFarFromAHangar) {
    VehicleRecord& record = CurrentVehicleRecord();
    EXPECT_EQ(GetRefuelCost(record), 3807);
    EXPECT_EQ(GetRepairCost(record), 240);
    // A hangar two tiles away in both directions is still near enough for the low price: 3807 / 3
    // = 1269 and 240 / 3 = 80.
    City().BuildMap[22][18] = 246;
    EXPECT_EQ(GetRefuelCost(record), 1269);
    EXPECT_EQ(GetRepairCost(record), 80);
    record.fuel = record.Type().fuelCapacity;
    EXPECT_EQ(GetRefuelCost(record), 0);
}

TEST_F(VehicleRecordsTest, MoneyBuysFuelUpToTheCapacity) {
    struct {
        bool atHangar;
        int before, money, after;
    } const cases[] = {
        {true, 0, 127, 100}, {false, 0, 381, 100}, {true, 0, 4, 0}, {true, 950, 1000, 1000}, {true, -1, 0, 0},
    };
    VehicleRecord& record = CurrentVehicleRecord();
    for (auto const& c : cases) {
        City().BuildMap[20][20] = c.atHangar ? 246 : 0;
        record.fuel = c.before;
        record.AddFuel(c.money);
        EXPECT_EQ(record.fuel, c.after) << c.before << " and " << c.money;
    }
}

TEST_F(VehicleRecordsTest, RepairsCostTheSameEverywhere) {
    VehicleRecord& record = CurrentVehicleRecord();
    record.Repair(10);
    EXPECT_EQ(record.condition, 2.5_fx);
    // Ten bought 2.5 points, so 1000 would buy 250, but the condition stops at 20.
    record.Repair(1000);
    EXPECT_EQ(record.condition, 20_fx);
}

TEST_F(VehicleRecordsTest, HitsCostFuel) {
    struct {
        int effect, left, leftWhenSpared;
    } const cases[] = {
        {0, 488, 500},  {1, 500, 500}, {3, 300, 500},  {7, 450, 500},
        {15, 494, 500}, {16, -1, -1},  {20, 500, 500},
    };
    VehicleRecord& record = GetVehicleRecord(3);
    for (auto const& c : cases) {
        for (bool const spared : {false, true}) {
            CitySettings().sparesFuel = spared;
            record.fuel = 500;
            // The record is found from one of its parts. Number 3 is not the selected one, so a
            // hit charged to the selected helicopter would show up.
            DamageVehicleRecordFuel(c.effect, record.parts[VehicleRecord::kBody]);
            EXPECT_EQ(record.fuel, spared ? c.leftWhenSpared : c.left) << c.effect;
        }
    }
    // The setting would otherwise carry over into later tests.
    CitySettings().sparesFuel = false;
}

TEST_F(VehicleRecordsTest, ASavedGameBringsBackThePlayersVehicles) {
    // One bit for each helicopter: only number 4 is the player's.
    CurrentCampaign().player.equipment = 1 << 4;
    std::vector<SavedVehicle> saved(9, SavedVehicle({30, 40}));
    std::size_t const body = kFirstPart + kPartSize * VehicleRecord::kBody;
    saved[4]
        .Set(4, 5)
        .Set(8, 1)
        .Set(208, 77)
        .Set(376, 19)
        .Set(472, 99)
        .Set(816, 50 << 16)
        .Set(820, 0x01020304);
    // The word at 96 is the last of the part's 100 bytes, so this checks both the start and the
    // end of the layout.
    saved[4].Set(body + 24, 7 << 16).Set(body + 96, 9 << 16);
    ASSERT_TRUE(Load(saved));

    VehicleRecord const& record = GetVehicleRecord(4);
    EXPECT_EQ(&CurrentVehicleRecord(), &record);
    EXPECT_EQ(record.fuel, 77);
    EXPECT_EQ(record.condition, 50_fx);
    EXPECT_EQ(record.slungLoad, 19);
    EXPECT_EQ(record.seats.capacity, 16);  // there are no more
    // The lowest byte of 0x01020304 comes first in the chunk.
    EXPECT_EQ(record.flight[352], std::byte{4});
    EXPECT_EQ(record.parts[VehicleRecord::kBody].position.x, 7_fx);
    EXPECT_EQ(record.parts[VehicleRecord::kBody].orientation.m[3][3], 9_fx);
    EXPECT_EQ(CellAt({30, 40}).movers, &record.parts[VehicleRecord::kBody]);
    EXPECT_EQ(CountMovers({30, 40}), 10);
    EXPECT_EQ(GetVehicleRecord(3).fuel, 0);

    // Once more, and it still stands there once.
    ASSERT_TRUE(Load(saved));
    EXPECT_EQ(CountMovers({30, 40}), 10);
    // Takes the parts out of the cells but leaves the values in the record.
    ClearVehicleRecordSlots();
    EXPECT_EQ(CountMovers({30, 40}), 0);
    EXPECT_EQ(record.fuel, 77);
}

TEST_F(VehicleRecordsTest, ASavedGameHoldsAllNineVehicles) {
    EXPECT_FALSE(Load({}));
    // Eight chunks are refused just like none at all.
    EXPECT_FALSE(Load(std::vector(8, SavedVehicle({1, 1}))));
    EXPECT_TRUE(Load(std::vector(9, SavedVehicle({1, 1}))));
    EXPECT_EQ(CountMovers({1, 1}), 0);  // none is the player's
}

TEST_F(VehicleRecordsTest, AVehicleOfNoKnownTypeStaysAsItWas) {
    CurrentCampaign().player.equipment = 3;
    std::vector<SavedVehicle> saved(9, SavedVehicle({30, 40}));
    // A type outside the known range is passed over, and the load still succeeds. Had the 4 that
    // SavedVehicle writes been used, it would show below.
    saved[0].Set(0, 9);
    saved[1].Set(0, -1);
    EXPECT_TRUE(Load(saved));
    EXPECT_EQ(GetVehicleRecord(0).type, 0);
    EXPECT_EQ(GetVehicleRecord(1).type, 1);
}

TEST_F(VehicleRecordsTest, EquipmentReachesTheCellsAroundTheVehicleButNoHelicopters) {
    CurrentCampaign().player.equipment = 1;
    ASSERT_TRUE(Load(std::vector(9, SavedVehicle({50, 50}))));
    std::array<CellItem, 49> things;
    // One thing on each tile of a square of seven by seven, from 47 to 53 both ways, with the
    // helicopter in the middle.
    for (int i = 0; i < 49; ++i) LinkObjectToCell({47 + i % 7, 47 + i / 7}, things[i]);
    // One more behind the helicopter's ten parts.
    CellItem behind;
    CellItem* last = CellAt({50, 50}).movers;
    while (last->next) last = last->next;
    last->next = &behind;

    // Effect 1 meets 9 items and effect 2 meets 25, as many as a square of three or five tiles a
    // side has tiles. Effect 3 meets none. The set counts an item once, however often it is met.
    for (auto const& [effect, reached] : {std::pair{1, 9}, {2, 25}, {3, 0}}) {
        std::set<CellItem*> met;
        ApplyEffectInSpiral(effect, {50, 50}, nullptr, [&](CellItem& item) { met.insert(&item); });
        EXPECT_EQ(met.size(), reached) << effect;
        EXPECT_EQ(met.contains(&behind), reached > 0) << effect;
    }

    GroundPoint const centre = TileCentre({50, 50});
    CurrentVehicleRecord().parts[VehicleRecord::kCabin].position = {centre.x, 0_fx, centre.z};
    for (ViewMode const mode : {ViewMode::kCity, ViewMode::kCar}) {
        int met = 0;
        SetViewMode(mode);
        UseEquipmentAround([&](CellItem&) { ++met; });
        EXPECT_EQ(met, mode == ViewMode::kCity ? 25 : 0);
    }
    // The cells still point to things and behind, which live on the stack. They have to be emptied
    // before those go out of scope and the fixture frees its records.
    BuildCellGrid();
}

}  // namespace
}  // namespace tarmavox
