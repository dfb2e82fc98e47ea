/*
 * Common ground of the computer drivers: it plans routes for the level that the car is on, finds a
 * tile for it to come back to, and decides when and with what it shoots. The strategies built on
 * it call RouteTo or Roam to plan, and FireAtPlayer as they tick. Both planners first look for a
 * way out from below a highway. The skill level picks the table row that firing and damage are
 * read from.
 */
#include "game/vehicles/strategies/ai_strategy.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"

namespace tarmavox {

AIStrategyType::AIStrategyType(CAIDriver& owner, AISkillTable const& skills)
    : owner_(owner), skills_(skills) {}

IVehicle& AIStrategyType::Car() const {
    // The owner must have a vehicle by now; nearly everything here goes through this reference.
    return *owner_.GetVehicle();
}

// Whoever has fallen off a highway first looks for a street, and doesn't follow the deck from below.
std::optional<RoadPath> AIStrategyType::WayOutFromBelow() const {
    Tile const tile = CarTile();
    int const code = CodeAt(tile);
    if (!IsHighwayDeck(code) || IsHighwayAboveStreet(code) || LevelOf(Car()) != StartLevel::kGround)
        return std::nullopt;
    auto const street = FindNearestStreet(tile);
    // An empty path is not the same as nullopt: it says that the car is below a deck with no way
    // out, and the planners return it without a further search.
    return street ? SearchOpenPath(tile, *street) : RoadPath();
}

RoadPath AIStrategyType::RouteTo(Tile goal) const {
    if (auto way = WayOutFromBelow()) return *way;
    return FindRoadRoute(CarTile(), goal, LevelOf(Car()));
}

RoadPath AIStrategyType::Roam(int steps) const {
    if (auto way = WayOutFromBelow()) return *way;
    return PlanDriverRoute(CarTile(), steps, GameRandom(), LevelOf(Car()));
}

bool AIStrategyType::HasStrayed() const {
    // The distance is cut to whole tiles, so with a limit of 5 a car 5.8 tiles away has not
    // strayed yet.
    return chaseDelta_ > 0 && DistanceInTiles(CarTile(), targetTile_) > chaseDelta_;
}

void AIStrategyType::SetSkillLevel(int level) {
    skillLevel_ = std::clamp(level, 0, static_cast<int>(skills_.size()) - 1);
    Car().ClearParts(Skill().maxDamage);
}

// The road nearest to the target on the way to a point beyond it, away from the player.
bool AIStrategyType::GetTargetTile(Tile& tile) const {
    tile = targetTile_;
    IVehicle const* const player = PlayerVehicle();
    if (chaseDelta_ == 0 || !player) return true;
    Tile const prey = player->GetTile();
    auto const approach = [](int& at, int end) { at += (at < end) - (at > end); };
    // With the target at (50, 50), the player at (40, 60) and a delta of 6, the search starts at
    // (56, 44) and steps back by y and x in turn. It ends at the first road, or at the target
    // itself if it meets none.
    tile.x += targetTile_.x > prey.x ? chaseDelta_ : -chaseDelta_;
    tile.y += targetTile_.y > prey.y ? chaseDelta_ : -chaseDelta_;
    while (!IsOnRoad(tile) && tile != targetTile_) {
        approach(tile.y, targetTile_.y);
        if (IsOnRoad(tile)) break;
        approach(tile.x, targetTile_.x);
    }
    return true;
}

// A car that has just touched others holds its fire longer and shoots less often.
void AIStrategyType::FireAtPlayer() {
    IVehicle& car = Car();
    // Each contact adds a second: a firing rate of 4 with 2 contacts makes 6 seconds. The draw
    // below then holds back about one try in five, and as that leaves the time of the last shot
    // alone, the next call may try again.
    if (WorldTimeMs() - lastShot_ < (Skill().firingRate + car.contactCount) * 1000) return;
    if (GameRandom().Next() % 10 < car.contactCount) return;
    IVehicle const* const player = LivingPlayerVehicle();
    if (!player || IsInTunnel(player->surface) != IsInTunnel(car.surface) || shielded_) return;

    Vector3 toPlayer = player->Position() - car.Position();
    // Squared tiles: below 16 is nearer than 4 tiles, and above 4 is farther than 2. The bearing
    // is in tenths of a degree, from 0 dead ahead to 1800 behind.
    int const distance = SquaredDistanceInTiles(car.GetTile(), player->GetTile());
    int const bearing = std::abs(ShortWay(FixedAtan2(toPlayer.x, toPlayer.z).Floor() - car.heading));
    if (distance >= 16 || FixedNormalize(toPlayer) == Fixed()) return;

    // Within 15 degrees of the nose, missiles come before the gun, which also serves at close
    // range or when the car has no missiles.
    if (bearing < 150) {
        bool const inMissileRange = distance > 4;
        if (inMissileRange && Skill().trackingMissileDamage != 0)
            Fire(ComputerWeapon::kTrackingMissile, Skill().trackingMissileDamage, toPlayer);
        else if (inMissileRange && Skill().dumbfireMissileDamage != 0)
            Fire(ComputerWeapon::kDumbfireMissile, Skill().dumbfireMissileDamage, toPlayer);
        else if (Skill().machineGunDamage != 0)
            Fire(ComputerWeapon::kMachineGun, Skill().machineGunDamage, toPlayer);
    } else if (bearing > 1650 && distance > 4 && Skill().mineDamage != 0) {
        // A mine gets the car's own heading, not the direction to the player behind it.
        auto const [s, c] = SinCos(Fixed::FromInt(car.heading));
        Fire(ComputerWeapon::kMine, Skill().mineDamage, {s, Fixed(), c});
    }
}

void AIStrategyType::Fire(ComputerWeapon weapon, int damage, Vector3 const& direction) {
    lastShot_ = WorldTimeMs();
    Above().weapons->FireComputerWeapon({owner_.driverId, weapon, damage, Car().Position(), direction});
}

IVehicle* LivingPlayerVehicle() {
    IVehicle* const player = PlayerVehicle();
    return player && player->IsAlive() ? player : nullptr;
}

StartLevel LevelOf(IVehicle const& car) {
    if (IsInTunnel(car.surface)) return StartLevel::kTunnel;
    auto const [x, y, z] = car.Position();
    Tile const tile = car.GetTile();
    // A car up to 8 below the surface height still counts as on the deck; one further down is on
    // the ground.
    bool const onHighway = IsHighwayDeck(CodeAt(tile)) && y + 8_fx >= GetSurfaceHeightAt(x, z);
    return onHighway ? StartLevel::kHighway : StartLevel::kGround;
}

bool IsOnRoad(Tile tile) {
    return IsRoadTile(CodeAt(tile));
}

// Saves the root: compare it with the square of a limit.
int SquaredDistanceInTiles(Tile a, Tile b) {
    return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y);
}

int DistanceInTiles(Tile a, Tile b) {
    return static_cast<int>(std::sqrt(SquaredDistanceInTiles(a, b)));
}

}  // namespace tarmavox
