// The city's own vehicles find their way through every city that comes with the game.
#include <map>

#include "content/cities/cities.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/citylife/emergencies/stations.h"
#include "game/citylife/roads/route_search.h"
#include "game/citylife/traffic/highway_pieces.h"
#include "game/engine/view.h"
#include "game/world/land/solid.h"
#include "tests/citylife/road_graph_checks.h"
#include "tests/citylife/small_town.h"

namespace tarmavox {
namespace {

// Made first, so that they are found instead of the small town's boxes.
struct GameModels {
    GameModels() {
        // Objects are made in the order of their ids, and the vector owns them for the length of a
        // test.
        for (std::uint32_t id = 0; id < content::kModels; ++id)
            models.push_back(CreateObject(content::ToEngine(content::AllModels().Make(id), id)));
    }
    std::vector<ObjectPtr> models;
};

// Bases are constructed in the order written and destroyed in reverse, so the models are there
// before the small town is set up and go after it.
class CityTrafficTest : GameModels, public SmallTownTest {
protected:
    // An ASSERT that fails inside check leaves only that call, so the remaining cities are still
    // tested. The trace names the city in the message.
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
    // The exchange reads the flag and clears it, so another pass runs only if the last one lowered
    // something. A map keeps its iterators when it grows, which allows new nodes to be added
    // during the walk. Nodes that are absent at the end cannot be reached.
    for (bool lowered = true; std::exchange(lowered, false);) {
        for (auto const& [node, cost] : costs) {
            for (RoadLink const& link : node->links) {
                // contains is asked first, because the index operator would add the node with a
                // cost of 0.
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
        // The parameter picks the start: of 500 nodes, 1 gives number 100 and 4 gives number 400.
        RoadNode const& start = RoadNodes()[RoadNodes().size() * GetParam() / 5];
        auto const costs = PlainCostsFrom(start);
        for (RoadNode const& goal : RoadNodes()) {
            // Both searches must find a way exactly when the plain costs know the goal, so a wrong
            // yes fails as much as a wrong no.
            ASSERT_EQ(FindRouteTowards(start, goal), costs.contains(&goal));
            ASSERT_EQ(FindShortestRoute(start, goal), costs.contains(&goal));
            if (!costs.contains(&goal)) continue;
            // BuildRoute is given only the goal, so it has to follow directly on the search for
            // the shortest route.
            Route const route = BuildRoute(goal);
            RoadNode const* node = &start;
            int cost = 0;
            // Walks the directions link by link. The walk has to end at the goal and cost what the
            // plain search found; for the start itself the route is empty and costs 0.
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
            // A station covers nine tiles that share its code, so 27 tiles mean 3 stations.
            EXPECT_EQ(GetStations(service).size(), tiles / 9) << code;
        }
    });
}

Tile PickTile(auto fits) {
    // Draws until a tile fits, so the caller must ask for something the city has.
    for (;;) {
        Tile const tile{GameRandom().Next() % kCitySide, GameRandom().Next() % kCitySide};
        if (fits(CodeAt(tile))) return tile;
    }
}

// Sends a vehicle on a drive without an end, from where PlaceAtTile has put it.
void LetRoam(AutomobileClass& car) {
    // Goes through the saved form of the car: two fields of the record are replaced and the rest
    // is restored as it was.
    RecordBytes record(0);
    record.bytes = car.SaveState();
    ASSERT_TRUE(car.RestoreState(record.Word(SavedCar::kState, 2).At(SavedCar::kHome, {0, 0}).bytes));
}

void Place(AutomobileClass& car, int round) {
    // The traffic car takes turns between its two ways into the city: in odd rounds it is recycled
    // around a camera at a random road, in even ones it is placed on a tile like the others.
    if (car.Index() == kTrafficCar && round % 2) {
        SetCamera(CellOrigin(CellAt(PickTile(IsRoadTile))), Matrix4::Identity());
        return car.Recycle();
    }
    // Placing may fail. The car is then still off the map, and the drive test tries again at its
    // next step.
    if (car.PlaceAtTile(PickTile(IsRoadTile))) LetRoam(car);
}

bool StandsInItsCell(AutomobileClass const& car) {
    // Compares addresses along the list of the cell below the car. If the list ends first, item is
    // null and the answer is false.
    CellItem const* item = CellAt(WorldToTile(car.Item().position)).movers;
    while (item && item != &car.Item()) item = item->next;
    return item;
}

// Or below it.
double HeightAboveRoad(AutomobileClass const& car) {
    Vector3 const place = car.Item().position;
    // Looks from 2 units above the car, so that a car slightly sunk into the road still finds that
    // road as its floor.
    return Abs(place.y - OpenSpaceAt(place + Vector3{{}, 2_fx, {}}).floor).ToDouble();
}

TEST_P(CityTrafficTest, FiveVehiclesDriveForTwentyMinutesAndNeverLeaveTheRoad) {
    std::set<TurnKind> turns;
    std::set<Slope> slopes;
    int stepsInTunnels = 0, stepsOnBridges = 0;
    InEveryCity([&] {
        for (int step = 0; step < 20 * 60 * 1000 / kStepMs; ++step) {
            for (int index = 0; index < kRoadVehicles; ++index) {
                AutomobileClass& car = Car(index);
                if (step % 1000 == 0) {
                    // The bool counts as 0 or 1: a placed car is in exactly one cell, and one off
                    // the map has left none behind.
                    ASSERT_EQ(CountCellsWith(car.Item()), car.IsPlaced());
                }
                if (!car.IsPlaced() || step % 1000 == 0) Place(car, step / 1000);
                ASSERT_EQ(StandsInItsCell(car), car.IsPlaced());
                if (!car.IsPlaced()) continue;

                Vector3 const before = car.Item().position;
                // Saving and restoring in the middle of a drive must not move the car.
                if (step % 97 == 0) {
                    ASSERT_TRUE(car.RestoreState(car.SaveState()));
                    ASSERT_EQ(car.Item().position, before);
                }
                // Read before Drive, which may change it. A car that was blocked may move up to 60
                // units in one step, others less than 8.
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
                    // On a highway the car is held to the highway's own tiles, and the checks for
                    // streets below do not apply.
                    continue;
                }
                ASSERT_TRUE(cursor.tunnel ? HasTunnelBelow(tile) : IsRoadTile(CodeAt(tile)));
                ASSERT_LE(Abs(now.x - TileCentre(tile).x), 42_fx);
                ASSERT_LE(Abs(now.z - TileCentre(tile).z), 42_fx);
                ASSERT_LT(HeightAboveRoad(car), 3) << CodeAt(tile) << " at " << tile.x << ", " << tile.y;
                turns.insert(car.State().turn);
                slopes.insert(cursor.slope);
                stepsInTunnels += cursor.tunnel;
                stepsOnBridges += cursor.fast;
            }
        }
    });
    // Shows that the drives did meet each kind of turn and slope, tunnels and bridges. Without
    // this the checks above could pass on straight, level roads alone.
    EXPECT_EQ(turns.size(), 4u);
    EXPECT_EQ(slopes.size(), 3u);
    EXPECT_GT(stepsInTunnels, 0);
    EXPECT_GT(stepsOnBridges, 0);
}

TEST_P(CityTrafficTest, FromEveryHighwayTileACarKeepsToTheDeck) {
    std::set<int> pieces;
    AutomobileClass& car = Car(kTrafficCar);
    InEveryCity([&] {
        for (int place = 0; place < kCitySide * kCitySide; ++place) {
            Tile const start{place / kCitySide, place % kCitySide};
            if (!IsStraightHighway(CodeAt(start))) continue;
            ASSERT_TRUE(car.PlaceAtTile(start));
            // The check comes before the first Drive, so the height at which the car was placed is
            // tested too. A car that leaves the map ends its run early.
            for (int step = 0; step < 200 && car.IsPlaced(); ++step, car.Drive()) {
                Tile const tile = car.GetTile();
                pieces.insert(CodeAt(tile));
                ASSERT_LT(HeightAboveRoad(car), 3) << CodeAt(tile) << " at " << tile.x << ", " << tile.y;
            }
        }
    });
    // The pieces are gathered over all cities together, so a single city may lack some of them.
    for (int code = 97; code <= 107; ++code) EXPECT_TRUE(pieces.contains(code)) << code;
}

}  // namespace
}  // namespace tarmavox
