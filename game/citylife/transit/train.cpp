/*
 * Takes one train through its life: it waits, appears on level rail near the edge of the view,
 * rolls, and leaves or crashes. UpdateTrain does one step of this. The engine drives from point to
 * point: ChooseRailMove picks the way out of a tile, AimAtNextRailTile sets travel_ and toGo_ for
 * a stretch, and AdvanceEngine uses it up. Each stretch leaves a corner in trail_, along which
 * PullWagons draws the wagons. The free functions at the end manage the single instance, which
 * CreateTrains must make first.
 */
#include "game/citylife/transit/train.h"

#include <algorithm>
#include <bit>
#include <optional>

#include "game/base/step.h"
#include "game/citylife/cell_effects.h"
#include "game/citylife/chance.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/people/population.h"
#include "game/citylife/saved_fields.h"
#include "game/citylife/transit/rails.h"
#include "game/citylife/view_edge.h"
#include "game/sound/sound_effects.h"
#include "game/sound/sound_numbers.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kModels[] = {301, 332, 333};
constexpr Fixed kRespawnDelay = 30_fx, kCrashTime = 2_fx;
constexpr int kCurveParts = 9;
constexpr int kTurnSteps = 18;
constexpr int kRunawayMoved = 0, kCrashOver = 29;  // notices

std::optional<TrainClass> train;

// There must be at least one exit to choose from.
Direction AnyOf(Exits const& exits) {
    return exits.directions[Roll(exits.count)];
}

// A train doesn't appear where it would have to turn round at once.
bool CheckRailStart(Tile tile, Direction heading) {
    // Tries one rolled way over seven tiles. The train rolls again at each switch, so it need not
    // follow this one.
    for (int move = 0; move < 7; ++move) {
        Exits const exits = RailExits(tile, heading);
        if (exits.count == 0) return false;
        heading = AnyOf(exits);
        tile = Neighbour(tile, heading);
    }
    return true;
}

// The heading with which it enters the tile.
std::optional<Direction> ChooseRailStart(Tile tile) {
    int const first = Roll(4);
    for (int side = first; side < first + 4; ++side) {
        // The heading points away from the open side by which the train comes in: through side 1
        // it enters with heading 3.
        if (RailExitMask(tile) >> (side & 3) & 1 && CheckRailStart(tile, Opposite(side)))
            return Opposite(side);
    }
    return std::nullopt;
}

}  // namespace

bool TrainClass::SetUp() {
    for (std::size_t car = 0; car < cars_.size(); ++car) {
        if (!cars_[car].SetModel(kModels[car])) return false;
        cars_[car].flags = MoverFlag::kDrawable | MoverFlag::kTrain;
    }
    // Between 68.8 and 74.4 units per second, rolled once and not for each appearance.
    cruiseSpeed_ = 0.8_fx * (86 + Roll(8));
    crossings_.Find();
    return true;
}

void TrainClass::Reset() {
    Leave();
    sinceStopped_ = 0_fx;
}

// Also clears the state before each search for a place. sinceStopped_ stays as it is: after a
// failed search it is still past the delay, so the next step searches again.
void TrainClass::Leave() {
    for (Mover& car : cars_) car.Leave();
    crossings_.GoOut();
    derailsWhenSeen_ = runaway_ = crashed_ = false;
    turnStepsLeft_ = curvePartsLeft_ = 0;
    speed_ = 0_fx;
    trail_.Clear();
}

void TrainClass::UpdateTrain() {
    if (!IsRunning()) {
        if (sinceStopped_ <= kRespawnDelay)
            sinceStopped_ += kStepSeconds;
        else
            SpawnNearView();
    }
    if (IsRunning()) Update();
    if (IsRunning()) crossings_.Step(Engine());
    Drone(Sound::kTrain, speed_ != 0_fx ? &Engine() : nullptr);
}

bool TrainClass::SpawnNearView() {
    return SpawnNearTile(PickTileAtViewEdge(), 3);
}

bool TrainClass::SpawnNearTile(Tile centre, int radius) {
    Leave();
    for (Tile const tile : SpiralTileWalk(centre, radius))
        if (StartOn(tile)) return true;
    return false;
}

bool TrainClass::StartOn(Tile tile) {
    if (!IsLevelRail(tile) || CellAt(tile).movers) return false;
    std::optional<Direction> const heading = ChooseRailStart(tile);
    if (!heading) return false;
    // The order matters: ChooseRailMove starts from the tile, heading and engine position set
    // here, and PlaceWagons needs the travel_ that it finds.
    PlaceOnRailTile(tile, *heading);
    ChooseRailMove();
    PlaceWagons();
    speed_ = cruiseSpeed_;
    sinceStopped_ = 0_fx;
    return true;
}

void TrainClass::PlaceOnRailTile(Tile tile, Direction heading) {
    tile_ = tile;
    heading_ = heading;
    cars_[0].Appear(RailEntry(tile, heading));
}

void TrainClass::Update() {
    if (runaway_ && !crashed_ && (runawayTime_ -= kStepSeconds) < 0_fx) BeginCrash();
    // A runaway or crashing train stays even far from the camera, so that the end of its crash is
    // still reported to the missions.
    if (!runaway_ && !crashed_ && IsLeftBehind(tile_)) return Leave();
    if (derailsWhenSeen_ && IsPointInView(cars_[1].position, cars_[1].radius)) BeginCrash();
    if (crashed_) return CrashStep();

    if (IsTurningRound()) {
        TurnRoundStep();
    } else if (CheckAhead()) {
        // This uses the speed of the step before: after a halt, the first step with a clear way
        // covers no distance and only restores the speed.
        AdvanceEngine(speed_ * kStepSeconds);
        speed_ = cruiseSpeed_;
    } else {
        speed_ = 0_fx;
    }
    PullWagons();
}

// It waits for people, and for nothing else. A runaway waits for nobody.
bool TrainClass::CheckAhead() {
    bool clear = true;
    ForEachItemAhead(Engine(), travel_, tile_, Neighbour(tile_, nextHeading_), [&](CellItem& item) {
        if (runaway_)
            DispatchCellItemEffect(CellEffect::kRunOver, &Engine(), item, incident_, 0);
        else if (item.flags & MoverFlag::kPerson)
            clear = false;
    });
    return clear;
}

// What is left of a step at the end of one stretch goes into the next, or the train would jerk.
void TrainClass::AdvanceEngine(Fixed distance) {
    // With 5 units to go and 2 left of the stretch, the engine moves 2, aims anew and spends the
    // other 3 there. At a dead end the rest is dropped.
    while (distance >= toGo_ && !IsTurningRound()) {
        cars_[0].MoveTo(Engine().position + travel_ * toGo_);
        distance -= toGo_;
        curvePartsLeft_ > 0 ? AimAtNextRailTile() : EnterNextTile();
    }
    if (IsTurningRound()) return;
    cars_[0].MoveTo(Engine().position + travel_ * distance);
    toGo_ -= distance;
}

void TrainClass::EnterNextTile() {
    heading_ = nextHeading_;
    tile_ = Neighbour(tile_, heading_);
    if (runaway_) MissionEventHook({.code = kRunawayMoved, .id = incident_, .tile = tile_});
    ChooseRailMove();
}

void TrainClass::ChooseRailMove() {
    Exits const exits = RailExits(tile_, heading_);
    if (exits.count == 0) return BeginTurnRound();
    nextHeading_ = AnyOf(exits);
    curvePartsLeft_ = nextHeading_ == heading_ ? 0 : kCurveParts;
    AimAtNextRailTile();
}

// Through a curve in short stretches, the last of which ends in the next tile.
void TrainClass::AimAtNextRailTile() {
    // In a curve the first call leaves 8 parts and aims at 10 degrees, the eighth leaves 1 and
    // aims at 80, and the ninth aims at the entry of the next tile. AdvanceEngine then finds none
    // left and enters that tile.
    if (curvePartsLeft_ > 0) --curvePartsLeft_;
    Angle const part = kQuarterTurn / kCurveParts * (kCurveParts - curvePartsLeft_);
    Vector3 const target = curvePartsLeft_ > 0 ? RailCurvePoint(tile_, heading_, nextHeading_, part)
                                               : RailEntry(Neighbour(tile_, nextHeading_), nextHeading_);
    // Stored before the engine moves on, since the way bends exactly here.
    trail_.AddCorner(Engine().position);
    travel_ = target - Engine().position;
    toGo_ = FixedNormalize(travel_);
    cars_[0].orientation = FixedMatrixFromDirection(travel_);
}

void TrainClass::BeginTurnRound() {
    turnStepsLeft_ = kTurnSteps;
    // After the turn the old way lies ahead. Without a trail, PullWagons drags the wagons round by
    // their couplings.
    trail_.Clear();
}

void TrainClass::TurnRoundStep() {
    MatrixRotateY(kHalfTurn / kTurnSteps, cars_[0].orientation);
    // PullWagons looks for the coupling opposite to travel_, so that must swing with the engine,
    // 10 degrees a step.
    travel_ = TransformDirection({0_fx, 0_fx, 1_fx}, Engine().orientation);
    if (--turnStepsLeft_ > 0) return;
    heading_ = Opposite(heading_);
    ChooseRailMove();
}

void TrainClass::PlaceWagons() {
    for (std::size_t car = 1; car < cars_.size(); ++car) {
        Mover const& ahead = cars_[car - 1];
        cars_[car].orientation = ahead.orientation;
        cars_[car].Appear(ahead.position - travel_ * (ahead.radius + cars_[car].radius));
    }
}

// Wagons roll where the engine has rolled. Until it has left a long enough trail they are dragged by the
// coupling of the car ahead.
void TrainClass::PullWagons() {
    constexpr Fixed kToBogie = 14_fx;
    Vector3 direction = travel_;
    Fixed behind;
    for (std::size_t car = 1; car < cars_.size(); ++car) {
        Mover const& ahead = cars_[car - 1];
        Mover& wagon = cars_[car];
        // The way from the engine's middle to this wagon's: if each radius were 20, 40 for the
        // first wagon and 80 for the second.
        behind += ahead.radius + wagon.radius;
        std::optional<Vector3> const rear = trail_.Behind(Engine().position, behind + kToBogie);
        // A trail that reaches the rear bogie also reaches the front one, 28 units nearer, so the
        // second lookup finds a point.
        Vector3 const front = rear ? *trail_.Behind(Engine().position, behind - kToBogie)
                                   : ahead.position - direction * ahead.radius;
        // A dragged wagon turns from its old position towards the coupling. The next wagon takes
        // this direction as that of the car ahead, so the loop must run from front to back.
        direction = front - rear.value_or(wagon.position);
        FixedNormalize(direction);
        wagon.orientation = FixedMatrixFromDirection(direction);
        wagon.MoveTo(front - direction * (rear ? kToBogie : wagon.radius));
    }
}

void TrainClass::BeginCrash() {
    crashed_ = true;
    derailsWhenSeen_ = false;
    crashTime_ = kCrashTime;
    smokingCar_ = 0;
}

void TrainClass::CrashStep() {
    constexpr Angle kSwerves[] = {100_fx, 80_fx, 50_fx};
    for (std::size_t car = 0; car < cars_.size(); ++car) {
        // All cars slide on along the engine's last travel_ at half speed, however they swerve.
        cars_[car].MoveTo(cars_[car].position + travel_ * (speed_ / 2 * kStepSeconds));
        MatrixRotateY(kSwerves[car], cars_[car].orientation);
    }
    if ((crashTime_ -= kStepSeconds) > 0_fx) {
        // One after the other, and then a step without smoke.
        if (smokingCar_ < std::ssize(cars_)) SpawnSmokePuff(cars_[smokingCar_].position, SmokeKind::kThick);
        smokingCar_ = (smokingCar_ + 1) % 4;
        return;
    }
    for (Mover const& car : cars_) {
        SpawnExplosion(car.position, 4, incident_);
        ThrowFallingPieces(car.position, 3, 2, incident_);
    }
    PlaySoundAt(Sound::kTrainCrash, Engine().position, PlayFlags::kOnce);
    KillCarrierPassengers(Engine());
    MissionEventHook({.code = kCrashOver, .id = incident_});
    // Leaving comes last, as the effects above need the cars where they crashed.
    Leave();
}

void TrainClass::Restore(SavedFields& saved) {
    // Until the cars appear near the end, each return leaves the city without a train, since
    // IsRunning asks only whether the engine is in it.
    Reset();
    saved.Skip(5);
    bool const running = saved.Flag();
    saved.Skip(2);
    bool const turning = saved.Flag();
    saved.Skip(1);
    bool const derails = saved.Flag(), crashed = saved.Flag(), runaway = saved.Flag();
    saved.Skip(4);
    int const headingBits = saved.Number();
    travel_ = saved.Direction();
    saved.Skip(12);  // the way to go is measured anew
    Fixed const speed = saved.Speed(), cruiseSpeed = saved.Amount(1_fx, 200_fx);
    // Braces make sure that the two numbers are read from left to right.
    tile_ = {saved.Number(), saved.Number()};
    saved.Skip(24);
    Tile const next{saved.Number(), saved.Number()};
    saved.Skip(4);
    Fixed const sinceStopped = saved.Amount(0_fx, kRespawnDelay);
    int const turnedDegrees = saved.Number();
    incident_ = saved.Number();
    crashTime_ = saved.Amount(0_fx, kCrashTime);
    runawayTime_ = saved.Amount(0_fx, 3600_fx);
    saved.Skip(44);
    for (Mover& car : cars_) saved.Pose(car);
    saved.Skip(12);
    if (!saved.Ok()) return;
    cruiseSpeed_ = cruiseSpeed;
    sinceStopped_ = sinceStopped;
    if (!running || !IsOnMap(tile_) || !IsAround(Engine().position, tile_)) return;

    if (turning || crashed) {
        // The lowest bit set gives the heading: 4 becomes 2. Without one of the first four there
        // is no valid direction.
        if ((headingBits & 15) == 0) return;
        heading_ = nextHeading_ = std::countr_zero(static_cast<unsigned>(headingBits));
        // After 95 degrees, 9 of the 18 steps are left. At least one must remain, or TurnRoundStep
        // would not get to reverse the heading.
        if (turning) turnStepsLeft_ = kTurnSteps - std::clamp(turnedDegrees / 10, 0, kTurnSteps - 1);
    } else {
        std::optional<Direction> const heading = DirectionBetween(tile_, next);
        if (!heading || !RailLinked(tile_, *heading)) return;
        // Equal headings and no curve parts make one straight stretch to the next tile's entry,
        // even for a train saved within a curve.
        heading_ = nextHeading_ = *heading;
        AimAtNextRailTile();
    }
    for (Mover& car : cars_) car.Appear(car.position);
    speed_ = speed;
    derailsWhenSeen_ = derails, crashed_ = crashed, runaway_ = runaway;
}

bool CreateTrains() {
    DeleteTrains();
    if (!train.emplace().SetUp()) train.reset();
    return train.has_value();
}

void DeleteTrains() {
    // The cells link to the cars, which must leave the city before they are destroyed.
    ResetTrains();
    train.reset();
}

void ResetTrains() {
    if (train) train->Reset();
}

void UpdateTrains() {
    if (train) train->UpdateTrain();
}

void WithdrawTrains() {
    ResetTrains();
    // Without further calls of UpdateTrain nothing else would end the loop.
    Drone(Sound::kTrain, nullptr);
}

bool LoadTrains(KIFF const& saved) {
    auto const chunk = saved.Find("TRAN"_tag);
    if (!chunk || !train) return false;
    SavedFields fields(*chunk);
    train->Restore(fields);
    // Also true when Restore has refused the record and left the train out.
    return true;
}

TrainClass* GetTrain(int index) {
    return index == 0 && train ? &*train : nullptr;
}

CellItem const* GetTrainItem() {
    return train ? &train->Engine() : nullptr;
}

}  // namespace tarmavox
