/*
 * Roams at cruising speed and slows to 20 on open ground. Tick calls Think as soon as a strayed
 * car enters another tile, and Think then leads it back to the road or to its target tile.
 */
#include "game/vehicles/strategies/speeder.h"

#include <utility>

#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"

namespace tarmavox {
namespace {

constexpr int kRoamingSteps = 100;
constexpr int kOffRoadSpeed = 20;

}  // namespace

bool SpeederAIStrategyType::IsOnOpenGround() const {
    Tile const tile = CarTile();
    // The map check has to come first, since the tile indexes AltMap.
    return IsOnMap(tile) && !IsOnRoad(tile) && DeckField(City().AltMap[tile.x][tile.y]) == 0;
}

int SpeederAIStrategyType::GetTargetSpeed() const {
    return IsOnOpenGround() ? kOffRoadSpeed : cruiseSpeed_;
}

void SpeederAIStrategyType::Tick() {
    if (attacked_) FireAtPlayer();
    Tile const tile = CarTile();
    if (isCourier_ && Course().HasPickupKindAt(tile)) Course().TakePickupAt(tile);
    // From the same tile the way back stays the same.
    if (std::exchange(lastTile_, tile) != tile && HasStrayed()) Think();
}

void SpeederAIStrategyType::Think() {
    Tile const tile = CarTile();
    if (!IsOnMap(tile)) return Car().Respawn();
    if (IsOnOpenGround()) {
        auto const road = SnapToRoad(tile);
        if (!road) return Car().Respawn();
        return owner_.SetRoute(RouteTo(*road));
    }
    RoadPath route;
    if (HasStrayed()) route = RouteTo(targetTile_);
    // The route is empty here if the car hasn't strayed, or if no way leads back to the target.
    if (route.empty()) route = Roam(kRoamingSteps);
    owner_.SetRoute(std::move(route));
}

}  // namespace tarmavox
