// One step of a car: from the driver's controls to speed, heading and place.
//
// The car is driven by kinematics: it moves along its heading, its heading follows the steering, and its grip
// limits how fast the movement may change. Wheels, slopes and walls come after (car_physics.cpp).
#include <algorithm>
#include <cmath>

#include "game/base/angle.h"
#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {
namespace {

constexpr Fixed kOpenLandDrag = Fixed::FromRaw(0x12E14);         // 1.18
constexpr int kAnyGrip = 0x7FFF;
constexpr double kAccelerationPeriod = 0.15;  // seconds between two pushes of the engine
constexpr Fixed kWorldSide = 16384_fx;

Fixed StepLength(Fixed mph) {
    return mph * kFeetPerSecondPerMph * kStepSeconds;
}

// True with a chance of about one step's milliseconds in `of` (a power of two).
bool Chance(int of) {
    return (GameRandom().Next() & (of - 1)) < kStepMs;
}

// The dashboard reads the icons from their files, so it hears of them only when they have changed.
void ShowWeaponIcons(IVehicle& car, bool afresh) {
    static std::vector<std::string> shown;
    bool same = !afresh && std::ssize(shown) == car.GetWeaponCount();
    for (int i = 0; same && i < car.GetWeaponCount(); ++i)
        same = shown[i] == car.GetWeapon(i)->system->GetIconPath();
    if (same) return;
    shown.clear();
    for (int i = 0; i < car.GetWeaponCount(); ++i)
        shown.emplace_back(car.GetWeapon(i)->system->GetIconPath());
    Above().dashboard->SetWeaponIcons(shown);
}

}  // namespace

// What the controls make of this step, before the ground has its say.
struct CCar::Motion {
    Fixed speed;            // mph, negative in reverse
    int steering = 0;       // tenths of a degree
    int wanted = 0;         // mph to gain or lose
    bool sliding = false;   // on oil
    bool measured = false;  // the speed is taken from the distance moved, not from the engine
};

bool CCar::IsSeenFromInside() const {
    return GameCamera().Vehicle() == this && GameCamera().WillBeInCockpit();
}

void CCar::Update() {
    if (!UpdateLife()) return;
    if (restart) Restart();
    RefreshDashboard();

    UnlinkFromCell();
    if (engineRunning && life != Life::kOutOfPlay) model_->SetBodyHidden(IsSeenFromInside());
    // Another player's car keeps its speed from its position events.
    if (GetDriver()->Kind() == DriverKind::kNetwork) GetDriver()->throttle = 0;
    if (life != Life::kOutOfPlay) previousPosition_ = Position();
    headingAtStart_ = Fixed::FromInt(heading);
    if (isPlayerCar)
        for (ICarMod* const mod : mods) mod->Update();

    if (spinOutTimer != Fixed() && spinning) {
        spinning = false;
        yawSpin += GetDriver()->steering > 0 ? 1800 : -1800;
    }
    bool const startsSpin =
        isPlayerCar && hardTurn && brakeSlide && speed >= 40 && !airborne && spinOutTimer == Fixed();
    if (startsSpin || spinning) {
        SpinOut();
        lastDisplacement_ = Position() - previousPosition_;
        lastDisplacement_.y = Fixed();
    } else {
        DriveOneStep();
    }

    SimulatePhysics();
    WrapAroundWorld();
    SmokeWhenDamaged();
    LinkToCell();
    ShowModel();
    Vector3 const moved = Position() - previousPosition_;
    UpdateMileage(FixedLength({moved.x, Fixed(), moved.z}));
}

// The lives in which a car doesn't drive. False: nothing more happens in this step.
bool CCar::UpdateLife() {
    switch (life) {
        case Life::kDying:
            EnterDeathState();
            return false;
        case Life::kDead:
            if (isPlayerCar) OrbitDeathCamera();
            return false;
        case Life::kWaitingToRespawn:
            Respawn();
            return true;
        case Life::kOutOfPlay:
            if (isPlayerCar) return true;
            model_->SetBodyHidden(true);
            model_->SetShadowShown(false);
            return false;
        default:
            return true;
    }
}

void CCar::Restart() {
    if (life == Life::kLeavingGarage && isPlayerCar && placement.position != Vector3()) {
        GroundPoint const centre = TileCentre(WorldToTile(placement.position));
        SetPosition({centre.x, placement.position.y, centre.z});
        heading = WrapTenths(placement.heading + 1800);
        pitch = roll = 0;
        previousPosition_ = Position();
    }
    SelectFirstWeapon();
    UpdateGroundContact();
    heading = WrapTenths(heading);
    unseenTurn = UnseenTurn(heading);
    surface = SurfaceAt(Position());
    if (MayEnterGarage()) LeaveGarage();  // put there, it has just come out
}

void CCar::RefreshDashboard() {
    bool const afresh = restart;
    restart = false;
    if (!isPlayerCar) return;
    IVehicleDashboard& dashboard = *Above().dashboard;
    ShowWeaponIcons(*this, afresh);
    for (int i = 0; i < GetWeaponCount(); ++i)
        if (AmmoSlot const* const ammo = GetWeapon(i)->ammo) dashboard.SetWeaponAmmo(i, ammo->count);
    dashboard.SetSelectedWeapon(GetCurrentWeaponIndex());
    dashboard.SetBattery(ammoSlots.empty() ? 0 : ammoSlots.front().count);
    dashboard.SetFuel(tankSize == 0 ? 0 : fuel * 100 / tankSize);
}

void CCar::DriveOneStep() {
    Motion motion;
    motion.wanted = static_cast<int>(GetDriver()->throttle * topSpeed * 0.01) - speed;
    if (hardTurn && !burnout) motion.wanted = std::min(motion.wanted, 0);

    grip = baseGrip;
    if (spinOutTimer != Fixed()) {
        if (!airfoil.IsActive() && !TireTypes()[tireType].oilProof) {
            grip = std::max(baseGrip - spinOutTimer.Floor(), 5);
            motion.sliding = true;
        }
        spinOutTimer = Max(spinOutTimer - kStepSeconds, Fixed());
    }
    grip = std::max(grip, 3);
    if (wasSliding_ && !hardTurn) {
        // The momentum of the slide goes on.
        knockback.x += lastDisplacement_.x / kStepSeconds;
        knockback.z += lastDisplacement_.z / kStepSeconds;
    }
    if (motion.sliding && !airborne && !airfoil.IsActive()) hardTurn = burnout = brakeSlide = false;

    ChooseSpeed(motion);
    Fixed const oldStep = StepLength(Fixed::FromInt(inReverse ? -speed : speed));
    LimitSpeed(motion);
    ApplySurface(motion);
    ApplyRequests(motion);
    Move(motion, oldStep);
}

void CCar::ChooseSpeed(Motion& motion) {
    int newSpeed = speed;
    int const drive = SelectAutomaticGear();
    bool const flying = airfoil.IsActive();
    if (airborne && !flying) {
        accelerationTimer_ = 0;
    } else if (!flying && (IsOnSide(roll) || IsOnSide(pitch) || fuel == 0)) {
        accelerationTimer_ = 0;
        newSpeed = speed = std::max(speed - PerStep(100), 0);
    } else {
        // The engine pushes now and then; in between the speed creeps up.
        if (accelerationTimer_ > kAccelerationPeriod) {
            motion.measured = true;
            newSpeed += motion.wanted;
            if (motion.wanted > 0) {
                int const push = std::max(static_cast<int>(drive * accelerationTimer_), 2);
                newSpeed = speed + std::min(push, motion.wanted);
                accelerationTimer_ = 0;
            }
        } else {
            accelerationTimer_ += kStepSeconds.ToDouble();
            if (motion.wanted > 0) ++newSpeed;
        }
        if (tires.AreFlat() && !flying) newSpeed = std::min(newSpeed, 10);
        if (hardTurn && !burnout && !brakeSlide) {
            int const slower = std::max(speed - PerStep(25), 0);
            motion.wanted = slower - speed;
            newSpeed = speed = slower;
        }
        motion.steering = GetDriver()->steering;
        if (motion.sliding) {
            if (motion.wanted > 0 && Chance(64)) newSpeed = speed + 1;
            // The faster it goes, the faster it spins.
            int const spin = speed * 500 / std::max(topSpeed, 1);
            yawSpin += motion.steering > 0 ? spin : -spin;
        }
    }
    motion.speed = Fixed::FromInt(newSpeed);
}

void CCar::LimitSpeed(Motion& motion) {
    if (!HasAutomaticGears()) {
        motion.speed = Min(motion.speed, Fixed::FromInt(gears.steps[gear].thresholdMph));
        // Too slow for the gear: the engine stalls.
        if (gear > 0 && motion.speed < Fixed::FromInt(gears.steps[gear - 1].thresholdMph - 15))
            motion.speed = Fixed();
    }
    if (inReverse) motion.speed = Min(motion.speed, Fixed::FromInt(topSpeed / 3));
    if (!motion.measured) speed = std::max(speed, motion.speed.Floor());
    if (inReverse) motion.speed = -motion.speed;
}

void CCar::ApplySurface(Motion& motion) {
    if (airborne || airfoil.IsActive()) return;
    auto const swerve = [&] {
        if (Chance(128)) motion.steering += (GameRandom().Next() & 1 ? 50 : -50) / grip;
    };
    if (surface == Surface::kDeepWater && !aboveWater) {
        motion.speed = Fixed();
        motion.steering = 0;
        motion.measured = true;
    } else if (surface == Surface::kShore && !aboveWater) {
        motion.speed = motion.speed / 1.5_fx;
        swerve();
    } else if (motion.sliding) {
        swerve();
    } else if (surface == Surface::kOpenLand || surface == Surface::kOffCity) {
        motion.speed = motion.speed / kOpenLandDrag;
        if (speed > 40 && Chance(1024) && !TireTypes()[tireType].offRoad) {
            grip /= 2;
            WearTires();
        }
    }
    grip = std::max(grip, 3);
}

// Hard turns, slides and burnouts: what they do to the grip, and how they sound.
void CCar::ApplyRequests(Motion& motion) {
    if (tires.AreFlat()) hardTurn = burnout = brakeSlide = false;
    bool const flying = airfoil.IsActive();
    bool const rolling = !airborne && speed != 0;
    bool const gripping = rolling && spinOutTimer == Fixed() && !flying;

    auto const hear = [&](int sound, bool on) {
        if (!isPlayerCar) return;
        if (on && !IsSoundPlaying(sound)) PlaySound(sound, PlayFlags::kRestart);
        if (!on) StopSound(sound);
    };
    if (brakeSlide && gripping) grip *= 2;
    hear(CarSound::kBrakeSlide, brakeSlide && gripping);
    if (burnout && gripping) grip *= 4;
    hear(CarSound::kBurnout, burnout && gripping && speed < topSpeed / 2);
    if (brakeSlide || burnout) hardTurn = false;

    if (hardTurn && rolling) {
        if (isPlayerCar && !flying) {
            hear(CarSound::kSkid, true);
            if (!TireTypes()[tireType].slick && !wasSliding_) {
                DebugPrintf("Damaging tires from hard turning");
                WearTires();
            }
        }
        grip = kAnyGrip;
    } else if (spinOutTimer == Fixed()) {
        hear(CarSound::kSkid, false);
    }
    if (GetDriver()->drifting && !motion.sliding && !burnout) grip = kAnyGrip;
}

void CCar::Move(Motion const& motion, Fixed oldStep) {
    bool const drifting = GetDriver()->drifting;
    auto const along = [](Angle direction, Fixed length) {
        auto const [s, c] = SinCos(direction);
        return Vector3{s * length, Fixed(), c * length};
    };
    Vector3 const before = along(headingAtStart_, oldStep);

    // On a circle through both axles; in a hard turn the rear breaks out and the circle is tight.
    Angle turn;
    if (motion.steering != 0) {
        auto const [s, c] = SinCos(Fixed::FromInt(motion.steering));
        constexpr Fixed kTenthsPerRadian = 572.9578_fx;
        Fixed const wheelbase = hardTurn ? 8_fx : Size().frontAxle + Size().rearAxle;
        turn = oldStep * kTenthsPerRadian * (s / c) / wheelbase;
    }
    // In a hard turn the car slides on where it was going.
    if (!hardTurn) travelDirection_ = headingAtStart_ + turn;
    wasSliding_ = hardTurn;
    ClearControls();

    Vector3 moved = along(travelDirection_, StepLength(motion.speed));
    Vector3 change = moved - before;
    Fixed const size = FixedNormalize(change);
    if (size / kStepSeconds > Fixed::FromInt(grip) && !drifting) {
        Fixed const allowed = Fixed::FromDouble(grip * 0.6) * kStepSeconds;
        turn = turn * (allowed / size);
        moved = before + change * allowed;
    }

    SetPosition(Position() + moved);
    if (motion.measured) {
        double const mph = (FixedLength(moved) / kStepSeconds / kFeetPerSecondPerMph).ToDouble();
        speed = static_cast<int>(mph + 0.5);
    }
    if (!drifting) heading = WrapTenths((headingAtStart_ + turn).Floor());
    lastDisplacement_ = moved;
}

void CCar::WearTires() {
    ReportOwnDamage(DamageClass::kTires, 1, DamageCause::kNone);
}

void CCar::ReportOwnDamage(DamageClass damageClass, int amount, DamageCause cause, DamageVector impact,
                           DamageVector push) {
    ReportDamage({damageClass, amount, cause, kOwnDriver, GetDriver()->driverId, impact, push});
}

// The world is a ring both ways, with the city in its middle.
void CCar::WrapAroundWorld() {
    Vector3 const& place = Position();
    Vector3 jump;
    if (place.x > 4096_fx) {
        jump.x = -kWorldSide;
        DebugPrintf("Wrapped X down");
    } else if (place.x < -12288_fx) {
        jump.x = kWorldSide;
        DebugPrintf("Wrapped X up");
    }
    if (place.z > 12288_fx) {
        jump.z = -kWorldSide;
        DebugPrintf("Wrapped Y down");
    } else if (place.z < -4096_fx) {
        jump.z = kWorldSide;
        DebugPrintf("Wrapped Y up");
    }
    if (jump != Vector3()) JumpTo(place + jump);
}

// Who looks on goes along, and the odometer doesn't notice.
void CCar::JumpTo(Vector3 const& place) {
    Vector3 const jump = place - Position();
    SetPosition(place);
    previousPosition_ += jump;
}

void CCar::SmokeWhenDamaged() {
    int const damage = engine.GetDamagePercent();
    if (damage == 0) return;
    int const excess = damage - GameRandom().Next() % 100;
    if (excess > 10 && Chance(128)) Above().cityLife->SpawnSmokePuff(excess < 51 ? 4 : 1, Position());
}

void CCar::ShowModel() {
    model_->SetMotionValue(heading);
    bool const flying = airfoil.IsActive();
    model_->SetSteering(flying ? 0 : GetDriver()->steering);
    model_->SetWheelSpin(flying ? 0 : inReverse ? -speed : speed);
    model_->SetShadowShown(!IsSeenFromInside() && surface != Surface::kTunnel && !airborne);
    model_->UpdatePlacement();
}

}  // namespace tarmavox
