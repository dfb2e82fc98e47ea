/*
 * Lays road codes one after another on tile 5, 6 and checks the heading, in tenths of a degree,
 * that StartHeading gives a car there.
 */
#include "game/vehicles/drivers/player_start.h"

#include <gtest/gtest.h>

#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

TEST(PlayerStartTest, TheCarStandsAlongItsRoad) {
    struct {
        int code, bits, heading;
    } const cases[] = {
        {29, 0, 0}, {30, 0, 2700}, {68, 0, 2700},           {43, 0, 0}, {41, 0, 2700}, {36, 0, 900},
        {73, 0, 0}, {74, 0, 2700}, {81, kTileTurned, 2700}, {81, 0, 0},
    };
    SetCity(CityGrids());
    for (auto const& c : cases) {
        City().BuildMap[5][6] = static_cast<std::uint8_t>(c.code);
        // Code 81 comes twice: with kTileTurned the car faces 2700, without it 0.
        City().BitsMap[5][6] = static_cast<std::uint8_t>(c.bits);
        EXPECT_EQ(StartHeading({5, 6}), c.heading) << c.code;
    }
    EXPECT_EQ(StartHeading({200, 5}), 0);
}

}  // namespace
}  // namespace tarmavox
