// How a computer driver notices that its car is stuck, and when it gives up.
#include "game/base/debug.h"
#include "game/events/world_clock.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr int kGiveUpMs = 30'000;
constexpr int kSight = 8;  // tiles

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

void CAIDriver::NoteProgress(Vector3 const& before) {
    auto const sameWholeUnits = [](Vector3 const& a, Vector3 const& b) {
        return a.x.Floor() == b.x.Floor() && a.y.Floor() == b.y.Floor() && a.z.Floor() == b.z.Floor();
    };
    if (throttle > 0 && sameWholeUnits(before, GetVehicle()->Position())) {
        DebugPrintf("AI thinks it might be stuck");
        ++stuckSteps_;
    } else if (stuckSteps_ > 0) {
        DebugPrintf("AI not sure if it's stuck");
        --stuckSteps_;
    }
}

}  // namespace tarmavox
