#include "game/vehicles/vehicle.h"

#include <algorithm>

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/world/city_grids.h"

namespace tarmavox {

IVehicle::IVehicle() {
    // Until it is fitted, it weighs and revs like the most common car.
    BodyType const& body = BodyTypes()[1];
    weight = body.weight;
    tankSize = fuel = body.fuelTank;
    gears = EngineTypes()[body.defaultEngine].gears;
}

IVehicle::~IVehicle() = default;

Vector3 const& IVehicle::Position() const {
    return model_ ? model_->Position() : position_;
}

void IVehicle::SetPosition(Vector3 const& position) {
    if (model_)
        model_->SetPosition(position);
    else
        position_ = position;
}

void IVehicle::LinkToCell() {
    if (model_) model_->Link();
}

void IVehicle::UnlinkFromCell() {
    if (model_) model_->Unlink();
}

void IVehicle::Release() {
    // An observer may take itself off the list.
    for (IVehicleObserver* const observer : std::vector(observers_)) observer->OnVehicleReleased(this);
    UnlinkFromCell();
    if (owner_) owner_->Destroy(this);
}

int IVehicle::GetHitPointPercent() const {
    int const enginePercent = engine.GetHitPointPercent();
    return std::max(enginePercent, (enginePercent + frame.GetHitPointPercent()) / 2);
}

int IVehicle::SelectAutomaticGear() {
    if (inReverse) {
        gear = 0;
    } else if (automaticGears_) {
        gear =
            static_cast<int>(std::count_if(gears.steps.begin(), gears.steps.begin() + gears.count,
                                           [&](GearStep const& step) { return step.thresholdMph < speed; }));
    }
    gear = std::min(gear, gears.count - 1);
    return gears.steps[gear].drive;
}

void IVehicle::ComputeRpm() {
    int const threshold = gears.steps[gear].thresholdMph;
    // The share of some revolutions that goes with a share of a speed range.
    auto const climb = [](int revolutions, int part, int range) {
        return range == 0 ? 0 : revolutions * part / range;
    };
    if (gear == 0) {
        rpm = threshold == 0 ? gears.shiftRpm : gears.shiftRpm * speed / threshold;
    } else if (gear == gears.count - 1 && speed > threshold) {
        rpm = gears.shiftRpm + climb(gears.maxRpm - gears.shiftRpm, speed - threshold, topSpeed - threshold);
    } else {
        int const revsPerGear = gears.count == 4 ? 2500 : gears.count == 5 ? 2000 : 1500;
        rpm = gears.shiftRpm +
              climb(revsPerGear, speed - threshold, threshold - gears.steps[gear - 1].thresholdMph);
    }
    rpm = std::max(rpm, 1000);
}

int IVehicle::UpdateEngine() {
    ComputeRpm();
    if (isPlayerCar) UpdateEngineSound();
    return rpm * 100 / gears.maxRpm;
}

namespace {

// The directions in which a road leaves the tile.
std::vector<int> RoadExits(Tile tile) {
    std::vector<int> exits;
    auto const isRoad = [](Tile t) { return IsOnMap(t) && IsRoadTile(City().BuildMap[t.x][t.y]); };
    if (isRoad(tile))
        for (int direction = 0; direction < 4; ++direction)
            if (isRoad(tile + kDirectionSteps[direction])) exits.push_back(direction);
    return exits;
}

}  // namespace

int TileRespawnHeading(Tile tile) {
    int const r = GameRandom().Next();
    std::vector<int> const exits = RoadExits(tile);
    if (exits.size() < 2) return exits.empty() ? r % 8 * 450 : exits[0] * 900;
    if (exits.size() == 2 && exits[1] - exits[0] != 2) {
        // A bend: along its diagonal, either way.
        int const across = exits[0] == 0 && exits[1] == 3 ? 450 : exits[0] * 900 + 1350;
        return (across + (r & 1 ? 0 : 1800)) % 3600;
    }
    return exits[r % exits.size()] * 900;
}

}  // namespace tarmavox
