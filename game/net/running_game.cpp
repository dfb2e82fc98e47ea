// What the floors below ask about the running game.
#include <algorithm>

#include "game/career/scenarios/running_scenario.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

// Leaves target as it was when there is no tile, so a caller has to look at the result before
// using it.
bool Give(std::optional<Tile> tile, Tile& target) {
    if (tile) target = *tile;
    return tile.has_value();
}

// Asks only the live network drivers. A car whose life is kOutOfPlay takes up no tile, although it
// can still name one.
bool IsTakenByOtherPlayer(Tile tile) {
    return std::ranges::any_of(NetworkDriverFactory().Live(), [tile](auto const& driver) {
        IVehicle const& car = *driver->GetVehicle();
        return car.life != Life::kOutOfPlay && car.GetTile() == tile;
    });
}

}  // namespace

// The role is tested first, so a host's own setting outweighs a scenario. Free play counts here
// but not in GetCoursePackageDensity, and outside both only a running single-player scenario gives
// more than 0.
int CGameServer::GetPackageDensity() const {
    if (role_ == NetworkRole::kHost || freePlay_) return packageDensity_;
    return IsSinglePlayerGame() && IsScenarioRunning() ? RunningScenario().GetAmmoPacks() : 0;
}

int CGameServer::GetCoursePackageDensity() const {
    if (role_ == NetworkRole::kHost) return packageDensity_;
    return IsSinglePlayerGame() && IsScenarioRunning() ? RunningScenario().GetAmmo() : 0;
}

bool CGameServer::PickRandomTarget(Tile& target) {
    return Give(RunningScenario().PickTargetTile(), target);
}

bool CGameServer::PickAITarget(Tile& target) {
    return IsScenarioRunning() ? Give(RunningScenario().FindTileNearGoal(), target)
                               : PickRandomTarget(target);
}

std::optional<Tile> CGameServer::FindWayOn(Tile from) {
    return IsScenarioRunning() ? RunningScenario().FindWayOn(from) : std::nullopt;
}

// In a small town chance would often put a newcomer into another player's car.
Tile CGameServer::GetStartTile() const {
    // The first pick counts as a try: one tile is drawn before the loop and at most 19 in it, 20
    // in all. The last is returned even if it is taken, so a full town can't hold up the start.
    constexpr int kTries = 20;
    Tile tile = RunningScenario().GetStartTile();
    for (int tries = 1; tries < kTries && IsTakenByOtherPlayer(tile); ++tries)
        tile = RunningScenario().GetStartTile();
    return tile;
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
