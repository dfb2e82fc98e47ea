/*
 * Turns the keys and joysticks of the local player into the steering and throttle of his car, once
 * per step. Drive reads the controls first, handles packages and the tile under the car, updates
 * the vehicle, and only then fires by key and ages the load. Keyboard results pass through the
 * joystick readers, so a joystick that is moved overrules the keys. The input map, the driver and
 * his vehicle are kept in three pointers shared by the whole program, all null until they are set.
 */
#include "game/vehicles/drivers/player_driver.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "game/base/step.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "platform/keys.h"

namespace tarmavox {
namespace {

// Throttle in percent, per step.
constexpr double kStepTime = kStepMs / 1000.0;
// In percent per second: from nothing to full takes one second, and braking back down takes two.
constexpr double kThrottleRise = 100 * kStepTime, kThrottleFall = 50 * kStepTime;
constexpr int kWheelTurn = PerStep(1000);  // tenths of a degree
constexpr int kWreckMs = 1500;             // so long a wreck is looked at
constexpr int kHardTurnSteering = 60, kDriftSteering = 200;

InputMap const* controls = nullptr;
CPlayerDriver* currentDriver = nullptr;
IVehicle* currentVehicle = nullptr;

// Without an input map nothing is held, so a driver can run before SetPlayerControls is called.
bool Held(Action action) {
    return controls && controls->IsHeldInStep(action);
}
int Joystick(Action action) {
    return controls ? controls->JoystickValue(action) : 0;
}

}  // namespace

void SetPlayerControls(InputMap const& map) {
    // Only the address is kept, so the map has to live as long as anybody drives with it.
    controls = &map;
}
CPlayerDriver* PlayerDriver() {
    return currentDriver;
}
IVehicle* PlayerVehicle() {
    return currentVehicle;
}
void SendPlayerStateSoon() {
    if (currentDriver) currentDriver->SendStateSoon();
}

CPlayerDriver::CPlayerDriver() {
    currentDriver = this;
}

CPlayerDriver::~CPlayerDriver() {
    // A newer driver may have registered already. The pointers are his then, and must survive the
    // end of the old one.
    if (currentDriver != this) return;
    currentDriver = nullptr;
    currentVehicle = nullptr;
}

void CPlayerDriver::SetVehicle(IVehicle* vehicle) {
    IDriver::SetVehicle(vehicle);
    currentVehicle = vehicle;
}

void CPlayerDriver::Start() {
    IVehicle* const vehicle = GetVehicle();
    vehicle->MakePlayerVehicle();
    if (!vehicle->GetModel()) return;
    vehicle->GetModel()->SetSkin("");
    vehicle->GetModel()->MakePlayerModel();
}

char const* CPlayerDriver::GetName() {
    // Kept in the driver, because the returned pointer needs text that outlives this call. The
    // next call may make an earlier pointer stale.
    name_ = Above().server->LocalPlayerName();
    return name_.c_str();
}

void CPlayerDriver::OnVehicleDestroyed() {
    Above().career->CountFrag();
    StopDrivingSounds();
}

bool CPlayerDriver::PickTarget(Tile& target) {
    return Above().server->PickAITarget(target);
}

void CPlayerDriver::Drive() {
    IVehicle& vehicle = *GetVehicle();
    // Out of play the state goes out with every step, not just on a change, and neither controls
    // nor packages are looked at.
    if (vehicle.life == Life::kOutOfPlay) {
        SendDriverState(*this);
        return;
    }
    ReadControls();

    Tile const tile = vehicle.GetTile();
    DropExcessPackages();
    Above().dashboard->SetRadarOn(vehicle.radar.IsActive());
    Above().dashboard->SetRadarDetectorOn(vehicle.radarDetector.IsActive());
    if (IsOnMap(tile)) LookForPackages(tile);
    // A tile is reported once on entering it. While the car leaves the garage the tile isn't
    // remembered either, so it is still reported afterwards. ForgetLastTile makes the present tile
    // count as new.
    if (vehicle.life != Life::kLeavingGarage && tile != lastTile_) {
        Above().server->ReportScenarioEvent(ScenarioReport::NewTile(tile));
        lastTile_ = tile;
    }
    vehicle.Update();
    // Counted after the update, so a car destroyed in this very step is already a wreck for the
    // Fire below. The joystick's Fire ran earlier, in ReadControls, and sees the count of the step
    // before.
    stepsAsWreck_ = vehicle.IsAlive() ? 0 : stepsAsWreck_ + 1;
    Fire(Held(Action::Fire), keyFires_);
    CarryPackages();
}

// Whoever is destroyed while firing sees the wreck first: only a new press after that leads back into play.
void CPlayerDriver::Fire(bool held, bool& wasHeld) {
    // Keys and joystick each bring their own flag, so holding one doesn't hide a new press of the
    // other.
    bool const before = std::exchange(wasHeld, held);
    bool const mayReturn = !before && stepsAsWreck_ * kStepMs >= kWreckMs;
    if (held && !before && GetVehicle()->IsAlive()) GetVehicle()->ShowMissingAmmo();
    if (held && (GetVehicle()->IsAlive() || mayReturn)) GetVehicle()->FireCurrentWeapon();
}

void CPlayerDriver::ReadControls() {
    // Holds for one step only: the wheel or the joystick sets it again while the car drifts.
    drifting = false;
    double const newThrottle = ReadJoystickThrottle(ReadPedals(throttle));
    int const newSteering = ReadJoystickSteering(ReadWheel(steering));
    ReadWeaponButtons();
    bool const changed = newSteering != steering || newThrottle != throttle;
    steering = newSteering;
    throttle = newThrottle;
    // The exchange must stand first. Behind a true "changed" it would be skipped, and the request
    // would cause a second message in the next step.
    if (std::exchange(sendSoon_, false) || changed) SendDriverState(*this);
}

double CPlayerDriver::ReadPedals(double newThrottle) {
    IVehicle& vehicle = *GetVehicle();
    int const modifiers = Keyboard().Modifiers();
    bool const hard = modifiers & platform::kShiftHeld;
    // With both pedals held the accelerator wins.
    Pedal const pedal = Held(Action::Accelerate) ? Pedal::kAccelerator
                        : Held(Action::Brake)    ? Pedal::kBrake
                                                 : Pedal::kNone;
    Pedal const before = std::exchange(pedal_, pedal);
    // The throttle that fits the present speed: 60 of a top speed of 120 gives 50. Changing from
    // full throttle to the brake at that speed starts the fall at 50 instead of 100. The lower
    // bound of 1 prevents a division by zero.
    double const rolling = std::min(vehicle.speed * 100.0 / std::max(vehicle.topSpeed, 1), 100.0);
    if (pedal == Pedal::kAccelerator) {
        vehicle.PitchForAccelerating(hard);
        if (hard) {
            vehicle.SetBurnout(true);
            return 100;
        }
        if (modifiers & platform::kControlHeld) StraightenHeading();
        return std::min(newThrottle + kThrottleRise, 100.0);
    }
    if (pedal == Pedal::kBrake) {
        vehicle.PitchForBraking(hard);
        if (hard) {
            vehicle.SetBrakeSlide(true);
            return 0;
        }
        // The brake works at once, also for a foot that comes straight from the accelerator.
        if (before == Pedal::kAccelerator) newThrottle = std::min(newThrottle, rolling);
        return std::max(newThrottle - kThrottleFall, 0.0);
    }
    // Both pedals are free: the car keeps its speed and slowly loses it.
    if (before != Pedal::kNone) newThrottle = rolling;
    vehicle.EaseBodyPitch();
    if (Rules().throttleHold || platform::LockKeyOn(platform::kKeyCapsLock)) return newThrottle;
    // A tenth of the brake's rate: coasting from 100 to nothing takes 20 seconds.
    return std::max(newThrottle - kThrottleFall / 10, 0.0);
}

double CPlayerDriver::ReadJoystickThrottle(double newThrottle) {
    int const pulled = Joystick(Action::JoystickThrottle);  // -100 forward to 100 back
    if (pulled == 0) return newThrottle;
    IVehicle& vehicle = *GetVehicle();
    bool const hard = Joystick(Action::HardTurn);
    if (pulled > 0) {
        vehicle.PitchForBraking(hard);
        if (hard) {
            vehicle.SetBrakeSlide(true);
            return 0;
        }
        // A pull of 50 takes 10 points per step, or just the grip where that is less.
        return std::max(newThrottle - std::min(0.2 * pulled, double(vehicle.grip)), 0.0);
    }
    vehicle.PitchForAccelerating(hard);
    if (hard) {
        vehicle.SetBurnout(true);
        return 100;
    }
    if (Joystick(Action::Strafe)) StraightenHeading();
    // Pushed forward, the lever names a goal: at -60 the throttle rises while it is below 60 and
    // otherwise falls, so it hovers around 60.
    return std::clamp(newThrottle + (-pulled > newThrottle ? kThrottleRise : -kThrottleRise), 0.0, 100.0);
}

int CPlayerDriver::ReadWheel(int newSteering) {
    Above().dashboard->SetSteering(false);
    bool const left = Held(Action::TurnLeft), right = Held(Action::TurnRight);
    // Without a key the wheel is straight at once; it doesn't turn back gradually.
    if (!left && !right) return 0;
    int const modifiers = Keyboard().Modifiers();
    int const limit = GetVehicle()->maxSteering;
    auto const turn = [&](int side) {
        if (modifiers & platform::kShiftHeld) {
            Above().dashboard->SetSteering(true);
            GetVehicle()->SetHardTurn(true);
            newSteering = side * kHardTurnSteering;
        } else if (modifiers & platform::kControlHeld) {
            drifting = true;
            newSteering = side * kDriftSteering;
        } else {
            // Countersteering starts from the middle.
            if (newSteering * side < 0) newSteering = 0;
            // The limit is tested before the turn is added, so the wheel may end less than one
            // kWheelTurn beyond it.
            if (newSteering * side < limit) newSteering += side * kWheelTurn;
        }
    };
    if (left) turn(-1);
    // With both keys held, right has the last word: in a plain turn, left swings the wheel to its
    // side, then this call centres it and leaves it one kWheelTurn to the right.
    if (right) turn(1);
    return newSteering;
}

int CPlayerDriver::ReadJoystickSteering(int newSteering) {
    int const turned = Joystick(Action::JoystickTurn);  // -100 left to 100 right
    if (turned == 0) return newSteering;
    DebugPrintf("Joystick: %d", turned);
    int const side = turned < 0 ? -1 : 1;
    // The square makes small movements gentle: with a maxSteering of 400, a turn of 50 gives 100,
    // not 200. It loses the sign, which side restores.
    newSteering = side * (GetVehicle()->maxSteering * turned * turned / 10000);
    if (Joystick(Action::Strafe)) {
        DebugPrintf("Joystick drifting");
        drifting = true;
        newSteering = side * kDriftSteering;
    }
    // Tested after drifting, so with both buttons the hard turn's angle counts, though drifting
    // stays set.
    if (Joystick(Action::HardTurn)) {
        DebugPrintf("Joystick turning hard");
        Above().dashboard->SetSteering(true);
        GetVehicle()->SetHardTurn(true);
        newSteering = side * kHardTurnSteering;
    }
    return newSteering;
}

void CPlayerDriver::ReadWeaponButtons() {
    // Once for each press, however long the button is held.
    auto const pressed = [](Action action, bool& wasHeld) {
        bool const before = std::exchange(wasHeld, Joystick(action) != 0);
        return wasHeld && !before;
    };
    if (pressed(Action::LinkWeapons, linkHeld_)) GetVehicle()->ToggleWeaponsLinked();
    // Not through pressed: a held button has to go on firing, and Fire keeps track of new presses
    // itself.
    Fire(Joystick(Action::Fire) != 0, joystickFires_);
    if (pressed(Action::NextWeapon, nextHeld_)) GetVehicle()->SelectNextWeapon();
}

// To the nearest multiple of 45 degrees.
void CPlayerDriver::StraightenHeading() {
    IVehicle& vehicle = *GetVehicle();
    if (vehicle.airborne || vehicle.spinOutTimer != Fixed()) return;
    // Adding half a step before the whole division rounds to the nearest: 700 becomes 925 / 450 =
    // 2, so 900. 3500 becomes 3600, a full circle, hence the second wrap.
    vehicle.heading = WrapTenths((WrapTenths(vehicle.heading) + 225) / 450 * 450);
}

}  // namespace tarmavox
