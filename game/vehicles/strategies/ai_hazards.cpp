// What a computer driver does about weapons on its road: it hops, raises a shield, or sets them off.
#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {
namespace {

constexpr int kShieldMs = 5'000;
// The cover of a spray ends before the next spray can start: after one at 10,000 ms it lasts until
// 12,000, and the next may come at 12,500.
constexpr int kSprayPauseMs = 2'500, kSprayCoverMs = 2'000;
constexpr int kDebris = 510, kDebrisLifeMs = 2'500;

enum class Reaction { kNone, kHop, kShield, kSpray };

// The bands of one random number give the odds. With r = 8,000 a driver of level 1 hops, level 2
// raises the shield, level 3 sprays and level 4 does nothing. Level 0 never reacts.
Reaction ChooseReaction(int skillLevel) {
    int const r = GameRandom().Next();
    switch (skillLevel) {
        case 1:
            return r < 16'383 ? Reaction::kHop : Reaction::kNone;
        case 2:
            return r < 6'553 ? Reaction::kHop : r < 17'475 ? Reaction::kShield : Reaction::kNone;
        case 3:
            return r < 3'276    ? Reaction::kHop
                   : r < 9'829  ? Reaction::kSpray
                   : r < 20'751 ? Reaction::kNone
                                : Reaction::kShield;
        case 4:
            return r < 3'276    ? Reaction::kHop
                   : r < 9'829  ? Reaction::kNone
                   : r < 22'935 ? Reaction::kShield
                                : Reaction::kSpray;
        default:
            return Reaction::kNone;
    }
}

}  // namespace

bool HasWeaponObjects(Tile tile) {
    return IsOnMap(tile) && Above().weapons->CountWeaponObjects(tile) != 0;
}

// A waypoint without weapons takes the shield down at once, even before its time is up.
void AIStrategyType::TakeAction(bool onHazard) {
    if (!onHazard) return StopShield();
    switch (ChooseReaction(skillLevel_)) {
        case Reaction::kHop:
            // The hazard may lie further along the road, so a hop needs weapons on the car's own
            // tile as well, and no tunnel around it.
            if (HasWeaponObjects(CarTile()) && !IsInTunnel(Car().surface)) Car().HandleRollover(true);
            break;
        case Reaction::kShield:
            StartShield();
            break;
        case Reaction::kSpray:
            if (WorldTimeMs() - actionTime_ < kSprayPauseMs) return;
            SprayDebris();
            break;
        case Reaction::kNone:
            break;
    }
    // The shield's age is checked here, at waypoints, so it can outlast its five seconds until the
    // next one. Choosing the shield again restarts the time.
    if (shielded_ && WorldTimeMs() - shieldTime_ > kShieldMs) StopShield();
}

bool AIStrategyType::IsCovered() const {
    return shielded_ || WorldTimeMs() - actionTime_ < kSprayCoverMs;
}

void AIStrategyType::StartShield() {
    // The shield counts with or without a model to show it on.
    if (Car().GetModel()) Car().GetModel()->SetShieldShown(true);
    shielded_ = true;
    shieldTime_ = WorldTimeMs();
}

void AIStrategyType::StopShield() {
    if (Car().GetModel()) Car().GetModel()->SetShieldShown(false);
    shielded_ = false;
}

// Two fans of debris that fly ahead of the car and set off what lies there.
void AIStrategyType::SprayDebris() {
    IVehicle const& vehicle = Car();
    auto const [s, c] = SinCos(Fixed::FromInt(vehicle.heading));
    constexpr Fixed kRise = Fixed::FromRaw(23'199);
    // The car's speed stretches the way forward but not the rise: at speed 30, a distance of 10
    // goes 40 ahead and climbs as for 10. Fast cars therefore throw flatter.
    auto const ahead = [&, s = s, c = c](int distance) {
        Fixed const length = Fixed::FromInt(distance + vehicle.speed);
        return Vector3{length * s, kRise * distance, length * c};
    };
    for (Fixed const side : {5_fx, -5_fx}) {
        ThrownPiece piece{
            .objectType = kDebris, .lifeMs = kDebrisLifeMs, .position = {}, .velocity = {}, .restitution = 0};
        // The sideways step (c, -s) is at right angles to the heading (s, c), which puts one fan 5
        // to each side.
        piece.position = vehicle.Position() + ahead(20) + Vector3{c * side, Fixed(), -(s * side)};
        for (int const speed : {10, 20, 30, 40}) {
            piece.velocity = ahead(speed);
            Above().cityLife->Throw(piece);
        }
    }
    actionTime_ = WorldTimeMs();
}

}  // namespace tarmavox
