// What the floors below ask about the running game.
#include "game/net/game_server.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/course/course.h"

namespace tarmavox {

// Without a scenario only a host and a free drive have packages on their roads.
int CGameServer::GetPackageDensity() const {
    return role_ == NetworkRole::kHost || freePlay_ ? packageDensity_ : 0;
}

int CGameServer::GetCoursePackageDensity() const {
    return role_ == NetworkRole::kHost ? packageDensity_ : 0;
}

bool CGameServer::PickRandomTarget(Tile& target) {
    auto const tile = Course().PickRandomRoadTile();
    if (tile) target = *tile;
    return tile.has_value();
}

bool CGameServer::PickAITarget(Tile& target) {
    return PickRandomTarget(target);
}

Tile CGameServer::GetStartTile() const {
    auto tile = Course().FindSpawnTile();
    if (!tile) tile = Course().PickRandomRoadTile();
    return tile.value_or(Tile{0, 0});
}

MapVisibility ClassifyDriver(IDriver const& driver) {
    if (driver.Kind() == DriverKind::kNetwork) return MapVisibility::kAlways;
    if (driver.Kind() != DriverKind::kComputer) return MapVisibility::kNever;
    switch (static_cast<StrategyType>(driver.StrategyKind())) {
        case StrategyType::kHunter:
        case StrategyType::kRogue:
        case StrategyType::kBoss:
            return MapVisibility::kAlways;
        case StrategyType::kCop:
            return MapVisibility::kWithRadarDetector;
        default:
            return MapVisibility::kNever;
    }
}

}  // namespace tarmavox
