/*
 * Plays a clumsy but repeatable driver by pressing keys, so that the car is moved by the game's
 * own input and driving code. The constructor sets up the game's globals and one car, which Begin
 * resets for each drive. After that, every Drive or Hold is one step: Drive may change gear and
 * picks new keys now and then, Hold takes the given ones, and both end in Step.
 */
#include "tests/by_hand/camera_survey/beginner.h"

#include <algorithm>
#include <cstdlib>

#include "game/base/angle.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "platform/keys.h"
#include "tests/stand_ins/stock_car.h"

namespace tarmavox {

Beginner::Beginner() {
    constexpr int kSportsCar = 1;
    // The globals keep the addresses of members, so this object must stay where it is for as long
    // as the game is in use.
    Above().server = &server_;
    Above().career = &career_;
    Catalogue().BuildCatalog();
    controls_.SetBindings(DefaultDrivingBindings());
    SetPlayerControls(controls_);
    CreateNewCar(CarFactory(), PlayerDriverFactory());
    car_ = dynamic_cast<CCar*>(PlayerVehicle());
    FitOut(*car_, kSportsCar);
}

void Beginner::Begin(Vector3 const& place, int headingTenths, int seed) {
    // Both his own choices and the game's chance need the seed, or a drive would differ from run
    // to run.
    random_.Seed(seed);
    GameRandom().Seed(seed);
    // Respawn comes first, so that the values set below are the ones that remain.
    car_->Respawn();
    car_->fuel = car_->tankSize;
    car_->SetPosition(place);
    car_->heading = headingTenths;
    car_->speed = 0;
    car_->restart = true;
    car_->SetEngineRunning(true);
    route_.clear();
    keys_.clear();
    sinceChoice_ = standing_ = backingOut_ = 0;
}

void Beginner::Drive() {
    constexpr int kReaction = 9, kPatience = 30;
    standing_ = car_->speed < 3 ? standing_ + 1 : 0;
    // After more than 30 slow steps in a row he changes gear. If that puts him in reverse, he
    // backs out for 20 to 49 steps and then changes again.
    if (standing_ > kPatience || (backingOut_ > 0 && --backingOut_ == 0)) {
        car_->SelectGear();
        backingOut_ = car_->inReverse ? 20 + random_.Next() % 30 : 0;
        standing_ = 0;
    }
    if (++sinceChoice_ >= kReaction) ChooseKeys();
    Step();
}

void Beginner::Hold(std::initializer_list<int> keys) {
    keys_ = keys;
    Step();
}

void Beginner::Step() {
    // The keys go down and up within one step, around the driver's reading of them, so none is
    // still held when the next step picks others.
    for (int const key : keys_) Keyboard().Press(key), controls_.KeyDown(key, Keyboard());
    PlayerDriver()->Drive();
    controls_.EndStep();
    for (int const key : keys_) Keyboard().Release(key), controls_.KeyUp(key, Keyboard());
}

void Beginner::ChooseKeys() {
    constexpr int kComfortable = 70;  // mph
    sinceChoice_ = 0;
    keys_.clear();
    int const bearing = BearingOfRoad();
    // One choice in five is made blindly. Otherwise he steers once the road is more than 6 degrees
    // off the nose: a bearing of 80 presses right.
    int const side = random_.Next() % 5 == 0 ? random_.Next() % 3 - 1
                     : bearing > 60          ? 1
                     : bearing < -60         ? -1
                                             : 0;
    if (side != 0) keys_.push_back(side > 0 ? platform::kKeyRight : platform::kKeyLeft);
    bool const tooFast = car_->speed > (std::abs(bearing) > 300 ? kComfortable / 2 : kComfortable);
    keys_.push_back(tooFast && !car_->inReverse ? platform::kKeyDown : platform::kKeyUp);
}

// To the right of the nose, in tenths of a degree, of the road two tiles on. He takes one that leads onward.
int Beginner::BearingOfRoad() {
    constexpr int kPlans = 4, kTilesOn = 2;
    Tile const tile = car_->GetTile();
    // Off the planned route this is the end, which leaves no tiles ahead and forces a new plan.
    auto here = std::ranges::find(route_, tile, &RouteStep::tile);
    int bearing = 0;
    for (int plan = 0; plan < kPlans; ++plan) {
        if (route_.end() - here > kTilesOn) {
            GroundPoint const aim = TileCentre(here[kTilesOn].tile);
            Vector3 const from = car_->Position();
            bearing = ShortWay(FixedAtan2(aim.x - from.x, aim.z - from.z).Floor() - car_->heading);
            // A route already being followed is kept even if it now lies behind him; a new one
            // must lead within 90 degrees of the nose. After four tries the last bearing has to
            // do.
            if (plan == 0 || std::abs(bearing) < 900) break;
        }
        StartLevel const level = IsInTunnel(car_->surface) ? StartLevel::kTunnel : StartLevel::kGround;
        route_ = PlanDriverRoute(FindNearestRoadTile(tile).value_or(tile), 40, random_, level);
        // Assigning the route invalidated the old iterator.
        here = route_.begin();
    }
    return bearing;
}

}  // namespace tarmavox
