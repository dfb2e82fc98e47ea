#include "game/vehicles/strategies/racer.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"

namespace tarmavox {
namespace {

constexpr int kOffRoadSpeed = 20;
constexpr int kLaneMs = 5'000;
constexpr int kRoamingSteps = 100;  // without a course

}  // namespace

RacerAIStrategyType::RacerAIStrategyType(CAIDriver& owner)
    : AIStrategyType(owner, kRacerSkills),
      lastTile_(CarTile()),
      lastRoad_(CarTile()),
      speedBonus_(GameRandom().Next() % 10) {}

// A tunnel's road lies under other tiles.
bool RacerAIStrategyType::IsOffRoad() const {
    return !IsOnRoad(CarTile()) && !IsInTunnel(Car().surface);
}

// To the next gate. What he reaches along the last road does; off it he may come to one that leads nowhere.
bool RacerAIStrategyType::LeadsOn(Tile road) const {
    RoadPath const& checkpoints = Course().Checkpoints();
    bool const isNext = std::abs(road.x - lastRoad_.x) + std::abs(road.y - lastRoad_.y) <= 1;
    if (checkpoints.empty() || (isNext && CanStepBetweenTiles(lastRoad_, road))) return true;
    Tile const gate = checkpoints[checkpoint_ % checkpoints.size()].tile;
    return !SearchRoadPath(road, gate, LevelOf(Car())).empty();
}

int RacerAIStrategyType::GetTargetSpeed() const {
    if (IsOffRoad()) return kOffRoadSpeed;
    IVehicle const* const player = LivingPlayerVehicle();
    int const following = player ? player->speed + Skill().followSpeed : 0;
    return std::min(std::max({following + speedBonus_, cruiseSpeed_ + speedBonus_, 0}), secondSpeed_);
}

void RacerAIStrategyType::Tick() {
    // The countdown is no time in a lane, or the whole field would swerve across the grid at "go".
    if (!laneTime_) laneTime_ = WorldTimeMs();
    FireAtPlayer();
    bool const isElsewhere = std::exchange(lastTile_, CarTile()) != CarTile();
    if (IsOffRoad()) {
        owner_.SetMode(0);
        owner_.HeadFor(lastRoad_);
    } else {
        if (isElsewhere && LeadsOn(CarTile())) lastRoad_ = CarTile();
        ChangeLane();
    }
}

// Now and then, on straight roads.
void RacerAIStrategyType::ChangeLane() {
    if (IsCorner(CodeAt(owner_.Waypoint())) || !IsOnRoad(lastRoad_)) return owner_.SetMode(0);
    if (WorldTimeMs() - *laneTime_ <= kLaneMs || GameRandom().Next() >= 8'191) return;
    laneTime_ = WorldTimeMs();
    int const r = GameRandom().Next();
    owner_.SetMode(r < 10'922 ? -1 : r >= 21'844 ? 1 : 0);
}

void RacerAIStrategyType::Think() {
    if (IsOffRoad()) return owner_.HeadFor(lastRoad_);
    RoadPath const& checkpoints = Course().Checkpoints();
    if (checkpoints.size() < 2) return owner_.SetRoute(Roam(kRoamingSteps));
    checkpoint_ %= checkpoints.size();
    if (checkpoints[checkpoint_].tile == CarTile()) checkpoint_ = (checkpoint_ + 1) % checkpoints.size();
    RoadPath route = RouteTo(checkpoints[checkpoint_].tile);
    if (!route.empty()) owner_.SetRoute(std::move(route));
}

bool RacerAIStrategyType::GetTargetTile(Tile& tile) const {
    return Above().server->PickAITarget(tile);
}

}  // namespace tarmavox
