/*
 * Runs a computer-driven car step by step: the strategy chooses where to go, and the driver turns
 * that into a waypoint, a heading and a throttle. Drive deals first with a wreck, then with a car
 * in the air, and otherwise navigates, lets the vehicle move and notes whether it got anywhere.
 * The route, its index and the waypoint describe one position together, so they have to change
 * together. A strategy must be set before the car is driven, since most methods use it without a
 * test.
 */
#include "game/vehicles/drivers/ai_driver.h"

#include <cstdlib>
#include <utility>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/events/world_clock.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/strategies/hunter.h"
#include "game/vehicles/strategies/police.h"
#include "game/vehicles/strategies/racer.h"
#include "game/vehicles/strategies/rogue.h"
#include "game/vehicles/strategies/speeder.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"
#include "texts/game/scenarios.h"

namespace tarmavox {
namespace {

constexpr int kWreckMs = 20'000;
constexpr int kShootingDistance = 48;  // from there it doesn't drive on straight at its aim

// Indexed by the number of the StrategyType. The length is also the limit for valid types in
// SetStrategy, and it puts the civilian name right behind the names by type, so a new type needs
// an entry here and a name in the texts.
constexpr int kModels[] = {423, 476, 420, 422, 418, 418, 476, 418};  // by type
constexpr int kCivilianName = text::kFirstDriverName + std::size(kModels);

VehicleSpec SpecOf(StrategyType type) {
    return {200,  50,
            450,  kModels[static_cast<int>(type)],
            "AI", {5, {{{20, 60}, {40, 60}, {60, 60}, {80, 60}, {100, 60}}}, 4000, 6000}};
}

// Staying on the tile or going to one of its four neighbours. A diagonal counts as two steps and
// fails: from (4,4) to (5,5) is 1 + 1.
bool IsRouteStepValid(Tile from, Tile to) {
    int const steps = std::abs(to.x - from.x) + std::abs(to.y - from.y);
    return steps == 0 || (steps == 1 && CanStepBetweenTiles(from, to));
}

std::unique_ptr<AIStrategyType> MakeStrategy(StrategyType type, CAIDriver& driver) {
    switch (type) {
        case StrategyType::kCop:
            return std::make_unique<CopAIStrategyType>(driver);
        case StrategyType::kHunter:
        case StrategyType::kBoss:
            return std::make_unique<HunterAIStrategyType>(driver);
        case StrategyType::kRacer:
            return std::make_unique<RacerAIStrategyType>(driver);
        case StrategyType::kRogue:
            return std::make_unique<RogueAIStrategyType>(driver);
        // Speeder, courier and ally end up here; SetStrategy then turns on the courier's mode.
        default:
            return std::make_unique<SpeederAIStrategyType>(driver);
    }
}

}  // namespace

CAIDriver::CAIDriver() = default;
CAIDriver::~CAIDriver() = default;

void CAIDriver::Start() {
    GetVehicle()->EquipForAI();
    SetStrategy(type_);
}

// A scenario file may name a type that there isn't.
void CAIDriver::SetStrategy(StrategyType type) {
    auto const number = static_cast<std::size_t>(type);
    // As an unsigned number a negative type becomes huge, so one comparison catches both ends: -1
    // and 8 both turn into a speeder.
    type_ = number < std::size(kModels) ? type : StrategyType::kSpeeder;
    // This replaces the old strategy with all that was set on it, and Start comes through here
    // too. Skill level, speeds, home and target have to be set afterwards.
    TakeStrategy(MakeStrategy(type_, *this));
    strategy_->SetSkillLevel(0);
    strategy_->SetCourierMode(type_ == StrategyType::kCourier);
    GetVehicle()->ApplySpec(SpecOf(type_));
}

void CAIDriver::TakeStrategy(std::unique_ptr<AIStrategyType> strategy) {
    strategy_ = std::move(strategy);
}

void CAIDriver::SetChaseDelta(int tiles) {
    strategy_->SetChaseDelta(tiles);
}
void CAIDriver::SetTargetTile(Tile tile) {
    previousTile_ = tile;
    strategy_->SetTargetTile(tile);
}
void CAIDriver::SetHomeTile(Tile tile) {
    waypoint_ = tile;
    strategy_->SetHomeTile(tile);
}
void CAIDriver::SetSkillLevel(int level) {
    strategy_->SetSkillLevel(level);
}
void CAIDriver::SetStrategySpeeds(int cruise, int second) {
    strategy_->SetSpeeds(cruise, second);
}

char const* CAIDriver::GetName() {
    // The strategy is tested rather than type_, because type_ has a value from the beginning.
    return LocalText(strategy_ ? text::kFirstDriverName + static_cast<int>(type_) : kCivilianName);
}

bool CAIDriver::PickTarget(Tile& target) {
    return strategy_->GetTargetTile(target);
}

// The computer's cars don't hurt each other; the world hurts everyone.
bool CAIDriver::CanBeHitBy(int attackerDriverId) const {
    if (attackerDriverId == kNoDriver) return true;
    if (!PlayerDriver() || attackerDriverId != PlayerDriver()->driverId) return false;
    // Merely asking tells the strategy of the player's attack, even if its cover then turns the
    // hit away.
    strategy_->OnAttacked();
    return !strategy_->IsCovered();
}

void CAIDriver::OnVehicleDestroyed() {
    deathTime_ = WorldTimeMs();
    strategy_->OnDestroyed();
}

void CAIDriver::Revive() {
    if (GetVehicle()->IsAlive() && GetVehicle()->surface == Surface::kDeepWater) GetVehicle()->Respawn();
}

void CAIDriver::PlaceVehicle(Vector3 const& position) {
    IDriver::PlaceVehicle(position);
    previousTile_ = WorldToTile(position);
    // Step 0 of a route is the car's own tile, so the next one to reach is step 1. The waypoint
    // isn't changed here; if it is no neighbour of the new place, FollowRoute asks for a new plan.
    routeIndex_ = 1;
    AimAtNextTile(previousTile_, waypoint_);
}

// --- The route ---

void CAIDriver::SetRoute(RoadPath route) {
    // Read before the route is moved away below. With fewer than two steps the old waypoint and
    // index stay.
    if (route.size() > 1) {
        waypoint_ = route[1].tile;
        routeIndex_ = 1;
    }
    route_ = std::move(route);
}

void CAIDriver::HeadFor(Tile tile) {
    waypoint_ = tile;
    route_ = {RouteStep{tile}};
    // The single step is the waypoint itself. Once the car is there, the index becomes 1, which is
    // past the end, and FollowRoute replans.
    routeIndex_ = 0;
}

void CAIDriver::Replan() {
    strategy_->Think();
}

void CAIDriver::FollowRoute(Tile tile) {
    if (route_.empty()) {
        Replan();
    } else if (tile == waypoint_) {
        if (++routeIndex_ < route_.size())
            waypoint_ = route_[routeIndex_].tile;
        else
            Replan();
        strategy_->TakeAction(HasWeaponObjects(tile) || HasWeaponObjects(waypoint_));
    } else if (tile != previousTile_) {
        // Neither the waypoint nor the tile of the last step: the car has been pushed off its
        // route.
        Replan();
    }
    previousTile_ = tile;
    // Tested after each of the cases above, so a new plan whose first step can't be driven is
    // asked for again at once.
    if (!IsRouteStepValid(tile, waypoint_)) Replan();
}

int CAIDriver::CodeOfNextStep() const {
    return routeIndex_ < route_.size() ? CodeAt(route_[routeIndex_].tile) : 0;
}

// --- One step ---

void CAIDriver::Drive() {
    IVehicle& vehicle = *GetVehicle();
    if (!vehicle.IsAlive() && WaitForRespawn()) return;
    GiveUpWhenHeld();
    if (vehicle.airborne) {
        vehicle.Update();
        if (IsStuck()) NoteProgress(false);  // a hop frees it, unless a low roof is in the way
        Revive();
        return;
    }
    Navigate();
    // The strategy may have taken the car out of the game while it planned.
    if (vehicle.removeRequested) return;
    bool const moves = WantsToMove();  // a wall takes the throttle away
    vehicle.Update();
    NoteProgress(moves);
    Revive();
}

void CAIDriver::Navigate() {
    IVehicle& vehicle = *GetVehicle();
    if (vehicle.spinOutTimer == Fixed())
        strategy_->Tick();
    else
        throttle = 0;
    startTile_ = vehicle.GetTile();
    if (auto const aim = strategy_->StraightAim()) {
        aim_ = *aim;
        SteerAndThrottle();
        // The faster the car, the earlier it lets go: at speed 30 the throttle closes within 48 +
        // 30 = 78 of the aim. This must follow SteerAndThrottle, which sets the throttle anew.
        if (DistanceToAimPoint() < kShootingDistance + vehicle.speed) throttle = 0;
    } else {
        FollowRoute(startTile_);
        if (vehicle.removeRequested) return;
        Steer(startTile_);
    }

    // Comes last because the hop goes towards the aim point that was just set.
    HopWhenStuck();
}

// True while the car is a wreck. One that doesn't come back leaves the game as soon as its pieces fly.
bool CAIDriver::WaitForRespawn() {
    IVehicle& vehicle = *GetVehicle();
    if (!respawns_ || WorldTimeMs() - deathTime_ <= kWreckMs) {
        vehicle.Update();
        vehicle.removeRequested = !respawns_;
        return true;
    }
    vehicle.Respawn();
    // False lets Drive go on with the revived car in the same step.
    return false;
}

void DestroyComputerCars() {
    // Asks for the first driver afresh each time, as the list changes under the loop. It ends
    // because destroying a vehicle takes its driver off the live list.
    while (!ComputerDriverFactory().Live().empty())
        DestroyVehicle(ComputerDriverFactory().Live().front()->GetVehicle());
}

}  // namespace tarmavox
