// What can happen to a car of the city: it is hit, burns, stands in a jam, is released, or makes way.
#include "game/base/step.h"
#include "game/citylife/cell_effects.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/fire/ruins.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/automobile.h"
#include "game/citylife/traffic/notices.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"
#include "game/world/mover_flags.h"
#include "game/world/world_settings.h"

namespace tarmavox {

using namespace CarFlag;

namespace {

constexpr Fixed kBurnSeconds = 120_fx, kPuffSeconds = 0.2_fx;
constexpr int kExplosionSize = 2;
constexpr int kMostAttention = 10;
constexpr int kDriveOn = 0, kPullOver = 1;  // what a car is asked for when it is to make way

}  // namespace

void AutomobileClass::Notify(int code) const {
    MissionEventHook({code, car_.incident, GetTile()});
}

// Common start of burning and halting. A car that already does either, or is above a tunnel, is
// left as it is and false returned, so the first incident is kept. The incident is stored before
// Notify, which sends it along.
bool AutomobileClass::BeginIncident(std::uint32_t flag, int incident) {
    if (Has(kBurning | kHalted) || HasTunnelBelow(GetTile())) return false;
    car_.flags |= flag;
    car_.incident = incident;
    car_.burnTimer = kBurnSeconds;
    // At zero, so the first step of Burn already gives a puff.
    car_.smokeTimer = {};
    car_.smokeStep = 0;
    if (incident != kNoMission) Notify(flag == kBurning ? CarNotice::kOnFire : CarNotice::kHalted);
    return true;
}

void AutomobileClass::Halt(int incident) {
    BeginIncident(kHalted, incident);
}

void AutomobileClass::Crash(int incident) {
    if (!BeginIncident(kBurning, incident)) return;
    LieBurning();
    // At activity level 0 about one crash in 64 also reports a medevac incident, at level 3 one in
    // 8.
    if (OneIn(64 >> CitySettings().activityLevel)) ReportIncident(GetTile(), MissionKind::kMedevac);
}

void AutomobileClass::LieBurning() {
    item_.flags |= MoverFlag::kHot;
    // Starting from the identity drops the car's former bearing, so the quarter turn does not add
    // to it.
    item_.orientation = Matrix4::Identity();
    MatrixRotateZ(kQuarterTurn, item_.orientation);
}

// Takes the place of driving: Drive calls it each step until the 120 seconds set by BeginIncident
// run out, when the car explodes and leaves the world.
void AutomobileClass::Burn() {
    Notify(CarNotice::kStillThere);
    if ((car_.smokeTimer -= kStepSeconds) <= Fixed()) {
        car_.smokeTimer = kPuffSeconds;
        SpawnTrailPuff(item_.position, car_.smokeStep);
    }
    if ((car_.burnTimer -= kStepSeconds) >= Fixed()) return;
    LaunchProjectile({ProjectileKind::kFallingPiece, item_.position, RollWayUp(), 50_fx, 1, car_.incident});
    SpawnExplosion(item_.position, kExplosionSize, car_.incident);
    PlaySoundAt(Sound::kBuildingExplosion, item_.position);
    // Sent before the removal, since the notice carries the car's tile.
    Notify(CarNotice::kBurntOut);
    RemoveFromWorld();
}

// Burning and halted cars come first, whatever their model: the one is removed, the other drives
// on with its patience restored. Only then does a criminal park, and another car pull over where
// it can.
void AutomobileClass::Release() {
    if (Has(kBurning)) {
        Notify(CarNotice::kFireEnded);
        RemoveFromWorld();
    } else if (Has(kHalted)) {
        Notify(CarNotice::kHaltEnded);
        Clear(kHalted);
        car_.blockedTime = {};
    } else if (model_ == CarModel::kCriminal) {
        car_.flags |= kParked;
    } else if (CanPullOver()) {
        Stop(CarModel::kNobody);
    }
}

void AutomobileClass::OnEvent(int kind, CellItem const* source, int incident, int argument) {
    bool const wouldStop = !IsBusy() && !Has(kAside) && CanPullOver();
    auto const hit = [&] {
        if (IsBusy()) return;
        // Crash stores the incident that the notice then carries.
        Crash(incident);
        Notify(CarNotice::kHit);
    };
    switch (kind) {
        case 0:
            if (wouldStop) Stop(CarModel::kNobody);
            break;
        case CellEffect::kAttention:
            return HeedAttention(source);
        case CellEffect::kMakeWay:
            if (GetViewMode() != ViewMode::kCity) MakeWay(argument);
            break;
        case CellEffect::kRelease:
            return Release();
        case CellEffect::kGas:
        case 14:
            if (wouldStop) Stop(CarModel::kNobody);
            if (IsCriminalOrOnCall()) Release();
            break;
        case 7:
        case 12:
        case 17:
            return IsCriminalOrOnCall() ? Release() : hit();
        case CellEffect::kBlast:
            return hit();
        case CellEffect::kHeat:
        case 9:
        case 15:
        case 19:
            if (!IsBusy()) Crash(incident);
            break;
        case 10:
            if (IsBusy()) break;
            Crash(incident);
            // With no time left the car explodes in its next step rather than after 120 seconds.
            car_.burnTimer = {};
            break;
        case 18:
            if (OneIn(16)) hit();
            break;
    }
}

void AutomobileClass::HeedAttention(CellItem const* source) {
    if (GetViewMode() == ViewMode::kCity) {
        car_.attention = 0;
        return;
    }
    int const mode = CurrentVehicleRecord().mode;
    // Each event adds two and Move takes one away, so attention fades once the events stop. The
    // reach grows with the mode: 48, 72 or 96 units.
    if (source && car_.attention < kMostAttention && IsBetween(mode, 0, 2) &&
        LevelDistanceTo(*source) < 48_fx + 24_fx * mode)
        car_.attention += 2;
}

// The other's height is replaced by the car's own, so only the distance on the ground counts.
Fixed AutomobileClass::LevelDistanceTo(CellItem const& other) const {
    return FixedDistance({other.position.x, item_.position.y, other.position.z}, item_.position);
}

void AutomobileClass::MakeWay(int argument) {
    if (argument == kPullOver && CanPullOver()) {
        // A watched car on call stops even if busy, and its restarted horn timer holds back the
        // next horn notice.
        bool const isCaught = Has(kOnCall) && car_.attention > 0;
        if (isCaught) car_.hornTimer = kHornSeconds;
        if (isCaught || !IsBusy()) Stop(CarModel::kNobody);
    } else if (argument == kDriveOn && Has(kHalted)) {
        Clear(kHalted);
        car_.flags |= kReleased;
        car_.blockedTime = {};
    } else if (argument == kDriveOn && car_.blockedTime > Fixed()) {
        if (car_.blockedTime > 10_fx) {
            AddMoney(1);
            if (OneIn(16)) AddPoints(1);
        }
        if (!TryTurnAround() && car_.blockedTime > 5_fx) Insist();
        // Cleared after the reward, so that the same wait is not paid twice: 12 seconds earn 1
        // once, and more than 10 new ones are needed for the next.
        car_.blockedTime = {};
    }
}

}  // namespace tarmavox
