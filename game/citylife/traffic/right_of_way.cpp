// What a car of the city finds in its way, and whether it waits, turns round, pushes on or collides.
#include "game/citylife/chance.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/citylife/traffic/notices.h"
#include "game/citylife/traffic/traffic.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"
#include "game/world/world_settings.h"

namespace tarmavox {

using namespace CarFlag;

namespace {

constexpr Fixed kPatience = 20_fx, kPatienceWithHelicopters = 30_fx, kShortPatience = 2_fx;  // seconds
constexpr Fixed kHalfTile = 32_fx;

// Each axis is compared by itself, so the space is a cube, and with a reach of zero nothing lies
// inside.
bool IsWithin(Vector3 const& a, Vector3 const& b, Fixed reach) {
    return Abs(a.x - b.x) < reach && Abs(a.y - b.y) < reach && Abs(a.z - b.z) < reach;
}

}  // namespace

AutomobileClass::Obstacle AutomobileClass::Obstacle::Of(CellItem const& item) {
    if (AutomobileClass* const car = RoadVehicleOf(item)) return {kCar, car};
    return {item.flags & MoverFlag::kTenParts ? kHelicopter : kThing};
}

// Looks at the junction ahead, then in the car's own cell, then in the next. This is more than a
// question: Meet may collide or raise the priority, so Drive calls it once a step.
AutomobileClass::Obstacle AutomobileClass::CheckWay() {
    if (HasTunnelBelow(GetTile())) return {};
    Fixed const reach = item_.radius + 5_fx;
    Vector3 const ahead = item_.position + car_.heading * reach;
    Tile const here = item_.GetTile(), next = TileAhead(reach + 8_fx);
    Clear(kOnJunction);
    if (IsRoadNodeTile(here)) car_.flags |= kOnJunction;

    // Any priority above zero skips the junction check below, so service vehicles do not wait for
    // an empty junction.
    if (IsServiceVehicle() && car_.priority == 0) car_.priority = 1;
    Obstacle found;
    if (car_.priority == 0 && next != here && IsRoadNodeTile(next)) found = CheckJunction(CellAt(next));
    if (found.kind == Obstacle::kNone) found = CheckCell(CellAt(here), ahead);
    // Cells are compared, not tiles, so that no list of movers is walked twice; a second walk
    // could collide or insist again.
    if (found.kind == Obstacle::kNone && &CellAt(next) != &CellAt(here))
        found = CheckCell(CellAt(next), ahead);
    return found;
}

// A junction is entered only when it is empty, but by a car that stands on another and would block that.
AutomobileClass::Obstacle AutomobileClass::CheckJunction(CityCell& junction) {
    for (CellItem const* item = junction.movers; item; item = item->next) {
        if (item == &item_ || item->flags & MoverFlag::kUntouchable) continue;
        Obstacle const obstacle = Obstacle::Of(*item);
        if (!obstacle.car) return obstacle;
        if (!Has(kOnJunction) || obstacle.car->car_.priority != car_.priority)
            return obstacle.car->Has(kAside) ? obstacle : Obstacle{Obstacle::kThing};
        Insist();
    }
    return {};
}

AutomobileClass::Obstacle AutomobileClass::CheckCell(CityCell& cell, Vector3 const& ahead) {
    for (CellItem const* item = cell.movers; item; item = item->next) {
        if (item == &item_ || item->flags & MoverFlag::kUntouchable) continue;
        Obstacle const obstacle = Obstacle::Of(*item);
        if (!obstacle.car) {
            if (IsWithin(ahead, item->position, item->radius + 2_fx)) return obstacle;
        } else if (Obstacle const met = Meet(*obstacle.car, ahead); met.kind != Obstacle::kNone) {
            // A collision may take a car out of this list. Meet then reports an obstacle, so the
            // walk ends before it could go on from a removed item.
            return met;
        }
    }
    return {};
}

// A car is as wide as its radius for those who follow it, and no obstacle for those who come toward it.
AutomobileClass::Obstacle AutomobileClass::Meet(AutomobileClass& other, Vector3 const& ahead) {
    // For a radius of 12 the reach is 12 if both head the same way, 6 at right angles and 0 head
    // on.
    Fixed const reach = other.item_.radius * (Dot(car_.heading, other.car_.heading) + 1_fx) / 2;
    if (!other.Has(kPulledOver) && IsWithin(item_.position, other.item_.position, reach)) {
        Collide(other);
        if (!IsPlaced() || Has(kBurning)) return {Obstacle::kCollided};
        if (!other.IsPlaced() || other.car_.priority > car_.priority) return {Obstacle::kCar, &other};
        // Of two equal cars the first to check gains priority and the other then waits, so that
        // they do not both stand.
        Insist();
    }
    bool const follows =
        !other.Has(kAside) && HeadsWith(other) && IsWithin(ahead, other.item_.position, reach);
    return follows ? Obstacle{Obstacle::kCar, &other} : Obstacle{};
}

void AutomobileClass::Insist() {
    car_.priority = std::min(car_.priority + 1, CarState::kHighestPriority);
}

// The more often it has insisted, the fewer cars count as going its way.
bool AutomobileClass::HeadsWith(AutomobileClass const& other) const {
    // At priority 0 headings up to 60 degrees apart count, at priority 2 only up to about 37.
    return Dot(car_.heading, other.car_.heading) >= 0.5_fx + 0.15_fx * car_.priority;
}

void AutomobileClass::Collide(AutomobileClass& other) {
    if (Has(kPulledOver)) return;
    if (IsServiceVehicle() && other.Has(kHalted)) {
        other.Clear(kHalted);
        other.car_.blockedTime = {};
    }
    if (IsBusy() && other.IsBusy()) return;
    AutomobileClass& loser = other.IsBusy() ? *this : other;
    bool const burns = OneIn(512 >> CitySettings().activityLevel);
    int const incident = burns ? CreateMission(MissionKind::kBurningCar) : kNoMission;
    // The loser usually just vanishes; it burns about once in 512 collisions at level 0, once in
    // 64 at level 3, and only if a mission could be created.
    if (incident == kNoMission) return loser.RemoveFromWorld();
    loser.Crash(incident);
    loser.Notify(CarNotice::kStillThere);
}

// True lets the car drive this step. After a collision it may not; otherwise criminals and cars on
// call push through, unless they are pulled over with a car in the way.
bool AutomobileClass::MovesPast(Obstacle const& obstacle) {
    if (obstacle.kind == Obstacle::kNone) return true;
    if (obstacle.kind == Obstacle::kCollided) return false;
    AutomobileClass* const other = obstacle.car;
    if (IsCriminalOrOnCall() && !(other && Has(kPulledOver))) {
        if (car_.blockedTime > kShortPatience && IsWayClear()) TurnAround();
        return true;
    }
    if (other && other->Has(kHalted)) {
        if (model_ == CarModel::kPoliceCar) {
            other->RemoveFromWorld();
            return false;
        }
        if (car_.blockedTime > kShortPatience && !IsBusy()) {
            if (!OneIn(2)) return TryTurnAround();
            // Half the time it joins the halted car's incident, so a queue behind it becomes part
            // of one event.
            Halt(other->car_.incident);
            return false;
        }
    }
    Fixed const patience = obstacle.kind == Obstacle::kHelicopter ? kPatienceWithHelicopters : kPatience;
    // FollowJamRule changes things and therefore comes last: it runs only after 20 seconds, 30
    // behind a helicopter, and not for busy cars.
    return car_.blockedTime > patience && !IsBusy() && FollowJamRule();
}

// Tried again each step while the car stays blocked. At level 0 one try in 64 leads to a jam, a
// new one only if no halted car is near; the others try to turn round.
bool AutomobileClass::FollowJamRule() {
    if (!OneIn(64 >> CitySettings().activityLevel)) return TryTurnAround();
    if (JoinNearbyIncident()) return true;
    if (int const jam = CreateMission(MissionKind::kTrafficJam); jam != kNoMission) {
        Halt(jam);
        Notify(CarNotice::kJam);
    }
    return false;
}

bool AutomobileClass::JoinNearbyIncident() {
    AutomobileClass const* const halted =
        FindRoadVehicleNear(GetTile(), 3, [](AutomobileClass const& car) { return car.Has(kHalted); });
    if (halted) Halt(halted->car_.incident);
    return halted;
}

bool AutomobileClass::TryTurnAround() {
    if (IsServiceVehicle() || !IsWayClear()) return false;
    TurnAround();
    return true;
}

// For turning round.
bool AutomobileClass::IsWayClear() const {
    int const code = ExtendedTileCode(GetTile());
    if (IsCurve(code) || IsJunction(code) || Has(kOnHighway)) return false;
    // These are the cars whose lane it would enter by turning, so neither its tile nor the one
    // half a tile ahead may hold any.
    auto const crosses = [&](AutomobileClass const& other) {
        return &other != this && !other.Has(kPulledOver) && !HeadsWith(other);
    };
    return !FindRoadVehicleAt(GetTile(), crosses) && !FindRoadVehicleAt(TileAhead(kHalfTile), crosses);
}

// Looks back 16 units as well, since a car coming up from behind would run into one that pulls
// out.
bool AutomobileClass::IsLaneFree() const {
    auto const follows = [&](AutomobileClass const& other) {
        return &other != this && !other.Has(kPulledOver) &&
               other.car_.cursor.direction == car_.cursor.direction;
    };
    return !FindRoadVehicleAt(GetTile(), follows) && !FindRoadVehicleAt(TileAhead(-16_fx), follows);
}

bool AutomobileClass::NoPoliceCarNear() const {
    return !FindRoadVehicleNear(GetTile(), 2, [&](AutomobileClass const& other) {
        return &other != this && other.model_ == CarModel::kPoliceCar;
    });
}

bool AutomobileClass::CanPullOver() const {
    // Swerving needs road to drive, so a car that is blocked does not start it.
    if (car_.blockedTime > Fixed() || Has(kOnJunction)) return false;
    if (IsRoadNodeTile(GetTile()) || IsRoadNodeTile(TileAhead(kHalfTile))) return false;
    return !FindRoadVehicleAt(GetTile(), [&](AutomobileClass const& other) {
        return &other != this && other.Has(kSwerving | kOnJunction);
    });
}

void AutomobileClass::ClearTheWay() {
    for (Tile const tile : SpiralTileWalk(GetTile(), 1)) {
        for (CellItem const* item = CellAt(tile).movers; item; item = item->next) {
            AutomobileClass* const other = RoadVehicleOf(*item);
            if (!other || other == this || !other->CanPullOver()) continue;
            bool const isWanted = other->model_ == CarModel::kCriminal && model_ == CarModel::kPoliceCar;
            // Stop changes only that car's own state and moves nothing, so the list can be walked
            // on. Police cars also stop criminals that are busy.
            if (!other->IsBusy() || isWanted) other->Stop(model_);
        }
    }
}

}  // namespace tarmavox
