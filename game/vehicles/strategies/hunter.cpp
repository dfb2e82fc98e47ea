/*
 * Plans a new route at intervals that shorten near the player, and fires on every tick. A plan
 * leads to the player, back to the target tile when he is too far from its area, or elsewhere in
 * the city when he is out of play or could not be reached. The time of the last failure carries
 * over from one plan to the next, and the flag for the road's end lets the car aim straight at a
 * player on open land.
 */
#include "game/vehicles/strategies/hunter.h"

#include <algorithm>
#include <utility>

#include "game/base/random.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

constexpr int kCloseMs = 3'000, kFarMs = 15'000;  // between two plans
constexpr int kCloseTiles = 8;
constexpr int kStraightTiles = 5;
constexpr int kRoamingSteps = 8;

// Reads the map unchecked, so the tile must be on it.
bool HasNoTunnel(Tile tile) {
    return DeckField(City().AltMap[tile.x][tile.y]) == 0;
}

// A way to a street above a tunnel can end below it: then the street beside it will do.
Tile TileToReach(IVehicle const& prey) {
    Tile const tile = prey.GetTile();
    // The map test comes first because the later ones read the grids. A player inside the tunnel
    // keeps his own tile as the goal.
    if (!IsOnMap(tile) || !IsOnRoad(tile) || HasNoTunnel(tile) || IsInTunnel(prey.surface)) return tile;
    return FindNearestStreet(tile, HasNoTunnel).value_or(tile);
}

}  // namespace

HunterAIStrategyType::HunterAIStrategyType(CAIDriver& owner)
    : AIStrategyType(owner, kHunterSkills), thinkTime_(WorldTimeMs()) {}

int HunterAIStrategyType::GetTargetSpeed() const {
    IVehicle const* const player = LivingPlayerVehicle();
    // The skill can be negative: at -5 and a cruising speed of 50, a player at 60 is followed at
    // 55, and one at 40 at 50.
    return player ? std::max(cruiseSpeed_, player->speed + Skill().followSpeed) : cruiseSpeed_;
}

void HunterAIStrategyType::Tick() {
    IVehicle const* const player = LivingPlayerVehicle();
    bool const isClose =
        player && SquaredDistanceInTiles(CarTile(), player->GetTile()) < kCloseTiles * kCloseTiles;
    // The limit follows the present distance: a plan 5 seconds old is replaced as soon as the
    // player comes within 8 tiles.
    if (WorldTimeMs() - thinkTime_ > (isClose ? kCloseMs : kFarMs)) {
        thinkTime_ = WorldTimeMs();
        Think();
    }
    FireAtPlayer();
}

// While the player is far from it.
bool HunterAIStrategyType::KeepsToItsArea(Tile prey) const {
    // The second test is the diagonal of a square with sides of chaseDelta_: for 10 tiles, 200 is
    // exceeded from 15 tiles on (225), but not at 14 (196).
    return chaseDelta_ > 0 &&
           (HasStrayed() || 2 * chaseDelta_ * chaseDelta_ < SquaredDistanceInTiles(CarTile(), prey));
}

// It tries again after 10 to 13 seconds.
bool HunterAIStrategyType::HasGivenUp() const {
    // Drawn anew at each call, so between 10 and 13 seconds the answer can change from one plan to
    // the next.
    return WorldTimeMs() - failureTime_ < 10'000 + 1'000 * (GameRandom().Next() % 4);
}

std::optional<GroundPoint> HunterAIStrategyType::StraightAim() const {
    IVehicle const* const player = LivingPlayerVehicle();
    if (!atRoadsEnd_ || !player) return std::nullopt;
    return GroundPoint{player->Position().x, player->Position().z};
}

void HunterAIStrategyType::Think() {
    IVehicle const* const player = LivingPlayerVehicle();
    RoadPath route;
    // Cleared first, so that a detour never leaves the car aiming straight at the player.
    atRoadsEnd_ = false;
    if (!player || HasGivenUp()) {
        route = PlanDetour();
    } else {
        Tile const prey = player->GetTile();
        bool const chases = !KeepsToItsArea(prey);
        route = PlanChase(chases ? TileToReach(*player) : targetTile_);
        // Straight driving begins when the road can bring the car no closer: the route is down to
        // a single tile, or both are on the same one.
        atRoadsEnd_ = chases && !IsOnRoad(prey) && DistanceInTiles(CarTile(), prey) < kStraightTiles &&
                      (route.size() == 1 || prey == CarTile());
    }
    // A route of one tile leads nowhere, so the driver keeps what he has.
    if (route.size() > 1) owner_.SetRoute(std::move(route));
}

RoadPath HunterAIStrategyType::PlanChase(Tile goal) {
    Tile const tile = CarTile();
    if (goal == tile) {
        // Being at the goal counts as success and ends any waiting after a failure.
        failureTime_ = kLongAgo;
        if (!IsOnMap(tile)) return {};
        if (IsOnRoad(tile)) return Roam(kRoamingSteps);
        auto const road = SnapToRoad(tile);
        if (!road) return {};
        RoadPath route = RouteTo(*road);
        return route.empty() ? Roam(kRoamingSteps) : route;
    }
    RoadPath route = RouteTo(goal);
    if (route.empty())
        if (auto const road = FindNearestRoadTile(goal)) route = RouteTo(*road);
    // Noted before roaming fills the gap, or a failed search would look like a success and the
    // next plan would repeat it.
    failureTime_ = route.empty() ? WorldTimeMs() : kLongAgo;
    return route.empty() ? Roam(kRoamingSteps) : route;
}

// Somewhere else in the city. From open land the same road stays the goal until it is reached: the nearest
// one changes on the way.
RoadPath HunterAIStrategyType::PlanDetour() {
    if (IsOnRoad(CarTile()))
        wayBack_.reset();
    else if (!wayBack_)
        wayBack_ = FindNearestRoadTile(CarTile());
    // On a road, or with none to be found, the goal is a random road tile.
    auto const goal = wayBack_ ? wayBack_ : Course().PickRandomRoadTile();
    RoadPath route = goal ? RouteTo(*goal) : RoadPath();
    return route.empty() ? Roam(kRoamingSteps) : route;
}

}  // namespace tarmavox
