/*
 * Drives the fire engine to its target and then sprays one thing at a time until nothing is left
 * to spray. ChooseFireTarget sets either flame_ or burning_ and the aim that goes with it;
 * SprayStep uses them each step and chooses again when the water is done with one. When none is
 * found or the call is acknowledged, an engine with a route goes home.
 */
#include "game/citylife/emergencies/fire_engine.h"

#include "game/citylife/fire/fire.h"
#include "game/citylife/fire/water_jets.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/people/population.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr int kHoseTiles = 5;
constexpr Fixed kReachForPeople = 320_fx;

CellItem const* FindItemAt(Tile tile, std::uint16_t flag) {
    CellItem const* item = CellAt(tile).movers;
    while (item && !(item->flags & flag)) item = item->next;
    return item;
}

}  // namespace

void FireEngineClass::Drive() {
    using enum DispatchState;
    switch (job_.state) {
        case kIdle:
        case kAtTarget:
            if (IdlesOut()) break;
            // SprayStep answers true for an acknowledged call without spraying, so the flag is
            // tested here as well. An engine without a route stays until its idle time is over.
            if ((!SprayStep() || job_.acknowledged) && job_.routed) return GoHome();
            return CountReportTime();
        case kReturning:
            return DriveHome();
        case kApproaching:
            if (!Approach() || job_.routed) break;
            job_.reportTimer = {};
            car_.done = false;
            job_.state = kAtTarget;
            ChooseFireTarget();
            break;
        case kResponding:
        case kStandingBy:
            break;
    }
}

void FireEngineClass::Reset() {
    EmergencyVehicleClass::Reset();
    flame_ = nullptr;
    burning_ = nullptr;
}

bool FireEngineClass::SprayStep() {
    if (job_.acknowledged) return true;
    if (!flame_ && !burning_) return false;
    bool const movesOn = flame_ ? SprayWaterAtFlame(*flame_, distance_, Item(), aim_)
                                : SprayWaterAtObject(*burning_, distance_, Item(), aim_);
    // While the water isn't done with this target, the aim stays as it is; a new search is made
    // just when it moves on.
    return !movesOn || ChooseFireTarget();
}

bool FireEngineClass::ChooseFireTarget() {
    flame_ = nullptr;
    burning_ = nullptr;
    for (Tile const tile : SpiralTileWalk(job_.target, kHoseTiles)) {
        flame_ = PickFlameOf(CellAt(tile));
        // Movers are looked at when the tile has no flame, which keeps at most one pointer set.
        // The walk ends at the first tile with either, so a flame on a later tile doesn't outrank
        // a hot mover on this one.
        if (!flame_) burning_ = FindItemAt(tile, MoverFlag::kHot);
        if (flame_ || burning_) break;
    }
    if (!flame_ && !burning_ && !FindMissionPeople()) return false;
    AimAtTarget();
    return true;
}

bool FireEngineClass::FindMissionPeople() {
    int const riot = FindMissionOfKinds(MissionKind::kRiot);
    auto const crowd = riot == kNoMission ? std::nullopt : GetGroupCentre(riot);
    if (!crowd || FixedDistance(CellOrigin(CellAt(*crowd)), Item().position) >= kReachForPeople) return false;
    for (Tile const tile : SpiralTileWalk(*crowd, 2)) {
        if ((burning_ = FindItemAt(tile, MoverFlag::kPerson))) return true;
    }
    return false;
}

void FireEngineClass::AimAtTarget() {
    aim_ = (flame_ ? flame_->source.position : burning_->position) - Item().position;
    // This leaves a direction in aim_ and returns the length: an offset of (30, 0, 40) gives a
    // distance of 50 and an aim of (0.6, 0, 0.8).
    distance_ = FixedNormalize(aim_);
}

void FireEngineClass::WriteOwnFields(FieldWriter& fields) const {
    EmergencyVehicleClass::WriteOwnFields(fields);
    fields.At(747, distance_, aim_);
}

// It takes its aim anew.
void FireEngineClass::Resume() {
    EmergencyVehicleClass::Resume();
    ChooseFireTarget();
}

}  // namespace tarmavox
