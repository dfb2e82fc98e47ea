/*
 * Drives the player's car through the running scenario, one world step at a time. TakeWheel is the
 * hub: on every fifth step, or once the target tile is reached, it plans anew, leaving a
 * destination in the Errand strategy and a pickup in prize_. In each step it attacks a victim if
 * there is one, and otherwise lets Navigate follow the errand's route. The constructor needs the
 * player's vehicle and a running scenario, and gathers in failures_ what would lose it; detours,
 * prizes and shots depend on that list.
 */
#include "tests/episodes/test_driver.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "game/base/angle.h"
#include "game/net/game_server.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/world/course/course.h"

namespace tarmavox {
namespace {

constexpr int kStepsBetweenPlans = 5;
constexpr std::uint32_t kCash = 1;  // a kind of pickup
constexpr int kBomb = 22;
constexpr double kRange = 230, kMissileRange = 150, kSafeDistance = 70;  // feet
constexpr double kPrizeDistance = 100, kReached = 4;
constexpr int kMostTurn = 320;  // tenths of a degree in a step

IVehicle& Car() {
    return *PlayerVehicle();
}

GroundPoint PlaceOf(IVehicle const& car) {
    return {car.Position().x, car.Position().z};
}

double FeetTo(GroundPoint place) {
    return std::hypot((place.x - Car().Position().x).ToDouble(), (place.z - Car().Position().z).ToDouble());
}
double FeetTo(IVehicle const& other) {
    return FeetTo(PlaceOf(other));
}

// Tenths of a degree from the car's heading.
int BearingOf(GroundPoint place) {
    Angle const direction = FixedAtan2(place.x - Car().Position().x, place.z - Car().Position().z);
    return ShortWay(direction.Floor() - WrapTenths(Car().heading));
}
int BearingOf(IVehicle const& other) {
    return BearingOf(PlaceOf(other));
}

Tile TileOf(GroundPoint place) {
    return WorldToTile({place.x, Fixed(), place.z});
}

// True when the car looks there now.
bool TurnToward(GroundPoint place) {
    // With the place 500 tenths off, the car turns 320 and the result is false; if nothing moves,
    // the next step turns the remaining 180 and the result is true.
    int const bearing = BearingOf(place);
    Car().heading = WrapTenths(Car().heading + std::clamp(bearing, -kMostTurn, kMostTurn));
    return std::abs(bearing) <= kMostTurn;
}

RoadPath RouteFromCar(Tile to) {
    return FindRoadRoute(Car().GetTile(), to, LevelOf(Car()));
}

// None for an empty list, which std::ranges::min could not take. Of tiles equally near, the first
// wins.
std::optional<Tile> Nearest(std::vector<Tile> const& tiles) {
    if (tiles.empty()) return std::nullopt;
    return std::ranges::min(tiles, {},
                            [](Tile tile) { return SquaredDistanceInTiles(tile, Car().GetTile()); });
}

// Nearest first, since DestinationFor takes the front and ChooseVictim the first that it can hit.
// The pointers are borrowed and not to be kept beyond the step.
std::vector<IVehicle const*> LivingCars(auto isWanted) {
    std::vector<IVehicle const*> cars;
    for (auto const& driver : ComputerDriverFactory().Live())
        if (driver->GetVehicle()->IsAlive() && isWanted(driver->StrategyKind()))
            cars.push_back(driver->GetVehicle());
    std::ranges::stable_sort(cars, {}, [](IVehicle const* car) { return FeetTo(*car); });
    return cars;
}

std::vector<ScenarioEvent> OpenGoals() {
    std::vector<ScenarioEvent> goals;
    RunningScenario().ForEachGoal([&](ScenarioEvent const& goal) { goals.push_back(goal); });
    return goals;
}

// For a player's race, which has no goals.
std::optional<Tile> NextCheckpoint() {
    CRunningScenario const& race = RunningScenario();
    if (race.m_laps == 0 || race.m_checkpoints.empty()) return std::nullopt;
    auto const& checkpoints = race.m_checkpoints;
    auto const lastReached = std::ranges::find(checkpoints, *race.PickTargetTile()) - checkpoints.begin();
    // With four checkpoints and the one found at index 3, (3 + 1) % 4 gives 0: the first follows
    // the last.
    return checkpoints[(lastReached + 1) % checkpoints.size()];
}

// Null without such a weapon, or with nothing in it.
std::optional<int> LoadedWeapon(std::string_view typeName) {
    for (int index = 0; index < Car().GetWeaponCount(); ++index) {
        WeaponEntry const& weapon = *Car().GetWeapon(index);
        if (weapon.system->GetTypeName() == typeName && weapon.ammo && weapon.ammo->count > 0) return index;
    }
    return std::nullopt;
}

}  // namespace

// Carries the destination to the computer driver: TakeWheel writes it to the public field and
// calls Think when it has changed.
class TestDriver::Errand : public AIStrategyType {
public:
    Errand(CAIDriver& owner, int speed) : AIStrategyType(owner, kSpeederSkills), speed_(speed) {}

    // Without a destination, or when already on its tile, there is no route to find, so the car
    // roams.
    void Think() override { owner_.SetRoute(to && *to != CarTile() ? RouteTo(*to) : Roam(4)); }
    void Tick() override {}
    int GetTargetSpeed() const override { return speed_; }

    std::optional<Tile> to;

private:
    int speed_;
};

// With mischief, failures_ stays empty, so WouldLoseBy and IsForbidden answer false and nothing is
// avoided.
TestDriver::TestDriver(int topSpeed, std::optional<ScenarioEvent> mischief)
    : topSpeed_(topSpeed), mischief_(std::move(mischief)) {
    SetVehicle(PlayerVehicle());
    // The cast must happen here: CAIDriver is a private base, to which make_unique could not
    // convert from outside. The raw pointer is taken before the move, which empties the
    // unique_ptr.
    auto errand = std::make_unique<Errand>(static_cast<CAIDriver&>(*this), topSpeed);
    errand_ = errand.get();
    TakeStrategy(std::move(errand));
    CScenario const& scenario = RunningScenario();
    for (ScenarioEvent const& event : scenario.m_events)
        if (!mischief_ && !event.m_triggerArgs.empty() &&
            scenario.m_eventGroups.at(event.m_group).m_kind == ScenarioEventGroup::kFail)
            failures_.push_back(event);
    if (!WouldLoseBy(ScenarioEvent::kDropOffs)) return;
    // Where deliveries lose, the packages' addresses become areas, so that IsForbidden keeps
    // routes off them.
    for (ScenarioPackage const& package : scenario.m_packages) {
        if (package.m_kind == kSpecialPickup) continue;
        ScenarioEvent& address = failures_.emplace_back();
        address.m_trigger = ScenarioEvent::kArea;
        address.m_triggerArgs = {0, package.m_tile2X, package.m_tile2Y};
    }
}

void TestDriver::TakeWheel() {
    if (!GameServer().IsScenarioTimeUp()) return;
    if (!Car().IsAlive()) return Car().FireCurrentWeapon();  // back into play
    NoteProgress(throttle > 0);

    // Plans fall on steps 0, 5, 10 and so on, and on a step that finds the car on its target tile.
    if (steps_++ % kStepsBetweenPlans == 0 || errand_->to == Car().GetTile()) {
        auto destination = ChooseDestination();
        if (destination) destination = AvoidForbiddenAreas(*destination);
        // A new destination needs its route at once, or the car would go on along the old one; an
        // unchanged one keeps its route.
        if (std::exchange(errand_->to, destination) != destination) errand_->Think();
        prize_ = ChoosePrize();
    }

    SetMode(1);  // also after a tunnel
    bool const wasAimed = std::exchange(aimed_, false);
    if (IVehicle const* const victim = ChooseVictim()) {
        Attack(*victim);
        // The weapon points where the car did in the last step.
        if (wasAimed && aimed_) Car().FireCurrentWeapon();
    } else if (!errand_->to) {
        // Nowhere to go, as when a goal asks for kills and no such car is about: the car waits.
        throttle = 0;
    } else if (!Car().airborne) {
        // Kept because Navigate may turn the car. For a prize that turn is undone and replaced, so
        // that the two do not add up.
        int const heading = Car().heading;
        Navigate();
        if (prize_ && FeetTo(*prize_) < kReached) prize_.reset();
        if (prize_) {
            Car().heading = heading;
            TurnToward(*prize_);
        }
    }
    // The planning works on this object's throttle, but the car is the player's, so the value is
    // handed to the player's driver last.
    PlayerDriver()->throttle = throttle;
}

// --- Where to ---

std::optional<Tile> TestDriver::ChooseDestination() {
    // For kRogueHome even a missing tile is the answer, and the car stays put; another mischief
    // without a tile falls through to the choices below.
    if (mischief_)
        if (auto const tile = DestinationFor(*mischief_);
            tile || mischief_->m_trigger == ScenarioEvent::kRogueHome)
            return tile;
    // What lies at a place of the goal is taken along, though whoever drives past it has done enough.
    for (CoursePickup const& pickup : Course().Pickups())
        if (pickup.destination != pickup.tile && !WouldLoseBy(ScenarioEvent::kDropOffs) &&
            !PlayerDriver()->HasFullLoad() && DistanceInTiles(pickup.tile, Car().GetTile()) <= 2)
            return pickup.tile;
    if (auto const tile = beginsAtTheEnd_ ? DestinationOfLastTask() : std::nullopt) return tile;
    // The first goal with somewhere to go wins. One of kills ends the search even without a tile,
    // so the car waits for victims instead of turning to later goals.
    for (ScenarioEvent const& goal : OpenGoals())
        if (auto const tile = DestinationFor(goal); tile || goal.m_trigger == ScenarioEvent::kKills)
            return tile;
    return NextCheckpoint();
}

std::optional<Tile> TestDriver::DestinationOfLastTask() {
    CRunningScenario const& scenario = RunningScenario();
    auto const isOpen = [&](ScenarioEvent const& task) {
        if (task.m_group != scenario.GetCurrentGroup() || task.m_trigger == ScenarioEvent::kArea)
            return false;
        // Three kills of a type are open while its state is 2 and done at 3. Triggers other than
        // kills and drop-offs are measured by the cash total. Areas are left out above, having no
        // count to compare.
        int const done = task.m_trigger == ScenarioEvent::kKills
                             ? scenario.GetEventGroupState(task.m_triggerArgs[1])
                         : task.m_trigger == ScenarioEvent::kDropOffs ? scenario.GetDropOffCount()
                                                                      : scenario.GetCashTotal();
        return done < task.m_triggerArgs[0];
    };
    for (ScenarioEvent const& task : scenario.m_events | std::views::reverse)
        if (auto const tile = isOpen(task) ? DestinationFor(task) : std::nullopt) return tile;
    return std::nullopt;
}

std::optional<Tile> TestDriver::DestinationFor(ScenarioEvent const& task) {
    if (auto const area = TileArea::Of(task)) {
        // The road of the area that is nearest to its middle.
        std::vector<Tile> roads;
        for (int x = area->min.x; x <= area->max.x; ++x)
            for (int y = area->min.y; y <= area->max.y; ++y)
                if (IsOnRoad({x, y})) roads.push_back({x, y});
        if (roads.empty()) return area->Centre();
        return std::ranges::min(roads, {},
                                [&](Tile road) { return SquaredDistanceInTiles(road, area->Centre()); });
    }
    if (task.m_trigger != ScenarioEvent::kKills)
        return NextPickupOrAddress(task.m_trigger == ScenarioEvent::kCash);
    auto const cars = LivingCars([&](int type) { return type == task.m_triggerArgs[1]; });
    if (cars.empty()) return std::nullopt;
    // Unarmed, it fetches ammunition first; with none to be had it still makes for the nearest of
    // the cars.
    bool const isArmed = LoadedWeapon("Machine Gun") || LoadedWeapon("Missile Launcher");
    if (auto const pack = isArmed ? std::nullopt : NearestAmmunition()) return pack;
    Tile const tile = cars.front()->GetTile();
    return IsOnRoad(tile) ? tile : FindNearestRoadTile(tile);
}

std::optional<Tile> TestDriver::NextPickupOrAddress(bool forMoney) const {
    std::vector<Tile> tiles;
    for (CoursePickup const& package : PlayerDriver()->Packages()) tiles.push_back(package.destination);
    // What is timed is delivered before the next one is fetched.
    bool const isPressed = std::ranges::any_of(PlayerDriver()->Packages(), &CoursePickup::timeLimitMs);
    // Cash counts only for a cash task, and a special pickup only if it is a bomb. With a full
    // load the addresses alone remain.
    for (CoursePickup const& pickup : Course().Pickups()) {
        bool const isUseful =
            pickup.kind == kCash ? forMoney : pickup.kind != kSpecialPickup || pickup.value == kBomb;
        if (isUseful && !isPressed && !PlayerDriver()->HasFullLoad()) tiles.push_back(pickup.tile);
    }
    return Nearest(tiles);
}

// What it has come for, or what is of use and lies just ahead.
std::optional<GroundPoint> TestDriver::ChoosePrize() const {
    std::vector<GroundPoint> places;
    for (CoursePickup const& pickup : Course().Pickups()) {
        bool const isGift = pickup.kind == kCash ? !WouldLoseBy(ScenarioEvent::kCash)
                                                 : pickup.kind == kSpecialPickup && pickup.value != kBomb;
        bool const isErrand = pickup.tile == errand_->to && pickup.kind != kCash;
        if ((isGift || isErrand) && !PlayerDriver()->HasFullLoad()) places.push_back(TileCentre(pickup.tile));
    }
    for (AmmoPack const& pack : Ammo().Packs())
        if (FeetTo(pack.place) < kPrizeDistance &&
            std::ranges::find(Ammo().Kinds(), pack.kind, &AmmoTypeRecord::id)->IsNeededBy(Car()))
            places.push_back(pack.place);
    // The first that passes is taken, not the nearest, and pickups come before ammunition. On the
    // next waypoint a prize must lie within 30 degrees of the heading, so that the car need not
    // turn round.
    for (GroundPoint const place : places) {
        bool const isOnTheWay =
            TileOf(place) == errand_->to || (TileOf(place) == Waypoint() && std::abs(BearingOf(place)) < 300);
        if (isOnTheWay && FeetTo(place) < kPrizeDistance && LevelOf(Car()) != StartLevel::kTunnel)
            return place;
    }
    return std::nullopt;
}

std::optional<Tile> TestDriver::NearestAmmunition() const {
    std::vector<Tile> tiles;
    // A pack counts if a weapon of the car takes its kind and its tile, tested as a route of one
    // step, is not forbidden. Two weapons of one kind list it twice, which does not change the
    // nearest.
    for (AmmoPack const& pack : Ammo().Packs()) {
        Tile const tile = TileOf(pack.place);
        for (int index = 0; index < Car().GetWeaponCount(); ++index)
            if (Car().GetWeapon(index)->ammo->ammoTypeId == pack.kind && !IsForbidden(RoadPath{{tile}}))
                tiles.push_back(tile);
    }
    return Nearest(tiles);
}

// By way of the road tile that makes the shortest way round.
Tile TestDriver::AvoidForbiddenAreas(Tile destination) {
    if (!WouldLoseBy(ScenarioEvent::kArea) || !IsForbidden(RouteFromCar(destination))) {
        detour_.reset();
        return destination;
    }
    // A detour is kept until its tile is reached; chosen anew at every plan, it could flip between
    // two ways of similar length.
    if (detour_ && *detour_ != Car().GetTile()) return *detour_;
    std::size_t shortest = ~std::size_t{};
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            Tile const via{x, y};
            // Only junctions with at least three ways on are tried. This test comes before the two
            // route searches, which would otherwise run for every road tile.
            auto const leadsOn = [&](Tile step) { return CanStepBetweenTiles(via, via + step); };
            if (!IsOnRoad(via) || via == Car().GetTile() ||
                std::ranges::count_if(kDirectionSteps, leadsOn) < 3)
                continue;
            RoadPath const there = RouteFromCar(via), on = FindRoadRoute(via, destination);
            if (there.empty() || on.empty() || IsForbidden(there) || IsForbidden(on)) continue;
            if (there.size() + on.size() >= shortest) continue;
            shortest = there.size() + on.size();
            detour_ = via;
        }
    }
    // Where no junction fits, the answer is the car's own tile: detour_ is empty or still holds
    // the tile just reached.
    return detour_.value_or(Car().GetTile());
}

// An empty route touches nothing and so is not forbidden, which is why AvoidForbiddenAreas tests
// for empty ones itself.
bool TestDriver::IsForbidden(RoadPath const& route) const {
    return std::ranges::any_of(failures_, [&](ScenarioEvent const& failure) {
        auto const area = TileArea::Of(failure);
        return area &&
               std::ranges::any_of(route, [&](RouteStep const& step) { return area->Contains(step.tile); });
    });
}

bool TestDriver::WouldLoseBy(ScenarioEvent::Trigger trigger, int strategyType) const {
    return std::ranges::any_of(failures_, [&](ScenarioEvent const& failure) {
        return failure.m_trigger == trigger &&
               (strategyType == -1 || failure.m_triggerArgs[1] == strategyType);
    });
}

// --- Fights ---

IVehicle const* TestDriver::ChooseVictim() const {
    if (!LoadedWeapon("Machine Gun") && !LoadedWeapon("Missile Launcher")) return nullptr;
    CRunningScenario const& scenario = RunningScenario();
    // An event for 3 kills still asks with 2 done, and no more with 3. Mischief looks at its own
    // event alone.
    auto const isWanted = [&](int type) {
        auto const asks = [&](ScenarioEvent const& event) {
            return event.m_trigger == ScenarioEvent::kKills && event.m_triggerArgs[1] == type &&
                   event.m_triggerArgs[0] > scenario.GetEventGroupState(type);
        };
        if (mischief_) return asks(*mischief_);
        return std::ranges::any_of(scenario.m_events, [&](ScenarioEvent const& event) {
            return event.m_group == scenario.GetCurrentGroup() && asks(event);
        });
    };
    for (IVehicle const* const car : LivingCars(isWanted))
        if (FeetTo(*car) < kRange && HasClearShotAt(*car)) return car;
    return nullptr;
}

// Over level road all the way, and past nobody who must be spared.
bool TestDriver::HasClearShotAt(IVehicle const& victim) const {
    Vector3 const way = victim.Position() - Car().Position();
    // Tenths of a degree up to the victim. What the car's pitch does not cover is turned back into
    // feet below: for a level car and a victim 200 feet off and 10 up that is about 10, over the
    // limit of 5.
    double const climb = std::atan2(way.y.ToDouble(), FeetTo(victim)) * 1800 / std::numbers::pi;
    double const miss = std::abs(climb) - std::abs(ShortWay(Car().pitch));
    if (Car().airborne || std::abs(miss) * std::numbers::pi / 1800 * FeetTo(victim) > 5) return false;
    // Nine points between the cars, 20 feet apart for a distance of 200, must lie on road; the
    // tiles of the two cars are excused.
    for (int tenth = 1; tenth < 10; ++tenth) {
        Tile const tile = WorldToTile(Car().Position() + way * (Fixed::FromInt(tenth) / 10));
        if (tile != Car().GetTile() && tile != victim.GetTile() && !IsOnRoad(tile)) return false;
    }
    // Cars whose loss would fail the scenario spoil the shot within 460 feet and 20 degrees to
    // either side, even behind the victim. A victim of such a type spoils its own.
    auto const bystanders = LivingCars([&](int type) { return WouldLoseBy(ScenarioEvent::kKills, type); });
    return std::ranges::none_of(bystanders, [&](IVehicle const* car) {
        return FeetTo(*car) < 2 * kRange && std::abs(ShortWay(BearingOf(*car) - BearingOf(victim))) < 200;
    });
}

void TestDriver::Attack(IVehicle const& victim) {
    aimed_ = TurnToward(PlaceOf(victim));
    // Closes in only when aimed and more than 70 feet away. The throttle is a percentage: a speed
    // of 60 in a car that does 120 gives 50.
    bool const follows = aimed_ && FeetTo(victim) > kSafeDistance;
    throttle = follows ? std::min(100 * topSpeed_ / Car().topSpeed, 100) : 0;

    auto const gun = LoadedWeapon("Machine Gun"), launcher = LoadedWeapon("Missile Launcher");
    // With both loaded, the launcher serves beyond 150 feet and the gun up to there. ChooseVictim
    // has found at least one loaded, so the gun has an index whenever the launcher has none.
    int const weapon = launcher && (!gun || FeetTo(victim) > kMissileRange) ? *launcher : *gun;
    if (weapon == Car().GetCurrentWeaponIndex()) return;
    Car().SetCurrentWeaponIndex(weapon);
    // TakeWheel wants two aimed steps in a row, so a change of weapon costs the shot in this step
    // and in the next.
    aimed_ = false;
}

}  // namespace tarmavox
