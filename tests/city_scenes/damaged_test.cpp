// No saved game, however damaged, breaks the city's life.
#include "game/base/random.h"
#include "game/citylife/city_life.h"
#include "game/world/world_settings.h"
#include "tests/city_scenes/saved_records.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

using DamagedGameScene = Scene;

TEST_F(DamagedGameScene, WhateverIsRestoredRunsAndGoesWithTheRestart) {
    EnterShippedCity("zezediza");
    PutCamera(Above({59, 60}, 12), Above({59, 70}, 12));
    SavedRecord train(473), boat(227), plane(188), piece(72);
    train.Flag(5).Put(17, 2).Put(21, Offset(1, 0, 0)).Put(53, Tile{50, 71}).Put(85, Tile{51, 71});
    // The car items lie 100 bytes apart, at 161, 261 and 361, and stand on tiles 50, 49 and 48.
    for (int car = 0; car < 3; ++car) train.Item(161 + 100 * car, Above({50 - car, 71}));
    boat.Flag(5).Put(51, Tile{59, 65}).Put(67, Tile{59, 66}).Put(87, 9_fx).Item(127, Above({59, 65}));
    plane.Flag(5).Put(8, Offset(0, 0, 1)).Put(32, Tile{59, 66}).Item(88, Above({59, 66}, 380));
    piece.Put(0, 1).Put(4, 3_fx).Put(28, Above({66, 66}, 30)).Put(68, 2);

    ClassicRandom random;
    // The record is taken by value, so damage does not pile up on the good original from round to
    // round.
    auto const damaged = [&](SavedRecord record) {
        constexpr std::int32_t kWords[] = {-1, 1, 0x01010101, INT32_MAX, INT32_MIN, 1 << 16, -(1 << 16), 127};
        // Between none and seven words are overwritten, so some records come through whole.
        for (int count = random.Next() % 8; count > 0; --count) {
            std::size_t const reach =
                random.Next() % 2 ? 20 : record.bytes.size() - 4;  // the flags come first
            // An offset below size - 4 keeps the four bytes inside the record. It need not be
            // aligned, so one word can spoil two neighbouring fields.
            record.Put(random.Next() % reach, kWords[random.Next() % 8]);
        }
        return record;
    };
    int restored = 0;
    for (int round = 0; round < 60; ++round) {
        CitySettings().activityLevel = round < 30 ? 1 : 4;
        ClearCityLife();
        ASSERT_EQ(CountMovers(), 0);
        // The number after a record repeats it, so the three boats of a round share the same
        // damage.
        RestoreCityLife(SavedGame({{"TRAN"_tag, damaged(train)},
                                   {"BOAT"_tag, damaged(boat), 3},
                                   {"PLAN"_tag, damaged(plane), 2},
                                   {"TGAS"_tag, damaged(piece), 10},
                                   {"DBRS"_tag, damaged(piece), 30},
                                   {"TRAJ"_tag, damaged(piece), 20},
                                   {"STAT"_tag, damaged(SavedRecord(74))}}));
        restored += CountMovers();
        Draw();
        // Every tenth round runs for a minute, the others for five seconds.
        Step(round % 10 == 0 ? 60 * 20 : 100);
        Draw();
    }
    // More than ten movers a round on average, or the test would also pass if loading simply
    // refused everything.
    EXPECT_GT(restored, 60 * 10);
}

}  // namespace
}  // namespace tarmavox
