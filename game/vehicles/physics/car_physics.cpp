// The wheels of a car: they fall, land and bounce, and the body rests on them.
//
// Gravity and impacts count per step, movements by the time that a step takes.
#include <algorithm>
#include <cmath>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kFallLimit = 40;  // times the gravity
constexpr Fixed kFloatingFall = -13.6_fx;
constexpr Fixed kBounce = Fixed::FromRaw(-0x5333);  // -0.325
constexpr Fixed kSteepest = 1.5_fx;                 // slope that a wheel climbs
constexpr Fixed kImpactFall = 2_fx;                 // feet in one step; less is a soft landing

Fixed Sine(int tenths) {
    return SinCos(Fixed::FromInt(tenths)).sine;
}
Fixed Cosine(int tenths) {
    return SinCos(Fixed::FromInt(tenths)).cosine;
}

// Moves an angle toward a target: fast from afar, then slower, and at last it is there.
int LevelOut(int tenths, int target) {
    int const away = ShortWay(target - tenths);
    if (std::abs(away) <= 100) return WrapTenths(target);
    int const turn = PerStep(std::abs(away) > 200 ? 2000 : 1000);
    return WrapTenths(tenths + (away > 0 ? turn : -turn));
}

// At least one tenth, so that a slow turn ends too.
int TurnOfStep(int tenthsPerSecond) {
    int const turn = PerStep(tenthsPerSecond);
    return turn != 0 ? turn : tenthsPerSecond > 0 ? 1 : -1;
}

int TowardZero(int value, int step) {
    return value > 0 ? std::max(value - step, 0) : std::min(value + step, 0);
}

bool IsWaterTile(Vector3 const& position) {
    Tile const tile = WorldToTile(position);
    return IsOnMap(tile) && City().BitsMap[tile.x][tile.y] & kTileWater;
}

}  // namespace

void CCar::SimulatePhysics() {
    step_ = {};
    step_.floating = airfoil.IsActive() || (airborne && GetDriver()->Kind() == DriverKind::kNetwork);
    step_.startHeading = heading;
    step_.startPitch = pitch;
    step_.startRoll = roll;
    ++stepsSinceRefusal_;

    UpdateTerrainTilt();
    auto const here = airborne || IsMoved() ? std::nullopt : std::optional(RestHere());
    if (!here || rest_ != here) {
        UpdateSpin();
        UpdateKnockback();
        SweepMove();
        sweptTo_ = Position();
        UpdateTerrainTilt();
        PlaceWheels();
        MoveWheels();
        LandWheels();
        PlaceBodyFromWheels();
        // Another player's car lies as he says.
        if (GetDriver()->Kind() == DriverKind::kNetwork)
            rest_ = here;
        else
            Settle();
    }
    UpdateSurface();
    UpdateWaterEffects();
    unseenTurn.Follow(heading, TouchesWall() || GetDriver()->Kind() == DriverKind::kNetwork);
    BuildModelMatrix();
    if (isPlayerCar) UpdateSurfaceSounds();
}

// How the car lies, and the ground under its middle and its wheels: houses and bridges may come down.
CCar::Rest CCar::RestHere() const {
    Fixed ground = SpaceForCar(Position()).floor;
    for (Wheel const& wheel : wheels) ground += SpaceForCar(wheel.position).floor;
    return {Position(), heading, pitch, roll, ground};
}

bool CCar::IsMoved() const {
    return step_.floating || speed != 0 || spinning || knockback != Vector3() || yawSpin != 0 ||
           pitchSpin != 0 || rollSpin != 0;
}

// A car that stands sinks until it finds no deeper place. Then it lies still: it would rock between two edges
// for ever. Whatever wakes it lets it sink anew.
void CCar::Settle() {
    constexpr int kPatience = 1000 / kStepMs;
    constexpr Fixed kDeeper = 0.1_fx, kElsewhere = 8_fx;
    bool const sinks = Position().y < deepest_.y - kDeeper, falls = Position().y < previousPosition_.y;
    if (rest_ || IsMoved() || sinks || FixedDistance(Position(), deepest_) > kElsewhere)
        deepest_ = Position(), stepsSinceDeepest_ = 0;
    rest_.reset();
    if (++stepsSinceDeepest_ > kPatience && !falls) rest_ = RestHere();
}

void CCar::UpdateTerrainTilt() {
    Vector3 const place = Position();
    Fixed const s = Sine(heading), c = Cosine(heading);
    step_.groundHeight = SpaceForCar(place).floor;
    terrainPitch_ = SlopeTenths(SpaceForCar(place + Vector3{s, Fixed(), c}).floor - step_.groundHeight, 1_fx);
    terrainRoll_ = SlopeTenths(SpaceForCar(place + Vector3{c, Fixed(), -s}).floor - step_.groundHeight, 1_fx);
}

void CCar::UpdateSpin() {
    if (yawSpin != 0) {
        if (!airborne || step_.floating) {
            int decay = std::max(2 * PerStep(spinOutTimer != Fixed() ? 1 : baseGrip * 16), 5);
            for (int const limit : {500, 1000, 2000, 4000, 4000})
                if (std::abs(yawSpin) > limit) decay *= 2;
            yawSpin = TowardZero(yawSpin, decay);
        }
        heading = WrapTenths(heading + PerStep(yawSpin) * (step_.floating ? 2 : 1));
    }

    bool const frontDown = !wheels[0].inAir && !wheels[1].inAir;
    bool const rearDown = !wheels[2].inAir && !wheels[3].inAir;
    if ((frontDown && pitchSpin < 0) || (rearDown && pitchSpin > 0)) pitchSpin = 0;
    if (pitchSpin != 0) {
        int const turn = TurnOfStep(pitchSpin);
        if (step_.floating) pitchSpin -= turn;
        pitch = WrapTenths(pitch + turn);
    }
    if (step_.floating) {
        pitch = LevelOut(pitch, airborne ? 0 : terrainPitch_);
        // The cushion of air carries up to a car's length above the ground.
        Fixed const above = Position().y - step_.groundHeight;
        if (above < Size().length) knockback.y += above / 10;
    }

    if (rollSpin != 0) {
        roll = WrapTenths(roll + TurnOfStep(rollSpin));
        if (!airborne && !step_.floating) {
            rollSpin = TowardZero(rollSpin, PerStep(weight / 15));
            for (Wheel& wheel : wheels) wheel.inAir = true;
        }
    }
    if (step_.floating) roll = LevelOut(roll, airborne ? 0 : terrainRoll_);
    RightBody();
}

// Upside down both ways is a car on its wheels that looks the other way.
void CCar::RightBody() {
    if (!IsBetweenTenths(pitch, 900, 2700) || !IsBetweenTenths(roll, 900, 2700)) return;
    pitch = WrapTenths(pitch + 1800);
    roll = WrapTenths(roll + 1800);
    heading = WrapTenths(heading + 1800);
    headingAtStart_ += 1800_fx;
}

void CCar::UpdateKnockback() {
    Fixed const size = FixedLength(knockback);
    if (size > kKnockbackLimit) knockback = knockback * (kKnockbackLimit / size);

    Vector3 along{knockback.x, Fixed(), knockback.z};
    if (along != Vector3()) {
        // Sideways movement stops three times as fast as movement along the car.
        int const across = SlopeTenths(along.x, along.z) - heading;
        Fixed const friction = spinOutTimer != Fixed() ? 1_fx : Fixed::FromInt(baseGrip);
        Fixed decay = 2 * kStepSeconds * (Abs(Sine(across)) * 2 + 1_fx) * friction;
        bool const wheelInAir =
            std::any_of(wheels.begin(), wheels.end(), [](Wheel const& w) { return w.inAir; });
        if (!step_.floating) {
            if (airborne)
                decay = Fixed();
            else if (wheelInAir)
                decay = decay / 2;
            else if (IsOnSide(roll))
                decay = decay * 4;
            if (surface == Surface::kShore) decay = decay / 2;
        }
        FixedNormalize(along);

        Vector3 place = Position();
        auto const slow = [&](Fixed& speed, Fixed& coordinate, Fixed share) {
            Fixed const slower = speed - share * decay;
            if (slower == Fixed() || (slower > Fixed()) != (speed > Fixed())) {
                speed = Fixed();
                return;
            }
            coordinate += speed * kStepSeconds;
            speed = slower;
        };
        if (knockback.x != Fixed()) slow(knockback.x, place.x, along.x);
        if (knockback.z != Fixed()) slow(knockback.z, place.z, along.z);
        SetPosition(place);
    }

    if (knockback.y == Fixed()) return;
    for (Wheel& wheel : wheels) {
        wheel.verticalSpeed += knockback.y / kStepSeconds;
        wheel.inAir = true;
    }
    knockback.y = Fixed();
}

void CCar::PlaceWheels() {
    ModelDimension const& size = Size();
    Fixed const sh = Sine(heading), ch = Cosine(heading);
    Fixed const cp = Cosine(pitch), cr = Cosine(roll);
    Vector3 const ahead{sh * cp, Sine(pitch), ch * cp};
    Vector3 const aside{ch * cr, Sine(roll), -(sh * cr)};
    Vector3 const front = Position() + ahead * size.frontAxle;
    Vector3 const rear = Position() - ahead * size.rearAxle;
    wheels[0].position = front - aside * size.frontHalfTrack;
    wheels[1].position = front + aside * size.frontHalfTrack;
    wheels[2].position = rear + aside * size.rearHalfTrack;
    wheels[3].position = rear - aside * size.rearHalfTrack;
    step_.pitchMismatch = std::abs(ShortWay(pitch - terrainPitch_));
    step_.rollMismatch = std::abs(ShortWay(roll - terrainRoll_));
}

void CCar::MoveWheels() {
    Fixed const limit = Rules().gravity * kFallLimit;
    // A wheel on the ground rises no faster than the car drives, when an edge lifts it or the car stops on a
    // slope; not at all when a wall throws the car back.
    Vector3 const moved = Position() - previousPosition_;
    Fixed const fastest = step_.wallHit ? Fixed() : FixedLength({moved.x, Fixed(), moved.z}) / kStepSeconds;
    for (Wheel& wheel : wheels) {
        if (!wheel.inAir) wheel.verticalSpeed = Min(wheel.verticalSpeed, fastest);
        wheel.previousHeight = wheel.position.y;
        wheel.verticalSpeed += wheel.bounce - Rules().gravity;
        wheel.bounce = Fixed();
        if (step_.floating) wheel.verticalSpeed = Max(wheel.verticalSpeed, kFloatingFall);
        if (wheel.inAir) wheel.verticalSpeed = Clamp(wheel.verticalSpeed, -limit, limit);
        wheel.position.y += wheel.verticalSpeed * kStepSeconds;
    }
}

void CCar::LandWheels() {
    bool const wasGrounded = std::ranges::none_of(wheels, &Wheel::inAir);
    Vector3 const moved = Position() - previousPosition_;
    step_.climb = kKerb;
    if (!IsLeaning(pitch) && !IsLeaning(roll))
        step_.climb += FixedLength({moved.x, Fixed(), moved.z}) * kSteepest;
    for (Wheel& wheel : wheels) {
        OpenSpace const room = RoomOf(wheel);
        PutOnGround(wheel, room.floor);
        KeepBelowRoof(wheel, room);
        wheel.verticalSpeed = (wheel.position.y - wheel.previousHeight) / kStepSeconds;
        if (step_.floating && IsWater(surface)) wheel.verticalSpeed = wheel.verticalSpeed / 2;
    }
    if (step_.impact != Fixed() && isPlayerCar) ReportLanding(step_.impact.ToDouble());
    if (step_.overEdge) StayInPlane();
    airborne = !RestOnBelly() && std::ranges::all_of(wheels, &Wheel::inAir);
    if (airborne)
        TakeOff(wasGrounded);
    else if (int const lean = std::abs(roll - terrainRoll_); lean == 900 || lean == 2700)
        for (Wheel& wheel : wheels) wheel.verticalSpeed = Fixed();
}

// From the ground that carries a wheel to what is above it.
OpenSpace CCar::RoomOf(Wheel const& wheel) const {
    // What was above the wheel before it fell or rose stays there.
    Vector3 from{wheel.position.x, wheel.previousHeight, wheel.position.z};
    // On its nose or a side, a car lies on what is below its middle.
    bool const lies = IsOnSide(pitch) || IsOnSide(roll);
    OpenSpace room = SpaceForCar(lies ? Position() + Vector3{Fixed(), kKerb, Fixed()} : from);
    // It isn't below a floor when the rest of the car is above.
    if (room.ceiling < Position().y) {
        from.y = Position().y;
        room = SpaceForCar(from);
    }
    // A wheel that is pressed into a wall doesn't climb it. Below the ground that carries the car there is
    // none.
    if (room.floor > Max(from.y, Min(step_.groundHeight, Position().y)) + step_.climb)
        room.floor = Min(step_.groundHeight, wheel.previousHeight);
    if (step_.floating) room.floor += 1_fx;
    return room;
}

void CCar::PutOnGround(Wheel& wheel, Fixed ground) {
    if (ground < wheel.position.y) {
        wheel.inAir = true;
        step_.overEdge |= ground < wheel.position.y - kKerb;
        return;
    }
    wheel.position.y = ground;
    if (!wheel.inAir) return;
    wheel.inAir = false;
    Fixed const fall = -(wheel.verticalSpeed * kStepSeconds);
    if (fall > kImpactFall && !step_.floating) step_.impact += fall;
    if (step_.OnItsWheels() && !IsWaterTile(wheel.position)) wheel.bounce = wheel.verticalSpeed * kBounce;
}

void CCar::KeepBelowRoof(Wheel& wheel, OpenSpace const& room) {
    Fixed const highest = Max(room.ceiling - Size().height, room.floor);
    if (wheel.position.y <= highest) return;
    wheel.position.y = highest;
    step_.roofHit = true;
    step_.impact += wheel.verticalSpeed * kStepSeconds;
}

void CCar::TakeOff(bool fromGround) {
    bool const isElsewhere = GetDriver()->Kind() == DriverKind::kNetwork;
    if (isElsewhere)
        for (Wheel& wheel : wheels) wheel.verticalSpeed = Fixed();
    // Off the edge the nose drops first.
    if (fromGround && step_.startPitch > 400 && step_.startPitch < 3200)
        for (int const front : {0, 1}) wheels[front].verticalSpeed -= Rules().gravity * kStepSeconds / 2;
}

// Its axles are bound to one body: the wheels that stand hold up the others.
void CCar::StayInPlane() {
    if (std::ranges::all_of(wheels, &Wheel::inAir)) return;
    auto const height = [this](int wheel) { return wheels[wheel].position.y; };
    Fixed const slant = height(0) + height(2) - height(1) - height(3);
    int const low = slant < Fixed() ? 0 : 1;  // and the one across
    int const hanging = wheels[low].inAir + wheels[low + 2].inAir;
    for (int const number : {low, low + 2}) {
        Wheel& wheel = wheels[number];
        if (!wheel.inAir) continue;
        Fixed const rise = Abs(slant) / hanging;
        wheel.position.y += rise;
        // It is held, not thrown.
        if (wheel.verticalSpeed < Fixed())
            wheel.verticalSpeed = Min(wheel.verticalSpeed + rise / kStepSeconds, Fixed());
    }
}

// What rises between its wheels carries the car by its belly. It would sink into what it stands on.
bool CCar::RestOnBelly() {
    constexpr Fixed kClearance = 2_fx;
    constexpr Fixed kDeepest = 6_fx;
    Fixed middle;
    for (Wheel const& wheel : wheels) middle += wheel.position.y / 4;
    Vector3 const half =
        (wheels[0].position + wheels[1].position - wheels[2].position - wheels[3].position) * 0.125_fx;
    Fixed sunk;
    for (Vector3 const& point : {half, Vector3(), -half}) {
        Fixed const ground = SpaceForCar(Position() + point + Vector3{Fixed(), kKerb, Fixed()}).floor;
        Fixed const depth = ground - kClearance - middle - point.y;
        // On what is higher it leans, unless its middle lies on that.
        bool const isWall = ground > Position().y + kKerb && (point != Vector3() || depth > kDeepest);
        if (!isWall) sunk = Max(sunk, depth);
    }
    if (sunk <= Fixed()) return false;
    bool const leans = IsLeaning(pitch) || IsLeaning(roll);
    auto const isLow = [&](Wheel const& wheel) { return leans || wheel.position.y <= middle + 1_fx; };
    int const low = static_cast<int>(std::ranges::count_if(wheels, isLow));
    for (Wheel& wheel : wheels) {
        if (!isLow(wheel)) continue;
        wheel.position.y += sunk * 4 / low;
        wheel.verticalSpeed = Fixed();
        wheel.inAir = true;
    }
    return true;
}

void CCar::ReportLanding(double impact) {
    bool const softly = !step_.floating && step_.OnItsWheels() && !step_.roofHit;
    int amount = static_cast<int>(impact);
    DamageClass damageClass = DamageClass::kTires;
    DamageVector side;
    if (softly) {
        amount = amount / 16 - (TireTypes()[tireType].hardLanding ? 2 : 1);
    } else {
        amount /= 2;
        damageClass = DamageClass::kPlain;
        if (step_.pitchMismatch < 1750 && step_.rollMismatch <= 1350 && !step_.roofHit) {
            // The lowest corner takes it.
            auto const lower = [&](int a, int b) {
                Fixed const difference = wheels[a].position.y - wheels[b].position.y;
                return difference > Fixed() ? 1.0 : difference < Fixed() ? -1.0 : 0.0;
            };
            damageClass = DamageClass::kWeapon;
            side = {lower(0, 1), 0, -lower(0, 2)};
        }
    }
    if (amount > 0) ReportOwnDamage(damageClass, amount, DamageCause::kMissile, side);

    double const force = impact / 16;
    int sound = CarSound::kCrashLanding + (GameRandom().Next() & 1);
    if (!step_.floating) {
        if (force < 0.5)
            sound = CarSound::kSoftLanding;
        else if (force < 1.0)
            sound = CarSound::kLanding;
        else if (force < 2.5)
            sound = CarSound::kHardLanding + GameRandom().Next() % 5;
    }
    // A car that is shaken by oil or bullets touches down at every step: restarted each time, that would
    // buzz.
    PlaySound(sound, sound == CarSound::kSoftLanding ? PlayFlags::kOnce : PlayFlags::kRestart);
}

void CCar::PlaceBodyFromWheels() {
    auto const middle = [&](int a, int b) {
        Vector3 const half = wheels[b].position - wheels[a].position;
        return wheels[a].position + Vector3{half.x / 2, half.y / 2, half.z / 2};
    };
    Vector3 const front = middle(0, 1), rear = middle(2, 3);
    Vector3 ahead = front - rear;
    Fixed const s = Sine(heading), c = Cosine(heading);
    // Who falls fast on his nose or tail has all wheels on the ground at once, and still stands on it.
    bool const upright = FixedLength(ahead) < (Size().frontAxle + Size().rearAxle) / 2;
    if (upright) ahead = {s * Cosine(pitch), Sine(pitch), c * Cosine(pitch)};
    Fixed const length = FixedLength({ahead.x, Fixed(), ahead.z});
    int newPitch = SlopeTenths(ahead.y, length);
    if (ahead.x * s + ahead.z * c < Fixed()) newPitch = WrapTenths(1800 - newPitch);

    FixedNormalize(ahead);
    // It stands on its lower wheels, and hangs from the upper ones below a roof.
    bool const noseUp = pitch < 1800;
    bool const onFrontWheels =
        upright ? noseUp == step_.roofHit : !noseUp && wheels[2].inAir && wheels[3].inAir;
    SetPosition(onFrontWheels ? front - ahead * Size().frontAxle : rear + ahead * Size().rearAxle);
    // From there it tips over.
    if (upright)
        for (int const upper : {onFrontWheels ? 2 : 0, onFrontWheels ? 3 : 1})
            wheels[upper].inAir = true, wheels[upper].verticalSpeed = Fixed();

    Vector3 const aside = wheels[1].position - front;
    int newRoll = SlopeTenths(aside.y, FixedLength({aside.x, Fixed(), aside.z}));
    if (aside.x * c - aside.z * s < Fixed()) newRoll = WrapTenths(1800 - newRoll);

    if (step_.floating) {
        // The cushion softens every tilt.
        auto const soften = [](int from, int to) {
            int const limit = PerStep(450);
            return WrapTenths(from + std::clamp(ShortWay(to - from), -limit, limit));
        };
        newPitch = soften(step_.startPitch, newPitch);
        newRoll = soften(step_.startRoll, newRoll);
    } else if (!airborne && pitchSpin == 0) {
        // A car that stands on its nose or tail falls over.
        for (int const balance : {900, 2700}) {
            if (std::abs(newPitch - balance) >= 50 || std::abs(step_.startPitch - balance) >= 50) continue;
            bool const down = balance == 900 ? newPitch < 901 : newPitch < 2700;
            newPitch += down ? -1 : 1;
        }
    }
    pitch = newPitch;
    roll = newRoll;
    RightBody();
    if (step_.roofHit)
        for (Wheel& wheel : wheels) wheel.verticalSpeed = Fixed();
}

void CCar::UpdateWaterEffects() {
    if (!IsWater(surface) || airborne || step_.floating || aboveWater) return;
    bool const sinking = surface == Surface::kDeepWater;
    if (sinking) ReportOwnDamage(DamageClass::kPlain, 30, DamageCause::kNone);
    if (!sinking && speed == 0) return;
    // Before the bonnet where the step begins: pictures between the steps show the car there first, and its
    // driver would get the spray in his face.
    Vector3 splash = previousPosition_ + Vector3{Sine(heading), Fixed(), Cosine(heading)} * 16_fx;
    splash.y = step_.groundHeight;
    Above().cityLife->SpawnSmokePuff(!sinking && speed < 21 ? 3 : 0, splash);
}

void CCar::BuildModelMatrix() {
    int shownPitch = pitch;
    if (!IsBetweenTenths(pitch, 750, 2850) && !IsBetweenTenths(roll, 600, 3000)) {
        int const dip = spinOutTimer != Fixed() ? bodyPitch_ / 2 : bodyPitch_;
        shownPitch += inReverse ? -dip : dip;
    }
    Fixed const sh = Sine(SeenHeading()), ch = Cosine(SeenHeading());
    Fixed const sp = -Sine(shownPitch), cp = Cosine(shownPitch);
    Fixed const sr = Sine(roll), cr = Cosine(roll);
    Matrix4 body = Matrix4::Identity();
    Fixed const rows[3][3] = {
        {sh * sp * sr + ch * cr, sh * sp * cr - ch * sr, sh * cp},
        {cp * sr, cr * cp, -sp},
        {ch * sp * sr - sh * cr, ch * sp * cr + sh * sr, ch * cp},
    };
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) body.m[row][column] = rows[row][column];
    model_->SetOrientation(body);
}

void CCar::UpdateSurfaceSounds() {
    bool const rolling = !airborne && speed != 0 && !airfoil.IsActive();
    auto const hear = [&](int sound, bool on) { KeepSound(sound, rolling && on); };
    hear(CarSound::kOffRoad, surface == Surface::kOpenLand || surface == Surface::kOffCity);
    hear(CarSound::kTunnel, IsInTunnel(surface));
    hear(CarSound::kWater, IsWater(surface) && !aboveWater);
    hear(CarSound::kSinking, surface == Surface::kDeepWater && !aboveWater);
    hear(CarSound::kBridge, surface == Surface::kBridge);
    hear(CarSound::kWornTires, tires.AreFlat());
}

void CCar::PitchForBraking(bool hard) {
    if (speed >= 10 && !airborne && !tires.AreFlat()) {
        bodyPitch_ = spinning ? -60 : hard ? -120 : -30;
        return;
    }
    bodyPitch_ += -bodyPitch_ >> 2;
    if (std::abs(bodyPitch_) < 10) bodyPitch_ = 0;
}

void CCar::PitchForAccelerating(bool hard) {
    if (airborne) {
        EaseBodyPitch();
        return;
    }
    if (speed == topSpeed || topSpeed == 0 || wheels[2].inAir || wheels[3].inAir || tires.AreFlat()) return;
    int const lift = (topSpeed - speed) * 50 / topSpeed * (hard ? 2 : 1);
    if (std::abs(lift - bodyPitch_) <= 10)
        bodyPitch_ = lift;
    else
        bodyPitch_ += (lift - bodyPitch_) >> 3;
}

void CCar::EaseBodyPitch() {
    bodyPitch_ += -bodyPitch_ >> 3;
    if (std::abs(bodyPitch_) < 10) bodyPitch_ = 0;
}

}  // namespace tarmavox
