/*
 * Carries an emergency vehicle through its job: it waits, follows a stored route to a target,
 * stops there, drives home and is given back to its station. The services' drive steps read
 * job_.state and call the pieces here, which change that state and the flags beside it.
 * ChooseDirection uses up the route turn by turn, and UpdateSpeed derives the speed from the
 * state. The beacon is a mover of its own, so it is linked, moved and unlinked apart from the car.
 */
#include "game/citylife/emergencies/emergency_vehicle.h"

#include <utility>

#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

using namespace CarFlag;
using enum DispatchState;

namespace {

struct {
    int vehicle, beacon;
} constexpr kModels[] = {
    {CarModel::kFireEngine, 291}, {CarModel::kPoliceCar, 290}, {CarModel::kAmbulance, 289}};

constexpr Fixed kBrisk = 1.4_fx, kRacing = 1.8_fx;
constexpr int kNearTiles = 5;
constexpr Fixed kArrivalSeconds = 6_fx;  // from there on

// Writer and reader share this list, so an offset changed here changes for saving and loading
// alike. The idle timer is not in it: a loaded vehicle gets its full 60 seconds again.
void Layout(auto& fields, auto& job, auto& beaconPosition, auto& hasBeacon) {
    fields.At(315, job.home, job.target, job.job);
    fields.At(347, beaconPosition);
    fields.At(427, job.route.directions, job.routePosition, job.route.length, job.state, job.station);
    fields.At(703, job.reportTimer);
    fields.At(715, job.routed, job.keepsBeacon, job.acknowledged, hasBeacon, job.onTarget);
    fields.At(739, job.nearTarget);
}

// The length is checked before the directions are walked, because first() with a length beyond the
// array is undefined. A position past the length may stay, as ChooseDirection compares the two
// before it reads an entry.
bool IsSound(Dispatch const& job) {
    auto const isTileOrNone = [](Tile tile) { return IsOnMap(tile) || tile == Dispatch::kNoTile; };
    Route const& route = job.route;
    return job.state >= kIdle && job.state <= kStandingBy && isTileOrNone(job.home) &&
           isTileOrNone(job.target) && IsBetween(route.length, 0, Route::kLongest) &&
           IsBetween(job.routePosition, 0, Route::kLongest) &&
           std::ranges::all_of(std::span(route.directions).first(route.length),
                               [](int way) { return way < 4; });
}

// Its model also flies about as scrap, and is no larger than that.
Matrix4 BeaconTurnedBy(Angle angle) {
    constexpr Fixed kScale = 7_fx;
    Matrix4 orientation = Matrix4::Identity();
    MatrixRotateY(angle, orientation);
    MatrixScaleColumns({kScale, kScale, kScale}, orientation);
    return orientation;
}

Vector3 AboveTile(Tile tile) {
    return CellOrigin(CellAt(tile)) + Vector3{0_fx, 10_fx, 0_fx};
}

}  // namespace

EmergencyVehicleClass::EmergencyVehicleClass(int index, Service service)
    : AutomobileClass(index, kModels[static_cast<int>(service)].vehicle), service_(service) {
    beacon_.SetModel(kModels[static_cast<int>(service)].beacon);
    beacon_.flags = MoverFlag::kDrawable | MoverFlag::kUntouchable;
    beacon_.orientation = BeaconTurnedBy(beaconAngle_);
}

void EmergencyVehicleClass::RemoveFromWorld() {
    // The beacon and the map marker are not part of the car and would stay behind without this.
    UnlinkBeacon();
    RemoveMapMarker(Index());
    AutomobileClass::RemoveFromWorld();
}

void EmergencyVehicleClass::Reset() {
    AutomobileClass::Reset();
    ClearDispatch();
}

void EmergencyVehicleClass::ClearDispatch() {
    job_ = {};
    LightsOn();
}

void EmergencyVehicleClass::ReturnToStation() {
    ReleaseStationVehicle(service_, job_.station);
    RemoveFromWorld();
}

bool EmergencyVehicleClass::AcknowledgeCall() {
    // The beacon goes even when the answer is false. Otherwise the state falls back to kIdle,
    // where the drive step sees the flag and sends a vehicle with a route home.
    UnlinkBeacon();
    if (job_.state == kReturning) return false;
    job_.acknowledged = true;
    job_.state = kIdle;
    return true;
}

void EmergencyVehicleClass::UpdateSpeed() {
    AutomobileClass::UpdateSpeed();
    // The base sets the speed, which is then scaled: 10 becomes 14 on approach or with a patient,
    // 18 in response, and 0 at the target.
    bool const hasPatient = job_.state == kReturning && service_ == Service::kMedical;
    if (job_.state == kApproaching || hasPatient) car_.speed *= kBrisk;
    if (job_.state == kResponding) car_.speed *= kRacing;
    if (job_.state == kAtTarget) car_.speed = {};
}

TurnKind EmergencyVehicleClass::ChooseDirection() {
    if (job_.routePosition >= job_.route.length) return AutomobileClass::ChooseDirection();
    return TurnBetween(car_.entered, job_.route.directions[job_.routePosition++]);
}

bool EmergencyVehicleClass::IdlesOut() {
    // The route is asked about first, so the timer stands still for a vehicle that has one.
    if (job_.routed || (job_.idleTimer -= kStepSeconds) > Fixed()) return false;
    GoHome();
    return true;
}

bool EmergencyVehicleClass::EndsJob() {
    // Without a route the job is done at once; with one it lasts until the countdown is used up or
    // the call is acknowledged. A countdown of 0 sets both done and succeeded.
    bool const hasTime = car_.jobCountdown > Fixed();
    if (hasTime && job_.routed) {
        car_.jobCountdown -= kStepSeconds;
    } else {
        car_.done = true;
    }
    if (!car_.done && !(job_.acknowledged && job_.routed)) return false;
    if (!hasTime || job_.acknowledged) car_.succeeded = true;
    if (job_.routed) GoHome();
    return true;
}

bool EmergencyVehicleClass::EndsAtTarget() {
    if (!car_.done && !(job_.acknowledged && job_.routed)) return false;
    if (job_.acknowledged) car_.succeeded = true;
    return true;
}

void EmergencyVehicleClass::CountReportTime() {
    if (job_.routed && job_.reportTimer > Fixed()) job_.reportTimer -= kStepSeconds;
}

void EmergencyVehicleClass::GoHome() {
    // The job is cleared first, because a police car in a pursuit would not follow the route home.
    // The state must change before UpdateSpeed, which would otherwise hold a vehicle at its target
    // at speed 0.
    job_.job = 0;
    if (!RouteHome()) return ReturnToStation();
    job_.state = kReturning;
    UpdateSpeed();
    if (service_ != Service::kMedical) LightsOff();
    AutomobileClass::Drive();
}

// From the junction ahead to one end of the home's street, and into it.
bool EmergencyVehicleClass::RouteHome() {
    auto const home = LocateRoadTile(job_.home).first;
    RoadLink const* const street = car_.cursor.Link();
    if (!home || !street || !FindShortestRoute(*street->target, *home->node)) return false;
    Route route = BuildRoute(*home->node);
    // A home between two junctions needs one more turn, out of the last junction into its street.
    if (!home->IsOnNode()) route.Add(home->exit);
    SetRoute(route, job_.home);
    return true;
}

void EmergencyVehicleClass::SetRoute(Route const& route, Tile target) {
    job_.route = route;
    job_.routePosition = 0;
    job_.target = target;
    job_.routed = true;
    // Flags from the earlier target must not carry over: a leftover acknowledged would end the new
    // job early.
    job_.keepsBeacon = job_.acknowledged = job_.onTarget = job_.nearTarget = false;
    MarkOnMap();
    PullBack();
    Clear(kAside | kParked);
}

void EmergencyVehicleClass::MarkOnMap() const {
    RemoveMapMarker(Index());
    AddMapMarker({Index(), static_cast<int>(service_), GetTile(), job_.target});
}

void EmergencyVehicleClass::DriveHome() {
    if (GetTile() == job_.home || job_.home == Dispatch::kNoTile) return ReturnToStation();
    AutomobileClass::Drive();
}

bool EmergencyVehicleClass::Approach() {
    int const distance = TileDistance(GetTile(), job_.target);
    // The timer is read here before it is started below, so its 6 seconds begin to run in the next
    // step. Coming from 5 tiles to 4 starts it. The car also arrives by pulling over, or by having
    // been on the target and now being 2 or more tiles away.
    bool arrived = job_.nearTarget && (job_.arrivalTimer -= kStepSeconds) <= Fixed();
    if (!job_.nearTarget && distance < kNearTiles) {
        job_.nearTarget = true;
        job_.arrivalTimer = kArrivalSeconds;
    } else if (!NotesTarget() && job_.onTarget && distance > 1) {
        arrived = true;
    }
    if (arrived || Has(kPulledOver)) {
        job_.arrivalTimer = {};
        DropBeacon();
        return true;
    }
    PullOverAtTarget();
    SpinBeacon();
    ClearTheWay();
    AutomobileClass::Drive();
    return false;
}

bool EmergencyVehicleClass::NotesTarget() {
    // Here kParked is a request: PullOverAtTarget acts on it and clears it after stopping. The
    // exchange below reports reaching the target tile once, until onTarget is cleared.
    if (!Has(kSwerving | kParked) && TileDistance(GetTile(), job_.target) < 2) {
        car_.flags |= kParked;
        return true;
    }
    return GetTile() == job_.target && !std::exchange(job_.onTarget, true);
}

void EmergencyVehicleClass::PullOverAtTarget() {
    if (!(Has(kParked) || job_.onTarget) || Has(kAside) || !CanPullOver()) return;
    Stop(CarModel::kNobody);
    Clear(kParked);
    job_.onTarget = false;
}

void EmergencyVehicleClass::DropBeacon() {
    if (job_.routed && !job_.keepsBeacon) UnlinkBeacon();
}

void EmergencyVehicleClass::MoveBeacon() {
    if (!beacon_.IsInCity()) return;
    beacon_.MoveTo(AboveTile(job_.target));
    SpinBeacon();
}

void EmergencyVehicleClass::SpinBeacon() {
    if (!beacon_.IsInCity()) return;
    beaconAngle_ = WrapAngle(beaconAngle_ + Fixed::FromInt(50 + 10 * Roll(10)));
    beacon_.orientation = BeaconTurnedBy(beaconAngle_);
}

void EmergencyVehicleClass::WriteOwnFields(FieldWriter& fields) const {
    bool const hasBeacon = beacon_.IsInCity();
    Layout(fields, job_, beacon_.position, hasBeacon);
}

bool EmergencyVehicleClass::ReadOwnFields(FieldReader& fields) {
    Dispatch job;
    bool hasBeacon = false;
    Layout(fields, job, savedBeaconPosition_, hasBeacon);
    // The fields went into a local, so a bad record leaves job_ as it was. With two stations the
    // index may be -1, 0 or 1.
    if (!fields.Ok() || !IsSound(job) || !IsBetween(job.station, -1, std::ssize(GetStations(service_)) - 1))
        return false;
    job_ = job;
    return true;
}

void EmergencyVehicleClass::Resume() {
    MarkOnMap();
    job_.state != kReturning || service_ == Service::kMedical ? LightsOn() : LightsOff();
    UnlinkBeacon();
    if ((job_.state == kResponding || job_.state == kApproaching) && IsOnMap(job_.target)) LinkBeacon();
}

// Where the saved game has it, if that is above the target.
void EmergencyVehicleClass::LinkBeacon() {
    Vector3 const above = AboveTile(job_.target);
    // A tile holds no height, so the height is bounded separately.
    bool const isThere = WorldToTile(savedBeaconPosition_) == job_.target &&
                         savedBeaconPosition_.y >= Fixed() &&
                         savedBeaconPosition_.y < above.y + 8 * kTileSize;
    beacon_.Appear(isThere ? savedBeaconPosition_ : above);
}

}  // namespace tarmavox
