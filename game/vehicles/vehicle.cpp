/*
 * Keeps a vehicle's place, its release, its overall damage, and its gear and revolutions. The
 * place lives in the model while there is one, otherwise in the vehicle's own field. Revolutions
 * are worked out from the gear and the speed as they stand, so the gear has to be chosen before
 * UpdateEngine runs.
 */
#include "game/vehicles/vehicle.h"

#include <algorithm>

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/world/city_grids.h"
#include "game/world/roads/road_exits.h"

namespace tarmavox {

IVehicle::IVehicle() {
    // Until it is fitted, it weighs and revs like the most common car.
    BodyType const& body = BodyTypes()[1];
    weight = body.weight;
    tankSize = fuel = body.fuelTank;
    gears = EngineTypes()[body.defaultEngine].gears;
}

// Defined here because the header only declares CCarModel, and model_ needs the complete type to
// delete it.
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
    // The factory deletes the vehicle, so nothing may touch its members after this call.
    if (owner_) owner_->Destroy(this);
}

void IVehicle::EnterGarage() {
    SetEngineRunning(false);
    life = Life::kOutOfPlay;
}

void IVehicle::LeaveGarage() {
    surface = Surface::kGarage;
    life = Life::kLeavingGarage;
}

int IVehicle::GetDamagePercent() const {
    int const enginePercent = engine.GetDamagePercent();
    // A bad frame adds to the damage, but a good one never hides a bad engine: engine 20 and frame
    // 80 give 50, engine 80 and frame 20 give 80.
    return std::max(enginePercent, (enginePercent + frame.GetDamagePercent()) / 2);
}

int IVehicle::SelectAutomaticGear() {
    if (inReverse) {
        gear = 0;
    } else if (automaticGears_) {
        // Counts the thresholds below the speed: with 0, 20 and 40, a speed of 30 gives gear 2.
        // Above the last threshold the count equals gears.count, which the limit below brings back
        // to the top gear.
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
    // The first gear is handled apart, because the last branch reads the threshold of the gear
    // before.
    if (gear == 0) {
        rpm = threshold == 0 ? gears.shiftRpm : gears.shiftRpm * speed / threshold;
    } else if (gear == gears.count - 1 && speed > threshold) {
        rpm = gears.shiftRpm + climb(gears.maxRpm - gears.shiftRpm, speed - threshold, topSpeed - threshold);
    } else {
        int const revsPerGear = gears.count == 4 ? 2500 : gears.count == 5 ? 2000 : 1500;
        // Below the threshold the climb is negative: with four gears and thresholds of 20 and 40,
        // a speed of 30 gives 2500 * -10 / 20, so 1250 under shiftRpm.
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

int TileRespawnHeading(Tile tile) {
    constexpr int kDeckAlongY = 75, kDeckAlongX = 76;  // their exits are those of the street below
    int const code = ExtendedTileCode(tile), plain = CodeAt(tile);
    int const mask = plain == kDeckAlongY   ? 1 | 4
                     : plain == kDeckAlongX ? 2 | 8
                                            : RoadExitMask(IsBridge(plain) ? code : plain);
    int exits[4], count = 0;
    for (int direction = 0; direction < 4; ++direction)
        if (mask >> direction & 1) exits[count++] = direction;

    int const r = GameRandom().Next();
    if (count < 2) return r % 8 * 450;
    if (count > 2) return exits[r % count] * 900;
    // Along a straight piece, or along the diagonal of a bend: either way.
    bool const isStraight = exits[1] - exits[0] == 2;
    // Exits 0 and 1, or 2 and 3, give 1350; exits 1 and 2, or 0 and 3, give 450.
    int const along = isStraight ? exits[0] * 900 : exits[1] - exits[0] == 1 && exits[0] != 1 ? 1350 : 450;
    return along + (r & 1 ? 0 : 1800);
}

}  // namespace tarmavox
