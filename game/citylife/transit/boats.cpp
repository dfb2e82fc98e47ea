/*
 * Moves the boats from tile to tile over open water and keeps them in a table indexed by the owner
 * number of their item. UpdateBoat runs once a step: it brings a stopped cruising boat back after
 * a delay, and Update then sails a running one. ChooseBoatMove picks heading_ and next_, and
 * AimAtNextWaterTile derives travel_ and toGo_ from next_, so a change of next_ must be followed
 * by a new aim. The boats have to be created before a saved game is loaded, since LoadBoats
 * restores only those that exist.
 */
#include "game/citylife/transit/boats.h"

#include <algorithm>
#include <array>
#include <optional>

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/people/population.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/saved_fields.h"
#include "game/citylife/view_edge.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/world_settings.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kDriftingModel = 355, kCruisingModel = 303;
constexpr Fixed kRespawnDelay = 10_fx, kWakeInterval = 0.9_fx, kFloatTime = 60_fx;
constexpr Fixed kHullRadius = 18_fx;  // the foam of a model is in nobody's way
constexpr int kShotBoat = 49;         // a notice

std::array<std::optional<BoatClass>, kBoats> boats;

// Boats pass below no bridge.
bool IsNavigable(Tile tile) {
    return IsOpenWater(tile) && !CellAt(tile).objects;
}

Vector3 Afloat(Fixed x, Fixed z) {
    return {x, GetTerrainHeight(x, z), z};
}

}  // namespace

bool IsOpenWater(Tile tile) {
    int const ground = Land().Ground(tile.x, tile.y);
    return IsOnMap(tile) && ground >= GroundClass::kWater && ground < GroundClass::kWood;
}

bool BoatClass::SetUp(int index) {
    item_.flags = MoverFlag::kDrawable | MoverFlag::kBoat;
    item_.owner = static_cast<std::int16_t>(index);
    // Needs the owner set above, because Drifts reads it. With a roll of 6 and an activity level
    // of 1, a cruising boat gets 16 and the drifting one 16 / 4 = 4.
    cruiseSpeed_ = Fixed::FromInt(10 + Roll(8)) / (Drifts() ? 5 - CitySettings().activityLevel : 1);
    if (!item_.SetModel(Drifts() ? kDriftingModel : kCruisingModel)) return false;
    item_.radius = Min(item_.radius, kHullRadius);
    return true;
}

void BoatClass::Reset() {
    item_.Leave();
    sinceStopped_ = speed_ = 0_fx;
}

void BoatClass::UpdateBoat() {
    if (!IsRunning() && !Drifts()) {
        // The count stays past the delay while no place is found, so each later step tries again
        // until SpawnNearTile resets it.
        if (sinceStopped_ <= kRespawnDelay)
            sinceStopped_ += kStepSeconds;
        else
            SpawnNearView();
    }
    if (IsRunning()) Update();
}

bool BoatClass::SpawnNearView() {
    Tile const tile = PickTileAtViewEdge();
    return IsOnMap(tile) && SpawnNearTile(tile, 3);
}

bool BoatClass::MayStartOn(Tile tile) const {
    // The drifting boat needs open water on its own tile and the eight around it, a cruising one
    // only on its own.
    int const room = Drifts() ? 1 : 0;
    for (int x = -room; x <= room; ++x)
        for (int y = -room; y <= room; ++y)
            if (!IsOpenWater(tile + Tile{x, y})) return false;
    return IsNavigable(tile) && !CellAt(tile).movers;
}

bool BoatClass::SpawnNearTile(Tile centre, int radius) {
    for (Tile const tile : SpiralTileWalk(centre, radius)) {
        if (!MayStartOn(tile)) continue;
        Reset();
        // The boat has to stand on its tile before ChooseBoatMove, which looks for exits from
        // there. Its speed is still 0 and gets its value at the end of the first Update that finds
        // the way clear.
        PlaceOnWaterTile(tile);
        wakeTime_ = kWakeInterval;
        floatTime_ = kFloatTime;
        heading_ = Roll(4);
        ChooseBoatMove();
        return true;
    }
    return false;
}

void BoatClass::PlaceOnWaterTile(Tile tile) {
    item_.Appear(Afloat(TileCentre(tile).x, TileCentre(tile).z));
}

void BoatClass::Update() {
    if (!Drifts() && IsLeftBehind(item_.GetTile())) return item_.Leave();
    if (Drifts() && (floatTime_ -= kStepSeconds) < 0_fx) return SinkBoat();
    // With something in the way, the step goes into choosing a course and the boat stays where it
    // is.
    if (!CheckAhead()) return ChooseBoatMove();
    AdvanceBoat();
    LeaveWake();
    if (toGo_ == 0_fx) ChooseBoatMove();
    UpdateSpeed();
}

// A helicopter that hovers low drives it on.
void BoatClass::UpdateSpeed() {
    constexpr Fixed kDownwash = 70_fx;
    VehicleRecord const& helicopter = CurrentVehicleRecord();
    Fixed const height = helicopter.parts[VehicleRecord::kBody].position.y - helicopter.groundHeight;
    speed_ = cruiseSpeed_;
    if (helicopter.tile == item_.GetTile() && height <= kDownwash)
        speed_ += (kDownwash - Max(height, 0_fx)) / kDownwash * 30;
}

bool BoatClass::CheckAhead() const {
    bool clear = true;
    ForEachItemAhead(item_, travel_, item_.GetTile(), next_, [&](CellItem const&) { clear = false; });
    return clear;
}

void BoatClass::AdvanceBoat() {
    // The last move is cut to what is left, so toGo_ ends at exactly 0, which Update takes for
    // arrival.
    Fixed const distance = Min(toGo_, speed_ * kStepSeconds);
    Vector3 const to = item_.position + travel_ * distance;
    toGo_ -= distance;
    item_.MoveTo(Afloat(to.x, to.z));
}

void BoatClass::LeaveWake() {
    if ((wakeTime_ -= kStepSeconds) >= 0_fx) return;
    wakeTime_ = kWakeInterval;
    if (Drifts())
        SpawnSmokePuff(item_.position, SmokeKind::kSpray);
    else
        LaunchProjectile({ProjectileKind::kWake, item_.position, -travel_, 20_fx});
}

Exits BoatClass::WaterExits() const {
    return Exits::Find(
        heading_, [this](Direction direction) { return IsNavigable(Neighbour(item_.GetTile(), direction)); });
}

// It likes to go straight on, and goes back only when it must.
void BoatClass::ChooseBoatMove() {
    Exits const exits = WaterExits();
    if (exits.count == 0) {
        heading_ = Opposite(heading_);
    } else if (!exits.straightOn) {
        heading_ = exits.directions[Roll(exits.count)];
    } else if (int const turn = 1 + Roll(exits.count == 3 ? 12 : 10); turn < exits.count) {
        // With three exits the turn is 1 to 12, so two rolls of twelve leave the straight course;
        // with two exits it is one of ten. With a single exit the turn is never below the count,
        // and the heading stays.
        heading_ = exits.directions[turn];
    }
    next_ = Neighbour(item_.GetTile(), heading_);
    // Where even the way back is closed, it makes for the middle of its own tile; once there,
    // toGo_ is 0 and it chooses again in the next step.
    if (!IsNavigable(next_)) next_ = item_.GetTile();
    AimAtNextWaterTile();
}

void BoatClass::AimAtNextWaterTile() {
    GroundPoint const target = TileCentre(next_);
    travel_ = {target.x - item_.position.x, 0_fx, target.z - item_.position.z};
    // FixedNormalize makes travel_ one unit long and gives back its former length, which is the
    // way to go.
    toGo_ = FixedNormalize(travel_);
    if (!Drifts() && toGo_ > 1_fx) item_.orientation = FixedMatrixFromDirection(travel_);
}

void BoatClass::SinkBoat() {
    // A boat that has already gone must not report a second incident.
    if (!IsRunning()) return;
    SpawnSmokePuff(item_.position, SmokeKind::kGas);
    SpawnSmokePuff(item_.position, SmokeKind::kSpray);
    if (Drifts())
        KillCarrierPassengers(item_);
    else
        ReportIncident(item_.GetTile(), MissionKind::kBoatRescue | MissionKind::kWithVictims);
    item_.Leave();
}

void BoatClass::Restore(SavedFields& saved) {
    Reset();
    saved.Skip(5);
    bool const running = saved.Flag();
    saved.Skip(5);
    wakeTime_ = saved.Amount(0_fx, kWakeInterval);
    saved.Skip(28);  // its way follows from where it is going
    Fixed const speed = saved.Amount(0_fx, 100_fx), cruiseSpeed = saved.Amount(1_fx, 100_fx);
    // Braces evaluate from left to right, so x is read before y, as the record has them.
    Tile const tile{saved.Number(), saved.Number()};
    saved.Skip(8);
    next_ = {saved.Number(), saved.Number()};
    saved.Skip(4);
    Fixed const sinceStopped = saved.Amount(0_fx, kRespawnDelay);
    saved.Skip(4);
    floatTime_ = saved.Amount(0_fx, 3600_fx);
    saved.Skip(36);
    saved.Pose(item_);
    // The record is read to its end before this check. After a failure the boat stays out of the
    // city, as Reset left it, and keeps its former cruising speed.
    if (!saved.Ok()) return;
    cruiseSpeed_ = cruiseSpeed;
    sinceStopped_ = sinceStopped;
    if (!running || !IsOnMap(tile) || !IsOnMap(next_) || !IsOpenWater(item_.GetTile())) return;

    item_.Appear(item_.position);
    speed_ = speed;
    std::optional<Direction> const heading = DirectionBetween(item_.GetTile(), next_);
    if (heading && IsNavigable(next_))
        heading_ = *heading;
    else
        next_ = item_.GetTile();
    AimAtNextWaterTile();
}

bool CreateBoats(int index) {
    if (!boats[index].emplace().SetUp(index)) boats[index].reset();
    return boats[index].has_value();
}

void DeleteBoats() {
    for (auto& boat : boats) boat.reset();
}

void ResetBoats() {
    for (auto& boat : boats)
        if (boat) boat->Reset();
}

void UpdateBoats() {
    for (auto& boat : boats)
        if (boat) boat->UpdateBoat();
}

bool LoadBoats(KIFF const& saved) {
    auto const chunks = ChunksOf(saved, "BOAT"_tag);
    // Records and boats are matched by their order. Surplus records are ignored, and with too few
    // the first boats are still restored before the answer is false.
    for (std::size_t index = 0; index < std::min(chunks.size(), boats.size()); ++index) {
        SavedFields fields(chunks[index]);
        if (boats[index]) boats[index]->Restore(fields);
    }
    return chunks.size() >= boats.size();
}

void DispatchBoatEffect(int effectKind, CellItem const& item) {
    bool const isShot = effectKind == 3 || effectKind == 7 || effectKind == 12;
    bool const isWrecked = effectKind == 0 || effectKind == 6 || effectKind == 9 || effectKind == 15;
    BoatClass* const boat = GetBoat(item.owner);
    if (!boat || !(isShot || isWrecked)) return;
    // Both sets of kinds sink the boat, but only a shot sends the notice.
    if (isShot) MissionEventHook({.code = kShotBoat});
    boat->SinkBoat();
}

BoatClass* GetBoat(int index) {
    return index >= 0 && index < kBoats && boats[index] ? &*boats[index] : nullptr;
}

CellItem const* GetBoatItem() {
    return boats[0] && boats[0]->IsRunning() ? &boats[0]->Item() : nullptr;
}

}  // namespace tarmavox
