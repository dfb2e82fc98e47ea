// The city's own vehicles find their way through every city that comes with the game.
#include <map>

#include "content/cities/cities.h"
#include "game/citylife/emergencies/stations.h"
#include "game/citylife/roads/route_search.h"
#include "game/citylife/traffic/highway_pieces.h"
#include "game/engine/view.h"
#include "game/world/land/surface.h"
#include "tests/citylife/road_graph_checks.h"
#include "tests/citylife/small_town.h"

namespace tarmavox {
namespace {

class CityTrafficTest : public SmallTownTest {
protected:
    static void InEveryCity(auto check) {
        for (content::CityFile const& file : content::CityFiles()) {
            SCOPED_TRACE(file.file);
            Enter(*ReadCityImage(file.make(), ""));
            check();
        }
    }
};
INSTANTIATE_TEST_SUITE_P(Level, CityTrafficTest, testing::Values(1, 4));

// Lowers every cost until none can be lowered.
std::map<RoadNode const*, int> PlainCostsFrom(RoadNode const& start) {
    std::map<RoadNode const*, int> costs{{&start, 0}};
    for (bool lowered = true; std::exchange(lowered, false);) {
        for (auto const& [node, cost] : costs) {
            for (RoadLink const& link : node->links) {
                if (!link.target || (costs.contains(link.target) && costs[link.target] <= cost + link.cost))
                    continue;
                costs[link.target] = cost + link.cost;
                lowered = true;
            }
        }
    }
    return costs;
}

TEST_P(CityTrafficTest, LinksRoutesAndStationsAreSound) {
    InEveryCity([] {
        ExpectLinksLeadThereAndBack();
        RoadNode const& start = RoadNodes()[RoadNodes().size() * GetParam() / 5];
        auto const costs = PlainCostsFrom(start);
        for (RoadNode const& goal : RoadNodes()) {
            ASSERT_EQ(FindRouteTowards(start, goal), costs.contains(&goal));
            ASSERT_EQ(FindShortestRoute(start, goal), costs.contains(&goal));
            if (!costs.contains(&goal)) continue;
            Route const route = BuildRoute(goal);
            RoadNode const* node = &start;
            int cost = 0;
            for (int const way : std::span(route.directions).first(route.length)) {
                cost += node->links[way].cost;
                node = node->links[way].target;
            }
            ASSERT_EQ(node, &goal);
            ASSERT_EQ(cost, costs.at(&goal));
        }
        for (auto const& [service, code] :
             {std::pair{Service::kFire, 211}, {Service::kPolice, 210}, {Service::kMedical, 209}}) {
            std::size_t tiles = 0;
            for (auto const& row : City().BuildMap) tiles += std::ranges::count(row, code);
            EXPECT_EQ(GetStations(service).size(), tiles / 9) << code;
        }
    });
}

Tile PickTile(auto fits) {
    for (;;) {
        Tile const tile{GameRandom().Next() % kCitySide, GameRandom().Next() % kCitySide};
        if (fits(PlainTileCode(tile))) return tile;
    }
}

// Sends a vehicle on a drive without an end, from where PlaceAtTile has put it.
void LetRoam(AutomobileClass& car) {
    SavedRecord record(0);
    record.bytes = car.SaveState();
    ASSERT_TRUE(car.RestoreState(record.Word(SavedCar::kState, 2).At(SavedCar::kHome, {0, 0}).bytes));
}

void Place(AutomobileClass& car, int round) {
    if (car.Index() == kTrafficCar && round % 2) {
        SetCamera(CellOrigin(CellAt(PickTile(IsRoadTile))), Matrix4::Identity());
        return car.Recycle();
    }
    if (car.PlaceAtTile(PickTile(IsRoadTile))) LetRoam(car);
}

bool StandsInItsCell(AutomobileClass const& car) {
    CellItem const* item = CellAt(WorldToTile(car.Item().position)).movers;
    while (item && item != &car.Item()) item = item->next;
    return item;
}

TEST_P(CityTrafficTest, FiveVehiclesDriveForTwentyMinutesAndNeverLeaveTheRoad) {
    std::set<TurnKind> turns;
    std::set<Slope> slopes;
    std::set<int> highways;
    int stepsInTunnels = 0, stepsOnBridges = 0;
    InEveryCity([&] {
        for (int step = 0; step < 20 * 60 * 1000 / kStepMs; ++step) {
            for (int index = 0; index < kRoadVehicles; ++index) {
                AutomobileClass& car = Car(index);
                if (step % 1000 == 0) {
                    ASSERT_EQ(CountCellsWith(car.Item()), car.IsPlaced());
                }
                if (!car.IsPlaced() || step % 1000 == 0) Place(car, step / 1000);
                ASSERT_EQ(StandsInItsCell(car), car.IsPlaced());
                if (!car.IsPlaced()) continue;

                Vector3 const before = car.Item().position;
                bool const wasBlocked = car.State().blockedTime > Fixed();
                car.Drive();
                if (!car.IsPlaced()) continue;
                Vector3 const now = car.Item().position;
                RoadCursor const& cursor = car.State().cursor;
                Tile const tile = car.GetTile();
                SCOPED_TRACE(testing::Message() << "vehicle " << index << " on " << tile.x << ", " << tile.y);
                ASSERT_LT(FixedDistance(now, before), wasBlocked ? 60_fx : 8_fx);
                if (car.Has(CarFlag::kOnHighway)) {
                    ASSERT_NE(HighwayCodeAt(tile), 0);
                    highways.insert(HighwayCodeAt(tile) % kTurnedCode);
                    continue;
                }
                ASSERT_TRUE(cursor.tunnel ? HasTunnelBelow(tile) : IsRoadTile(PlainTileCode(tile)));
                ASSERT_LE(Abs(now.x - TileCentre(tile).x), 42_fx);
                ASSERT_LE(Abs(now.z - TileCentre(tile).z), 42_fx);
                turns.insert(car.State().turn);
                slopes.insert(cursor.slope);
                stepsInTunnels += cursor.tunnel;
                stepsOnBridges += cursor.fast;
            }
        }
    });
    EXPECT_EQ(turns.size(), 4u);
    EXPECT_EQ(slopes.size(), 3u);
    EXPECT_GT(stepsInTunnels, 0);
    EXPECT_GT(stepsOnBridges, 0);
    for (auto const& [first, last] : {std::pair{73, 74}, {97, 100}, {101, 104}, {106, 107}})
        EXPECT_NE(highways.lower_bound(first), highways.upper_bound(last)) << first;
}

}  // namespace
}  // namespace tarmavox
