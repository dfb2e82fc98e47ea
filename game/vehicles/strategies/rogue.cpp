/*
 * Drives a car to a road tile near its target, blows up the buildings around victim_ and asks for
 * the car's removal. Think strikes once the car stands on goal_, and until then renews the route
 * there. Without a goal it looks for one, home first and then buildings by kind, and it roams when
 * nothing can be reached.
 */
#include "game/vehicles/strategies/rogue.h"

#include <utility>

#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kRoamingSteps = 200;
constexpr int kExplosionSize = 64;
// What is worth a bomb, the best first.
constexpr int RogueTargetCodes[] = {201, 202, 203, 204, 205, 206, 207, 208, 255};
constexpr int kLargestSide = 4;

}  // namespace

bool RogueAIStrategyType::GetTargetTile(Tile& tile) const {
    tile = targetTile_;
    return true;
}

void RogueAIStrategyType::Think() {
    if (Car().removeRequested) return;
    if (goal_ == CarTile()) return Strike();
    if (goal_) {
        RoadPath route = RouteTo(*goal_);
        if (!route.empty()) return owner_.SetRoute(std::move(route));
        goal_.reset();
    } else {
        // The exchange empties home_, so home is tried only once; if it can't be reached, the
        // search for a building follows at once.
        if (auto const home = std::exchange(home_, std::nullopt); home && FindWayHome(*home)) return;
        for (int const code : RogueTargetCodes) {
            auto const building = FindNextTileOfType(code, {0, 0});
            if (!building) continue;
            // Only the first kind found is tried: if no way leads to it, the car roams, and a
            // later Think searches again.
            if (FindWayTo(*building)) return;
            break;
        }
    }
    owner_.SetRoute(Roam(kRoamingSteps));
}

bool RogueAIStrategyType::FindWayHome(Tile home) {
    auto const road = FindNearestRoadTile(home), street = FindNearestStreet(home);
    victim_ = home;
    return (road && DriveTo(*road)) || (street && DriveTo(*street));
}

bool RogueAIStrategyType::DriveTo(Tile road) {
    if (road == CarTile()) return Strike(), true;
    RoadPath route = RouteTo(road);
    if (route.empty()) return false;
    goal_ = road;
    owner_.SetRoute(std::move(route));
    return true;
}

// To a road that touches the building.
bool RogueAIStrategyType::FindWayTo(Tile building) {
    for (int x = 0; x < kLargestSide; ++x) {
        for (int y = 0; y < kLargestSide; ++y) {
            auto const road = SnapToRoad(building + Tile{x, y});
            if (!road) continue;
            // Set before the call, because DriveTo strikes at once when the car already stands on
            // that road.
            victim_ = *road;
            if (DriveTo(*road)) return true;
        }
    }
    return false;
}

void RogueAIStrategyType::Strike() {
    for (int x = -1; x <= 1; ++x) {
        for (int y = -1; y <= 1; ++y) {
            Tile const tile = victim_ + Tile{x, y};
            if (IsBuilding(CodeAt(tile))) Above().weapons->DemolishBuildingAt(tile);
        }
    }
    if (Car().GetModel()) Car().GetModel()->SetBodyHidden(true);
    Car().removeRequested = true;
    Above().weapons->PostExplosion(Car().Position(), kExplosionSize, kExplosionSize, 0);
    Above().server->ReportScenarioEvent(ScenarioReport::RogueHome());
}

}  // namespace tarmavox
