// Hops and spins: motions that take a car out of normal driving for a moment.
#include "game/base/angle.h"
#include "game/base/step.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/rules.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

void CCar::HandleRollover(bool force) {
    bool const flying = airborne && airfoil.IsActive();
    if (airborne && !flying) return;
    bool const inTunnel = IsInTunnel(surface);
    Fixed hop = Rules().gravity / kStepSeconds;
    if (inTunnel) hop = hop / 2;
    if (flying) hop = Rules().gravity * 1.1_fx;

    // Lying on its roof or a side, the car also gets a push that turns it back.
    auto const [s, c] = SinCos(Fixed::FromInt(WrapTenths(heading)));
    if (IsOnSide(pitch)) {
        int const turn = pitch < 1800 ? -pitch : 3600 - pitch;
        pitchSpin += inTunnel ? turn : turn / 2;
        if (!inTunnel) {
            Fixed const push = pitch < 1800 ? 32_fx : -32_fx;
            knockback += {s * push, Fixed(), c * push};
        }
    } else if (IsOnSide(roll)) {
        int const lean = roll >= 1800 ? roll - 3600 : roll;
        rollSpin -= inTunnel ? lean : lean / 2;
        if (!inTunnel) {
            Fixed const push = lean < 0 ? -32_fx : 32_fx;
            knockback += {c * push, Fixed(), -(s * push)};
        }
    } else if (!force) {
        if (IsCaught()) HopToStreet();
        return;
    }

    for (Wheel& wheel : wheels) {
        wheel.inAir = true;
        wheel.verticalSpeed += hop;
    }
    if (isPlayerCar && !flying) PlaySound(CarSound::kHop);
    airborne = true;
}

// The nearest one, but a tower on the way there would send the car straight up and down.
void CCar::HopToStreet() {
    constexpr Fixed kTop = 140_fx;  // of a hop
    constexpr Fixed kNear = 4 * kTileSize;
    Vector3 const from = Position() + Vector3{Fixed(), kTop, Fixed()};
    auto const isOpen = [&](Tile street) {
        GroundPoint const centre = TileCentre(street);
        Vector3 const to{centre.x, from.y, centre.z};
        Fixed const way = FixedDistance(from, to);
        return way < kNear && FreeSight(from, to) >= way;
    };
    auto street = FindNearestStreet(GetTile(), isOpen);
    if (!street) street = FindNearestStreet(GetTile());
    if (street) HopTo(TileCentre(*street));
}

void CCar::HopTo(GroundPoint const& place) {
    if (airborne) return;
    Vector3 start = Position();
    // Eaves over one of its corners would hold it down.
    if (SpaceForCar(start).ceiling == kOpenSky)
        for (Wheel const& wheel : wheels)
            start.y = Max(start.y, SpaceForCar({wheel.position.x, kOpenSky, wheel.position.z}).floor);
    SetPosition(start);
    constexpr Fixed kSeconds = 2_fx;
    knockback += {(place.x - start.x) / kSeconds, Fixed(), (place.z - start.z) / kSeconds};
    HandleRollover(true);
}

// Turns the car through 170 degrees while it slides on in its old direction.
void CCar::SpinOut() {
    constexpr int kSpinTenths = 1700;
    if (!spinning) {
        spinning = true;
        spunAngle_ = 0;
        spinsLeft_ = GetDriver()->steering <= 0;
        auto const [s, c] = SinCos(Fixed::FromInt(heading));
        slide_ = Vector3{s, Fixed(), c} * Fixed::FromInt(speed * 2);
        if (!airfoil.IsActive()) {
            if (isPlayerCar) PlaySound(CarSound::kSpin, PlayFlags::kRestart);
            ReportOwnDamage(DamageClass::kTires, TireTypes()[tireType].slick ? 1 : 2, DamageCause::kNone);
        }
    }
    int const turn = PerStep(3000);
    spunAngle_ += turn;
    heading = WrapTenths(heading + (spinsLeft_ ? -turn : turn));
    SetPosition(Position() + slide_ * kStepSeconds);
    if (spunAngle_ < kSpinTenths) {
        PitchForBraking(true);
        return;
    }
    spinning = false;
    StopSound(CarSound::kSpin);
    speed = gear = 0;
    GetDriver()->throttle = 0;
    EaseBodyPitch();
}

}  // namespace tarmavox
