/*
 * Runs the police car's drive step: it watches for criminals around it, or pursues one near the
 * player. Pursue first settles job_.target and reroutes_, then lets the car drive, so that
 * ChooseDirection can turn toward the newest target. pursued_ is looked up afresh as the car goes
 * and may be null; once a pursuit can't find a road to its target, the call is acknowledged.
 */
#include "game/citylife/emergencies/police_car.h"

#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/traffic.h"

namespace tarmavox {

using namespace CarFlag;
using enum DispatchState;

namespace {

constexpr Fixed kShoutingDistance = 96_fx;

AutomobileClass* FindCriminalNear(Tile tile) {
    return FindRoadVehicleNear(tile, 3, [](AutomobileClass const& car) { return car.IsCriminalOrOnCall(); });
}

// Where the current helicopter is, which calls the police.
Tile PlayerTile() {
    return WorldToTile(CurrentVehicleRecord().parts[VehicleRecord::kCabin].position);
}

}  // namespace

void PoliceCarClass::Drive() {
    // The flag holds for one step. Left set, it would make a pursuit car search for a way again
    // after Pursue had stopped asking for it.
    reroutes_ = false;
    switch (job_.state) {
        case kIdle:
            // The order matters, as IdlesOut and EndsJob also act: either may have sent the car
            // home or taken it off the road, and then it must not stop anyone.
            if (!IdlesOut() && !EndsJob() && job_.routed) KeepWatch();
            break;
        case kReturning:
            return DriveHome();
        case kResponding:
            return Pursue();
        case kApproaching:
            if (!Approach()) break;
            pursued_ = FindCriminalNear(GetTile());
            if (!job_.routed) job_.state = kAtTarget;
            break;
        case kAtTarget:
            if (!IdlesOut() && EndsAtTarget() && job_.routed && pursued_) pursued_->LetGo();
            break;
        case kStandingBy:
            break;
    }
}

void PoliceCarClass::Reset() {
    EmergencyVehicleClass::Reset();
    pursued_ = nullptr;
}

void PoliceCarClass::KeepWatch() {
    if (!job_.keepsBeacon) {
        pursued_ = FindCriminalNear(GetTile());
        if (pursued_ && TileDistance(GetTile(), pursued_->GetTile()) < 3 && pursued_->CanPullOver())
            pursued_->Stop(Model());
    }
    // The report time runs down just while there is nobody to pursue.
    if (!pursued_) CountReportTime();
}

void PoliceCarClass::Pursue() {
    pursued_ = FindCriminalNear(PlayerTile());
    if (Has(kPulledOver)) {
        DropBeacon();
        pursued_ = FindCriminalNear(GetTile());
        if (!job_.routed) job_.state = kAtTarget;
        return;
    }
    if (pursued_ && !Has(kSwerving)) {
        CloseInOn(*pursued_);
    } else {
        reroutes_ = PickRoadNearPlayer();
    }
    ClearTheWay();
    MoveBeacon();
    if (GetTile() != job_.target) AutomobileClass::Drive();
}

void PoliceCarClass::CloseInOn(AutomobileClass& criminal) {
    reroutes_ = true;
    // The target moves first, because NotesTarget and PullOverAtTarget below measure against it.
    job_.target = criminal.GetTile();
    if (criminal.Has(kOnCall) && !criminal.Has(kSwerving) &&
        LevelDistanceTo(criminal.Item()) < kShoutingDistance && criminal.CanPullOver())
        criminal.Stop(CarModel::kNobody);
    NotesTarget();
    PullOverAtTarget();
}

bool PoliceCarClass::PickRoadNearPlayer() {
    for (Tile const tile : SpiralTileWalk(PlayerTile(), 4)) {
        if (!HasStreet(tile)) continue;
        job_.target = tile;
        return true;
    }
    return false;
}

TurnKind PoliceCarClass::ChooseDirection() {
    if (job_.job != Dispatch::kPursuit) return EmergencyVehicleClass::ChooseDirection();
    if (reroutes_) return TurnTowardTarget();
    // The route's present entry was for the junction before this one.
    if (++job_.routePosition >= job_.route.length) {
        // The position is held at the length, so it doesn't grow at every further junction and
        // leave the range that IsSound accepts. With 3 entries, position 2 becomes 3 and stays
        // there.
        job_.routePosition = job_.route.length;
        return AutomobileClass::ChooseDirection();
    }
    return TurnBetween(car_.entered, job_.route.directions[job_.routePosition]);
}

TurnKind PoliceCarClass::TurnTowardTarget() {
    RoadNode const& here = *car_.cursor.node;
    RoadPlace const place = LocateRoadTile(job_.target);
    job_.route = {};
    job_.routePosition = 0;
    for (auto const& way : {place.first, place.second}) {
        // When this junction is one end of the target's street, no search is needed: the car turns
        // into that street, or anywhere if the target is the junction itself.
        if (!way || way->node != &here) continue;
        return way->IsOnNode() ? AutomobileClass::ChooseDirection() : TurnBetween(car_.entered, way->exit);
    }
    if (!place.first || !FindRouteTowards(here, *place.first->node)) {
        AcknowledgeCall();
        if (place.first) Speak(Service::kPolice, VoiceLine::kNoWay);
        return AutomobileClass::ChooseDirection();
    }
    job_.route = BuildRoute(*place.first->node);
    // Entry 0 is used now while the position stays 0; at the next junction ChooseDirection raises
    // it to 1 before reading.
    return TurnBetween(car_.entered, job_.route.directions[0]);
}

void PoliceCarClass::WriteOwnFields(FieldWriter& fields) const {
    EmergencyVehicleClass::WriteOwnFields(fields);
    fields.At(914, reroutes_);
}

void PoliceCarClass::Resume() {
    EmergencyVehicleClass::Resume();
    pursued_ = FindCriminalNear(GetTile());
}

}  // namespace tarmavox
