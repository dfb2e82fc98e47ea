// A wrecked player comes back at the last place of the goal that he has reached, and in a race on his way.
#include <cmath>
#include <cstdlib>

#include "game/base/angle.h"
#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/vehicles/vehicle.h"
#include "game/world/course/course.h"
#include "game/world/roads/roads.h"
#include "tests/episodes/blind_game.h"

namespace tarmavox {
namespace {

class ComebackTest : public BlindGame {
protected:
    // Measures the straight line between start and end, without height, after 4 * 20 = 80 steps. A
    // car that is held up or turned round by an obstacle therefore scores little, however far its
    // wheels have rolled.
    double FeetDrivenStraightOn() {
        constexpr int kSeconds = 4, kThrottle = 40;
        Vector3 const start = PlayerVehicle()->Position();
        for (int step = 0; step < kSeconds * kStepsPerSecond; ++step) {
            PlayerDriver()->throttle = kThrottle;
            Step();
        }
        Vector3 const way = PlayerVehicle()->Position() - start;
        return std::hypot(way.x.ToDouble(), way.z.ToDouble());
    }
};

// A channel at a time.
class ChannelTest : public ComebackTest, public testing::WithParamInterface<int> {};

TEST_P(ChannelTest, TheRoadIsFreeWhereverAWreckedPlayerComesBack) {
    constexpr int kHeadings = 6;      // drawn anew each time
    constexpr double kFreeFeet = 60;  // also in a bend
    for (int episode = 0; episode < 6; ++episode) {
        // A copy, since the registry's scenario is shared with later tests and this one loses its
        // other cars and its time limit.
        CScenario scenario = *ScenarioRegistry().GetScenarioAt(GetParam(), episode);
        scenario.m_aiGroups.clear();
        scenario.m_timeLimit = 0;
        // The start comes first, then the centres of the goals in the order of the events. Events
        // for which TileArea::Of gives nothing have no fixed place to come back to and are passed
        // over.
        std::vector<Tile> places{{int(scenario.m_startX), int(scenario.m_startY)}};
        for (ScenarioEvent const& event : scenario.m_events)
            if (scenario.m_eventGroups.at(event.m_group).m_kind == ScenarioEventGroup::kGoal)
                if (auto const area = TileArea::Of(event)) places.push_back(area->Centre());

        ASSERT_TRUE(Select(GetParam(), scenario));
        LeaveGarage();
        while (!GameServer().IsScenarioTimeUp()) Step();
        for (Tile const place : places) {
            // Nobody drives to the place: its pickup is taken and its tile reported as entered, so
            // that the goal counts as reached before the first respawn.
            Course().TakePickupAt(place);
            Step();
            GameServer().ReportScenarioEvent(ScenarioReport::NewTile(place));
            // Reaching the last goal can decide the episode, after which there is no more coming
            // back to check.
            for (int i = 0; i < kHeadings && IsUndecided(); ++i) {
                PlayerVehicle()->Respawn();
                // Kept before the drive, which can turn the car, so that a failure names the
                // direction in which he came back.
                int const heading = PlayerVehicle()->heading;
                EXPECT_GT(FeetDrivenStraightOn(), kFreeFeet)
                    << scenario.m_name << " from " << place.x << ", " << place.y << " towards " << heading;
            }
        }
        LeaveCity();
    }
}
INSTANTIATE_TEST_SUITE_P(, ChannelTest, testing::Range(0, kChannelCount));

TEST_F(ComebackTest, InARaceItIsTowardTheNextCheckpoint) {
    constexpr int kRaceChannel = 4, kHeadings = 4;
    for (auto const& [title, shipped] : *ScenarioRegistry().GetChannelScenarios(kRaceChannel)) {
        CScenario race = shipped;
        race.m_aiGroups.clear();
        race.m_timeLimit = 0;
        ASSERT_TRUE(Select(kRaceChannel, race));
        LeaveGarage();
        while (!GameServer().IsScenarioTimeUp()) Step();
        // Checkpoint 0 is where the race starts, so 1 is the first to head for.
        for (std::size_t next = 1; next < race.m_checkpoints.size(); ++next) {
            for (int i = 0; i < kHeadings; ++i) {
                PlayerVehicle()->Respawn();
                IVehicle const& car = *PlayerVehicle();
                // The car needn't face the checkpoint itself, which may lie round several corners,
                // but the road to it: the direction from the first to the second tile of the
                // route.
                RoadPath const way = FindRoadRoute(car.GetTile(), race.m_checkpoints[next], LevelOf(car));
                GroundPoint const from = TileCentre(way[0].tile), to = TileCentre(way[1].tile);
                // With x as first argument the angle counts from the z axis towards x, in tenths
                // of a degree as headings do: a next tile straight along x gives 900. The 450
                // allowed below is 45 degrees to either side.
                int const onward = FixedAtan2(to.x - from.x, to.z - from.z).Floor();
                EXPECT_LE(std::abs(ShortWay(onward - car.heading)), 450) << title << ", checkpoint " << next;
            }
            // Moves the race on, so that the next round of respawns has the following checkpoint
            // ahead.
            GameServer().ReportScenarioEvent(ScenarioReport::NewTile(race.m_checkpoints[next]));
        }
        Player().Channel().FinishEpisode(true);  // the first race gives the car for the others
        LeaveCity();
    }
}

}  // namespace
}  // namespace tarmavox
