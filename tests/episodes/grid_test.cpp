// The first seconds of the shipped races.
#include <algorithm>
#include <cstdlib>

#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/net/game_server.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/world/roads/roads.h"
#include "tests/episodes/blind_game.h"

namespace tarmavox {
namespace {

using GridTest = BlindGame;

// At most nine tiles from the start: by then those who are to be overtaken have been.
Tile EndOfFirstStraight(CScenario const& race) {
    // Follows the route while each step equals the first one, and gives the tile before the last
    // on that line. If the bend comes after route[5], end stops at 5 and the result is route[4];
    // without a bend it is route[8], the ninth tile. The route must bend or have ten tiles, as
    // route[9] may be read.
    constexpr std::size_t kFarEnough = 9;
    RoadPath const route = FindRoadRoute(race.m_checkpoints[0], race.m_checkpoints[1]);
    Tile const ahead{route[1].tile.x - route[0].tile.x, route[1].tile.y - route[0].tile.y};
    std::size_t end = 1;
    while (end < kFarEnough && route[end].tile + ahead == route[end + 1].tile) ++end;
    return route[end - 1].tile;
}

TEST_F(GridTest, NoRivalTurnsThePlayerOffTheRoadHoweverLateHeStarts) {
    constexpr int kRaceChannel = 4, kTenDegrees = 100;
    for (auto const& [title, race] : *ScenarioRegistry().GetChannelScenarios(kRaceChannel)) {
        // At 20 steps a second: at once, 0.3 and 0.7 seconds late.
        for (int const stepsLate : {0, 6, 14}) {
            ASSERT_TRUE(Select(kRaceChannel, race));
            LeaveGarage();
            while (!GameServer().IsScenarioTimeUp()) Step();
            int const ahead = PlayerVehicle()->heading;
            int turned = 0;
            Tile const end = EndOfFirstStraight(race);
            for (int step = 0; PlayerVehicle()->GetTile() != end && step < 20 * kStepsPerSecond; ++step) {
                // The test gives throttle but doesn't steer, so a turn comes from outside.
                PlayerDriver()->throttle = step >= stepsLate ? 100 : 0;
                Step();
                // Keeps the widest turn, so a car that is pushed and swings back still counts.
                turned = std::max(turned, std::abs(ShortWay(WrapTenths(PlayerVehicle()->heading) - ahead)));
            }
            EXPECT_LT(turned, kTenDegrees) << title << ", " << stepsLate << " steps late";
            Player().Channel().FinishEpisode(true);  // the first race gives the car for the others
            LeaveCity();
        }
    }
}

}  // namespace
}  // namespace tarmavox
