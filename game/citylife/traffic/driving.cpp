// How a car of the city follows its lane, takes its turns and pulls over.
#include "game/base/step.h"
#include "game/citylife/chance.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/automobile.h"
#include "game/citylife/traffic/notices.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

using namespace CarFlag;

namespace {

constexpr Fixed kKerb = 13_fx;  // from the lane
constexpr Fixed kOnCallSpeed = 1.75_fx;
constexpr Fixed kImpatientAfter = 5_fx;

}  // namespace

void AutomobileClass::Drive() {
    if (Has(kBurning)) return Burn();
    if (Has(kHalted)) {
        Notify(CarNotice::kStillThere);
        EngineNoise();
        car_.burnTimer -= kStepSeconds;
        return;
    }
    if (Has(kOnCall)) TendCall();
    if (car_.blockedTime > kImpatientAfter) EngineNoise();

    bool const stands = Has(kPulledOver) && (!IsBusy() || Has(kOnCall));
    Fixed const way = stands ? Fixed() : car_.speed * kStepSeconds;
    // Move sets this back to zero, so it counts the seconds since the car last got past CheckWay.
    // A car standing at the kerb with nothing before it goes through Move too, with a way of zero.
    car_.blockedTime += kStepSeconds;
    if (MovesPast(CheckWay())) Move(way);
}

void AutomobileClass::TendCall() {
    if (Has(kWaitsToPullBack) && IsLaneFree()) {
        // The call must end before UpdateSpeed, which would otherwise multiply the speed by 1.75
        // again.
        Clear(kWaitsToPullBack | kOnCall);
        UpdateSpeed();
        PullBack();
        Notify(CarNotice::kPulledBack);
    } else if (Has(kPulledOver) && car_.hornTimer <= Fixed() && NoPoliceCarNear()) {
        car_.hornTimer = kHornSeconds;
        Notify(CarNotice::kHorn);
    } else if (car_.hornTimer > Fixed()) {
        car_.hornTimer -= kStepSeconds;
    }
}

void AutomobileClass::LetGo() {
    if (Has(kOnCall)) car_.flags |= kWaitsToPullBack;
}

void AutomobileClass::EngineNoise() const {
    if (OneIn(Has(kHalted) ? 16 : 64) && car_.engineSound != 0 && !IsSoundPlaying(car_.engineSound))
        PlaySoundAt(car_.engineSound, item_.position, PlayFlags::kOnce);
}

// What being watched leaves of the extra speed on a call: in mode 0 the factor falls from 1.75 to
// about 1.05, in mode 2 to about 1.52.
Fixed AutomobileClass::WatchedShare() const {
    constexpr Fixed kByMode[] = {0.60241_fx, 0.75188_fx, 0.86957_fx};
    int const mode = CurrentVehicleRecord().mode;
    return car_.attention > 0 && IsBetween(mode, 0, 2) ? kByMode[mode] : 1_fx;
}

void AutomobileClass::UpdateSpeed() {
    car_.speed = car_.cursor.fast ? car_.fastSpeed : car_.cruiseSpeed;
    if (Has(kOnCall)) car_.speed *= kOnCallSpeed * WatchedShare();
}

void AutomobileClass::Move(Fixed way) {
    car_.blockedTime = {};
    if (Has(kOnHighway)) return DriveHighwayLeg(car_.speed * kStepSeconds);
    if (car_.attention > 0) --car_.attention;
    // What a segment leaves of the way is driven on the next: at 28 of 30 with a way of 5, 2 are
    // used up and 3 carried over. AdvanceStep may take the car off the road, so IsPlaced is asked
    // before the new segment is read.
    while (car_.distance + way >= Segment().length) {
        way -= Segment().length - car_.distance;
        car_.distance = {};
        AdvanceStep();
        if (!IsPlaced()) return;
        UpdateSpeed();
    }
    if (Has(kSwerving)) Swerve(way);
    PlaceOnSegment(car_.distance += way);
}

void AutomobileClass::AdvanceStep() {
    if (car_.step < kPathSteps - 1) {
        ++car_.step;
        return;
    }
    RoadCursor& cursor = car_.cursor;
    // Kept before the cursor steps on, because both the choice of an exit and the shape of the
    // turn start from the direction of arrival.
    car_.entered = cursor.direction;
    bool const onRoad = cursor.Step() && (cursor.tunnel || IsRoadTile(CodeAt(cursor.tile)));
    if (!onRoad) return LeaveRoad();
    if (cursor.IsOnNode()) cursor.TakeExit(DirectionAfter(ChooseDirection(), car_.entered));
    BeginTile();
    car_.priority = 0;
}

// Expects entered and the cursor's direction to be set. A straight tile without a node and a
// curve's chord are driven as one segment; other tiles go piece by piece, even straight across a
// node.
void AutomobileClass::BeginTile() {
    car_.turn = TurnBetween(car_.entered, car_.cursor.direction);
    bool const inOnePiece = car_.turn == TurnKind::kStraight ? !car_.cursor.IsOnNode() : IsOnChord();
    car_.step = inOnePiece ? CarState::kWholeTile : 0;
}

// Where a street ends in a curve, a car turns round on it as on any other tile.
bool AutomobileClass::IsOnChord() const {
    return IsCurve(CodeAt(car_.cursor.tile)) && !car_.cursor.tunnel && car_.turn != TurnKind::kRound;
}

PathSegment const& AutomobileClass::Segment() const {
    RoadCursor const& cursor = car_.cursor;
    if (car_.step != CarState::kWholeTile)
        return TurnSegment(car_.turn, car_.entered, car_.step, cursor.slope);
    if (IsOnChord()) return CurveChord(CodeAt(cursor.tile), car_.entered);
    return StraightSegment(cursor.direction, cursor.slope);
}

void AutomobileClass::PlaceOnSegment(Fixed distance) {
    PathSegment const& segment = Segment();
    // Not the cell's origin: above a tunnel may stand a large building.
    GroundPoint const centre = TileCentre(car_.cursor.tile);
    Vector3 const base{centre.x, Fixed::FromInt(16 * car_.cursor.level), centre.z};
    // Its height is left at zero, so a car that swerves on a slope shifts sideways without rising
    // or sinking.
    Vector3 const right{segment.orientation.m[0][0], Fixed(), segment.orientation.m[2][0]};
    car_.heading = segment.direction;
    item_.orientation = segment.orientation;
    item_.MoveTo(base + segment.start + segment.direction * distance +
                 right * (Has(kSwerving) ? car_.aside : Fixed()));
}

// Only marks the car: Swerve shifts it by half of the way it drives, so reaching the kerb at 13
// takes a little over 26 units of road, and a car that does not move stays in its lane.
void AutomobileClass::Stop(int) {
    if (Has(kSwerving)) return;
    car_.aside = {};
    car_.flags |= kPullingOver;
}

void AutomobileClass::PullBack() {
    if (!Has(kPulledOver)) return;
    car_.aside = kKerb;
    Clear(kAside | kParked);
    car_.flags |= kPullingBack;
}

void AutomobileClass::Swerve(Fixed way) {
    if (Has(kPullingOver) && (car_.aside += way / 2) > kKerb) {
        car_.aside = kKerb;
        Clear(kPullingOver);
        car_.flags |= kPulledOver;
    } else if (Has(kPullingBack) && (car_.aside -= way / 2) <= Fixed()) {
        car_.aside = {};
        Clear(kSwerving);
    }
}

// Only on a straight piece: it changes lanes on the spot.
void AutomobileClass::TurnAround() {
    if (car_.turn == TurnKind::kRound) return;
    if (car_.step != CarState::kWholeTile) car_.step = kPathSteps - 1 - car_.step;
    car_.entered = Opposite(car_.cursor.direction);
    car_.cursor.Reverse();
    // Segment already gives the way back here, so the distance is measured from its other end: 20
    // of 64 becomes 44. Max keeps it from going below zero where the way back is shorter.
    car_.distance = Max(Segment().length - car_.distance, Fixed());
    car_.heading = -car_.heading;
}

TurnKind AutomobileClass::ChooseDirection() {
    RoadNode const& node = *car_.cursor.node;
    // The way back is left out, so the car turns round only when no other exit is open.
    int exits = node.exits & ~DirectionBit(Opposite(car_.entered));
    // Three times in four dead ends are dropped, provided another exit remains.
    if (exits & ~node.deadEnds && !OneIn(4)) exits &= ~node.deadEnds;
    auto const may = [&](TurnKind turn) { return exits & DirectionBit(DirectionAfter(turn, car_.entered)); };

    using enum TurnKind;
    if (may(kRight) && may(kLeft)) {
        if (!may(kStraight)) return OneIn(2) ? kLeft : kRight;
        // Straight on six times in eight, each side once.
        int const roll = Roll(8);
        return roll == 0 ? kRight : roll == 1 ? kLeft : kStraight;
    }
    TurnKind const side = may(kRight) ? kRight : may(kLeft) ? kLeft : kRound;
    if (!may(kStraight)) return side;
    return side != kRound && OneIn(4) ? side : kStraight;
}

}  // namespace tarmavox
