// Where a scenario puts cars: the computer's when they come, the player's at the start and after a wreck.
#include <algorithm>

#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/career/scenarios/running_scenario.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"
#include "game/world/roads/level_road.h"

namespace tarmavox {
namespace {

constexpr std::size_t kMostComputerCars = 64;
constexpr int kHighestSpeed = 300;

char const* TypeName(ScenarioAIGroup const& cars) {
    constexpr char const* kNames[] = {"Cop", "Hunter", "Racer", "Rogue", "Speeder"};
    return cars.m_strategyType < std::size(kNames) ? kNames[cars.m_strategyType] : "";
}

int AtMost(std::uint32_t number, int limit) {
    return static_cast<int>(std::min(number, static_cast<std::uint32_t>(limit)));
}

bool HasRoomForCar() {
    return ComputerDriverFactory().Live().size() < kMostComputerCars;
}

// On the middle of the tile, which is also where it comes back to life.
CAIDriver& MakeCar(ScenarioAIGroup const& cars, Tile tile) {
    IVehicle& car = *CreateNewCar(CarFactory(), ComputerDriverFactory());
    auto& driver = static_cast<CAIDriver&>(*car.GetDriver());
    driver.SetStrategy(static_cast<StrategyType>(cars.m_strategyType));
    driver.SetHomeTile({cars.m_homeX, cars.m_homeY});
    driver.SetSkillLevel(static_cast<int>(cars.m_skillLevel));
    driver.SetStrategySpeeds(std::clamp(cars.m_cruiseSpeed, 0, kHighestSpeed),
                             std::clamp(cars.m_secondSpeed, 0, kHighestSpeed));
    driver.SetRespawns(cars.m_respawn != 0);
    if (cars.m_bodyModel != 0) car.GetModel()->Create(static_cast<int>(cars.m_bodyModel));
    PlaceVehicleOnTile(car, tile);
    driver.SetTargetTile(tile);
    return driver;
}

void PlaceAnywhere(ScenarioAIGroup const& cars) {
    DebugPrintf(" %u of type %s randomly placed", cars.m_count, TypeName(cars));
    for (std::uint32_t made = 0; made < cars.m_count && HasRoomForCar(); ++made) {
        auto const tile = Course().PickRandomRoadTile();
        if (!tile) return;
        MakeCar(cars, *tile);
    }
}

}  // namespace

void CRunningScenario::PlaceAIs(ScenarioAIGroup const& cars) {
    bool const races = static_cast<StrategyType>(cars.m_strategyType) == StrategyType::kRacer;
    if (cars.m_startX == ScenarioAIGroup::kAnywhere && !races) return PlaceAnywhere(cars);

    DebugPrintf(" %u of type %s placed at %d, %d", cars.m_count, TypeName(cars), cars.m_startX,
                cars.m_startY);
    for (std::uint32_t made = 0; made < cars.m_count && HasRoomForCar(); ++made) {
        CAIDriver& driver = MakeCar(cars, races ? grid_.GetTile() : Tile{cars.m_startX, cars.m_startY});
        driver.SetChaseDelta(AtMost(cars.m_chaseDelta, kCitySide));
        IVehicle& car = *driver.GetVehicle();
        StartGrid::Slot const slot = grid_.TakeSlot(races ? car.GetModel()->Radius() : Fixed());
        car.SetPosition(car.Position() + Vector3{Fixed::FromInt(slot.dx), Fixed(), Fixed::FromInt(slot.dz)});
        if (!races) continue;
        car.heading = grid_.Heading();
        driver.SetMode(slot.lane);
    }
}

Tile CRunningScenario::GetStartTile() const {
    if (m_runState != ScenarioRunState::kIdle) return startTile_;
    auto tile = Course().FindSpawnTile();
    if (!tile || !IsLevelRoad(*tile)) tile = DrawLevelRoad([] { return Course().PickRandomRoadTile(); });
    return tile.value_or(Tile{0, 0});
}

std::optional<Tile> CRunningScenario::PickTargetTile() const {
    if (m_runState != ScenarioRunState::kRunning || m_checkpoints.empty())
        return DrawLevelRoad([] { return Course().PickRandomRoadTile(); });
    if (m_laps != 0) return m_checkpoints[race_.lastReached];
    std::size_t const drawn = GameRandom().Next() * m_checkpoints.size() / ClassicRandom::kMax;
    return m_checkpoints[std::min(drawn, m_checkpoints.size() - 1)];
}

std::optional<Tile> CRunningScenario::FindTileNearGoal() const {
    return FindNearestOpenTile(m_goalTile);
}

std::optional<Tile> CRunningScenario::FindWayOn(Tile from) const {
    if (m_laps == 0 || race_.next >= m_checkpoints.size()) return std::nullopt;
    StartLevel const level = IsHighwayDeck(CodeAt(from)) ? StartLevel::kHighway : StartLevel::kGround;
    RoadPath const way = FindRoadRoute(from, m_checkpoints[race_.next], level);
    return way.size() > 1 ? std::optional(way[1].tile) : std::nullopt;
}

}  // namespace tarmavox
