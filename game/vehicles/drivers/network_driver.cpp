#include "game/vehicles/drivers/network_driver.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_model.h"
#include "platform/clock.h"

namespace tarmavox {
namespace {

// Positions come as often as steps, but not in time with them. One in reserve evens that out.
constexpr std::size_t kMostPositionsWaiting = 2;

// In half a second of missing positions a fast car gets so far.
constexpr Fixed kReach = 192_fx;

}  // namespace

void CNetworkDriver::Start() {
    IVehicle& vehicle = *GetVehicle();
    look_.modelId = BodyTypes()[vehicle.bodyType].modelId;
    PutOnLook();
    vehicle.life = Life::kOutOfPlay;
}

void CNetworkDriver::Drive() {
    IVehicle& vehicle = *GetVehicle();
    if (std::exchange(lookChanged_, false)) PutOnLook();
    if (!positions_.empty()) {
        TakePosition(positions_.front());
        positions_.erase(positions_.begin());
    }
    if (vehicle.life == Life::kOutOfPlay) vehicle.UnlinkFromCell();
    if (vehicle.GetModel() && vehicle.IsAlive()) vehicle.GetModel()->SetBodyHidden(false);
    vehicle.Update();
}

// --- Body and paint ---

void CNetworkDriver::Follow(BodyReport const& report) {
    look_.modelId = report.modelId;
    lookChanged_ = true;
}

void CNetworkDriver::Follow(SkinReport const& report) {
    look_.skin = report.name;
    lookChanged_ = true;
}

void CNetworkDriver::PutOnLook() {
    IVehicle& vehicle = *GetVehicle();
    CCarModel* const model = vehicle.GetModel();
    auto const bodies = BodyTypes();
    if (auto const body = std::ranges::find(bodies, look_.modelId, &BodyType::modelId);
        body != bodies.end()) {
        int const row = static_cast<int>(body - bodies.begin());
        vehicle.EquipStockParts(row);
        vehicle.SetBodyType(row);
    } else if (model) {
        model->Create(look_.modelId);
    }
    vehicle.topSpeed = vehicle.baseTopSpeed = kFastestMph;  // whatever engine its player has bought
    if (!model) return;
    // A paint that this player doesn't own shows as the body's own.
    if (model->SetSkin(look_.skin) != CarSkin::Result::kOk) model->SetSkin("");
    model->SetBodyHidden(!vehicle.IsAlive());
}

// --- Controls, life and place ---

void CNetworkDriver::Follow(DriverStateEvent const& report) {
    IVehicle& vehicle = *GetVehicle();
    if (report.inReverse != vehicle.inReverse) vehicle.SelectGear();  // lets go of the throttle
    steering = report.steering;
    throttle = report.throttle;
    if (CCarModel* const model = vehicle.GetModel()) {
        model->SetShieldShown(report.shieldShown);
        model->SetWheelsFolded(report.wheelsFolded);
    }
    vehicle.SetEngineRunning(report.engineRunning);
    SetAuxValue(report.kills);
    SetDamagePercent(report.damagePercent);
}

void CNetworkDriver::Follow(VehiclePositionEvent const& report) {
    if (positions_.size() == kMostPositionsWaiting) positions_.erase(positions_.begin());
    positions_.push_back(report);
    reported_ = report;
}

// He asks again and again for one thing until he has it.
bool CNetworkDriver::MayTake(GroundPoint const& whatLiesThere) {
    auto const [x, z] = whatLiesThere;
    Vector3 const way = reported_.position - Vector3{x, reported_.position.y, z};
    if (FixedFastLength(way) > kReach) return false;
    if (taken_ != whatLiesThere && !takings_.Use(PlayerLimits::kTakings, platform::Milliseconds()))
        return false;
    taken_ = whatLiesThere;
    return true;
}

bool CNetworkDriver::MayDie() {
    if (lifeThatEnded_ == reported_.lifeclock) return false;
    lifeThatEnded_ = reported_.lifeclock;
    return deaths_.Use(PlayerLimits::kDeaths, platform::Milliseconds());
}

// One life leaves one wreck, and nobody lives shorter than coming back takes.
bool CNetworkDriver::MayLeaveWreck() {
    if (wreckedLife_ == lifeclock || !wrecks_.Use(PlayerLimits::kWrecks, platform::Milliseconds()))
        return false;
    wreckedLife_ = lifeclock;
    return true;
}

// The copy goes up in smoke once, and only a new life repairs it.
void CNetworkDriver::TakeState(VehicleState reported) {
    IVehicle& vehicle = *GetVehicle();
    if (IsAlive(reported.life)) {
        vehicle.surface = reported.surface;
        vehicle.life = reported.life;
    } else if (vehicle.life == Life::kOutOfPlay) {
        vehicle.life = Life::kDead;  // before anybody here has seen it
    } else if (vehicle.IsAlive() && MayLeaveWreck()) {
        vehicle.life = Life::kDying;
    }
}

void CNetworkDriver::TakePosition(VehiclePositionEvent const& report) {
    IVehicle& vehicle = *GetVehicle();
    bool const isNewLife = std::exchange(lifeclock, report.lifeclock) != report.lifeclock;
    if (vehicle.positionsToIgnore > 0 && !isNewLife && vehicle.life == report.state.life) {
        --vehicle.positionsToIgnore;
        return DebugPrintf("Ignored position packet for %s", GetName());
    }
    if (std::exchange(hasPosition_, true) && isNewLife) {
        DebugPrintf("Lifeclock change for %s, now set to %d", GetName(), lifeclock);
        vehicle.Respawn();
    }
    if (isNewLife || !vehicle.IsInPlay()) vehicle.unseenTurn = UnseenTurn(report.heading);
    TakeState(report.state);
    vehicle.SetPosition(report.position);
    vehicle.restart = false;  // it is neither seated on the ground nor asked what it stands on
    vehicle.heading = report.heading;
    vehicle.speed = report.speed;
    vehicle.pitch = report.pitch;
    vehicle.roll = report.roll;
    vehicle.engineRunning = report.engineRunning;
    vehicle.airborne = report.airborne;
    if (report.spinningOut) vehicle.spinOutTimer = 1_fx;
    vehicle.shields.Imitate(report.shieldsUp);
    vehicle.airfoil.Imitate(report.airfoilOn);
    if (CCarModel* const model = vehicle.GetModel()) {
        model->SetShieldShown(report.shieldsUp);
        model->SetWheelsFolded(report.airfoilOn);
    }
    if (auto* const car = dynamic_cast<CCar*>(&vehicle))
        for (int wheel = 0; wheel < 4; ++wheel) car->wheels[wheel].inAir = report.wheelsInAir[wheel];
}

}  // namespace tarmavox
