// How a computer driver notices that its car is stuck, and when it gives up.
#include "game/base/debug.h"
#include "game/events/world_clock.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr int kGiveUpMs = 30'000;
constexpr int kSight = 8;      // tiles
constexpr int kPatience = 40;  // steps on one spot

}  // namespace

// A hop frees a car from most things. What holds it for half a minute holds it for good: then it comes back
// elsewhere, unless the player is there to see it.
void CAIDriver::GiveUpWhenHeld() {
    IVehicle& vehicle = *GetVehicle();
    if (DistanceInTiles(vehicle.GetTile(), restTile_) > 1) {
        restTile_ = vehicle.GetTile();
        restTime_ = WorldTimeMs();
    }
    IVehicle const* const player = PlayerVehicle();
    bool const isSeen = player && DistanceInTiles(vehicle.GetTile(), player->GetTile()) < kSight;
    if (WorldTimeMs() - restTime_ <= kGiveUpMs || isSeen) return;
    DebugPrintf("AI gives up");
    restTime_ = WorldTimeMs();
    stuckSteps_ = 0;
    vehicle.Respawn();
}

bool CAIDriver::IsStuck() const {
    return stuckSteps_ > kPatience;
}

// Also whoever lies on his side, or stands against the one whom he hunts.
bool CAIDriver::WantsToMove() const {
    constexpr int kTouching = 16;
    IVehicle const& vehicle = *GetVehicle();
    return throttle > 0 || IsOnSide(vehicle.pitch) || IsOnSide(vehicle.roll) ||
           (strategy_->StraightAim() && DistanceToAimPoint() < kTouching);
}

// A wall throws a car back again and again: that is no progress.
void CAIDriver::NoteProgress(bool moves) {
    Vector3 const& place = GetVehicle()->Position();
    if (FixedDistance(place, stuckAt_) > strategy_->Headway()) {
        if (IsStuck()) DebugPrintf("AI not sure if it's stuck");
        stuckAt_ = place;
        stuckSteps_ = 0;
    } else if (moves && ++stuckSteps_ == kPatience) {
        DebugPrintf("AI thinks it might be stuck");
    }
}

void CAIDriver::HopWhenStuck() {
    if (!IsStuck()) return;
    DebugPrintf("AI definitely stuck, hopping");
    GroundPoint place = aim_;
    // Whom it hunts it mustn't land on.
    if (int const away = DistanceToAimPoint(); away > 0 && strategy_->StraightAim()) {
        constexpr int kBefore = 64;
        Vector3 const& from = GetVehicle()->Position();
        place.x += (from.x - place.x) * kBefore / away;
        place.z += (from.z - place.z) * kBefore / away;
    }
    GetVehicle()->HopTo(place);
}

}  // namespace tarmavox
