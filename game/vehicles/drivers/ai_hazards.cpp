// What gets in a computer driver's way: weapons left on the road, and corners that a car can't leave.
#include "game/base/angle.h"
#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/events/world_clock.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr int kSprayPauseMs = 2'500;
constexpr int kDebris = 510, kDebrisLifeMs = 2'500;
constexpr int kGiveUpMs = 30'000;
constexpr int kSight = 8;  // tiles

enum class Reaction { kNone, kHop, kShield, kSpray };

// One draw is held against rising limits, so the order of the tests matters. At level 2 a draw of
// 5,000 hops, 10,000 raises the shield and 20,000 does nothing. Level 0 and levels above 4 never
// react.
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

bool HasWeaponObjects(Tile tile) {
    // The map test comes first, so that nobody counts weapons on a tile outside the grid.
    return IsOnMap(tile) && Above().weapons->CountWeaponObjects(tile) != 0;
}

}  // namespace

void CAIDriver::MindHazards(Tile tile) {
    bool const isHere = HasWeaponObjects(tile);
    if (!isHere && !HasWeaponObjects(waypoint_)) return strategy_->StopShield();
    switch (ChooseReaction(strategy_->SkillLevel())) {
        case Reaction::kHop:
            // A weapon on the tile ahead isn't enough for a hop: the car must already be on the
            // weapon's tile, and not in a tunnel.
            if (isHere && !IsInTunnel(GetVehicle()->state)) GetVehicle()->HandleRollover(true);
            break;
        case Reaction::kShield:
            strategy_->StartShield();
            break;
        case Reaction::kSpray:
            if (WorldTimeMs() - sprayTime_ < kSprayPauseMs) return;
            SprayDebris();
            break;
        case Reaction::kNone:
            break;
    }
    strategy_->StopOldShield();
}

// Two fans of debris that fly ahead of the car and set off what lies there.
void CAIDriver::SprayDebris() {
    IVehicle const& vehicle = *GetVehicle();
    auto const [s, c] = SinCos(Fixed::FromInt(vehicle.heading));
    constexpr Fixed kRise = Fixed::FromRaw(23'199);
    // Serves both as an offset and as a velocity. The car's speed is added along the heading but
    // not to the rise: at speed 30, ahead(20) lies 50 units in front, and the four pieces of a fan
    // fly at 40, 50, 60 and 70 over the ground.
    auto const ahead = [&, s = s, c = c](int distance) {
        Fixed const length = Fixed::FromInt(distance + vehicle.speed);
        return Vector3{length * s, kRise * distance, length * c};
    };
    for (Fixed const side : {5_fx, -5_fx}) {
        ThrownPiece piece{.objectType = kDebris, .lifeMs = kDebrisLifeMs, .position = {}, .velocity = {}};
        // The last vector stands at right angles to the heading, so the fans start 5 units to
        // either side of the car's middle line.
        piece.position = vehicle.Position() + ahead(20) + Vector3{c * side, Fixed(), -(s * side)};
        for (int const speed : {10, 20, 30, 40}) {
            piece.velocity = ahead(speed);
            Above().cityLife->Throw(piece);
        }
    }
    // Starts the pause that MindHazards checks before the next spray.
    sprayTime_ = WorldTimeMs();
}

// A hop frees a car from most things. What holds it for half a minute holds it for good: then it comes back
// elsewhere, unless the player is there to see it.
void CAIDriver::GiveUpWhenHeld() {
    IVehicle& vehicle = *GetVehicle();
    // Driving to and fro between neighbouring tiles counts as being held. With a rest tile of
    // (10,10), the car at (11,10) leaves the clock running, and at (12,10) it starts again.
    if (DistanceInTiles(vehicle.GetTile(), restTile_) > 1) {
        restTile_ = vehicle.GetTile();
        restTime_ = WorldTimeMs();
    }
    IVehicle const* const player = PlayerVehicle();
    bool const isSeen = player && DistanceInTiles(vehicle.GetTile(), player->GetTile()) < kSight;
    // Being seen only puts the end off. The clock isn't set back, so a car whose time is up goes
    // in the first step that finds the player 8 tiles away or more.
    if (WorldTimeMs() - restTime_ <= kGiveUpMs || isSeen) return;
    DebugPrintf("AI gives up");
    // Gives the car a full new period at its next place, even if that is close to the old one.
    restTime_ = WorldTimeMs();
    stuckSteps_ = 0;
    vehicle.Respawn();
}

void CAIDriver::NoteProgress(Vector3 const& before) {
    auto const sameWholeUnits = [](Vector3 const& a, Vector3 const& b) {
        // Compares whole units on all three axes: from 12.1 to 12.9 is no movement, from 12.9 to
        // 13.0 is.
        return a.x.Floor() == b.x.Floor() && a.y.Floor() == b.y.Floor() && a.z.Floor() == b.z.Floor();
    };
    if (throttle > 0 && sameWholeUnits(before, GetVehicle()->Position())) {
        DebugPrintf("AI thinks it might be stuck");
        // The count goes up and down by one and stops at zero, so a single good step doesn't wipe
        // out a long wait.
        ++stuckSteps_;
    } else if (stuckSteps_ > 0) {
        DebugPrintf("AI not sure if it's stuck");
        --stuckSteps_;
    }
}

}  // namespace tarmavox
