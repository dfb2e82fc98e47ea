// Hops and spins: motions that take a car out of normal driving for a moment.
#include <algorithm>
#include <array>
#include <cmath>

#include "game/base/angle.h"
#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/rules.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

struct Flight {
    Fixed speed, height;
    double seconds;
    bool belowRoof;
};

// Up and down again, as high as there is room.
Flight HopFrom(Vector3 const& place, Fixed height) {
    Fixed const ceiling = SpaceForCar(place).ceiling;
    bool const belowRoof = ceiling != kOpenSky;
    double const rising = belowRoof ? 0.5 : 1;  // seconds, without a roof
    Fixed const speed = Rules().gravity / kStepSeconds * Fixed::FromDouble(rising);
    double const highest = std::max(speed.ToDouble() * rising / 2, 1.0);
    double const share = std::clamp((ceiling - place.y - height).ToDouble() / highest, 0.05, 1.0);
    return {speed, Fixed::FromDouble(highest * share), rising * (1 - std::sqrt(1 - share) + std::sqrt(share)),
            belowRoof};
}

}  // namespace

void CCar::HandleRollover(bool force) {
    bool const stands = !airborne && !IsLeaning(pitch) && !IsLeaning(roll);
    if (!(stands && IsCaught() && HopToStreet())) Hop(force);
}

void CCar::Hop(bool force) {
    bool const flying = airborne && airfoil.IsActive();
    if (airborne && !flying) return;
    Flight hop = HopFrom(Position(), Size().height);
    if (flying) hop.speed = Rules().gravity * 1.1_fx, hop.seconds = 2;

    bool const lies = IsLeaning(pitch) || IsLeaning(roll);
    if (!lies && !force) return;
    if (lies) {
        // In the air it turns upright, both ways, and a push carries it to the side over which it turns.
        auto const turnUpright = [&](int tenths, int& spin, Vector3 const& side) {
            int const turn = tenths < 1800 ? -tenths : 3600 - tenths;
            spin = static_cast<int>(turn / hop.seconds);
            if (IsLeaning(tenths) && !hop.belowRoof) knockback += side * (turn < 0 ? 32_fx : -32_fx);
        };
        auto const [s, c] = SinCos(Fixed::FromInt(WrapTenths(heading)));
        turnUpright(pitch, pitchSpin, {s, Fixed(), c});
        turnUpright(roll, rollSpin, {c, Fixed(), -s});
    }

    for (Wheel& wheel : wheels) {
        // What is left of its last landing would turn the car elsewhere.
        if (lies && !flying) wheel.verticalSpeed = wheel.bounce = Fixed();
        wheel.inAir = true;
        wheel.verticalSpeed += hop.speed;
    }
    if (isPlayerCar && !flying) PlaySound(CarSound::kHop);
    airborne = true;
}

bool CCar::HopToStreet() {
    auto const isFree = [this](Tile tile) { return tile != GetTile() && !CellAt(tile).movers; };
    auto const street = FindNearestStreet(GetTile(), isFree);
    if (!street) return false;
    HopTo(TileCentre(*street));
    refusals_ = 0;
    return true;
}

void CCar::HopTo(GroundPoint const& place) {
    if (airborne) return;
    LeaveRoof();
    // A tower on the way there would send it straight up and down.
    auto const isOpen = [this](Tile street) { return street != GetTile() && CanHopTo(TileCentre(street)); };
    Tile const aim = WorldToTile(place.x, place.z);
    auto const street = CanHopTo(place) ? std::nullopt : FindNearestStreet(aim, isOpen);
    GroundPoint const goal = street ? TileCentre(*street) : place;
    Vector3 way{goal.x - Position().x, Fixed(), goal.z - Position().z};
    // What lies so near is behind the wall that holds the car.
    if (Fixed const distance = FixedLength(way); distance < kTileSize && distance > Fixed())
        way = way * (kTileSize / distance);
    knockback = way * Fixed::FromDouble(1 / HopFrom(Position(), Size().height).seconds);
    speed = 0;
    Hop(true);
}

// Eaves over a corner of the car would hold it down, and so would the roof of a house that it is in: it hops
// from the nearest free ground, or from on top where there is none. But what stands below a highway or in a
// tunnel stays there.
void CCar::LeaveRoof() {
    constexpr Fixed kFarthest = kTileSize, kStride = 2_fx;
    constexpr int kDirections = 36;
    Vector3 place = Position();
    bool const inHouse = IsBuilding(CodeAt(GetTile())) && OpenSpaceInLand(place).ceiling == kOpenSky;
    if (!inHouse && SpaceForCar(place).ceiling != kOpenSky) return;
    auto const [s, c] = SinCos(Fixed::FromInt(heading));
    Fixed const front = Size().frontReach, rear = front - Size().length, width = Size().halfWidth;
    // The highest thing above or below the car, if it were there.
    auto const topAt = [&](Vector3 const& middle) {
        Fixed top = middle.y;
        for (Fixed const ahead : {front, Fixed(), rear})
            for (Fixed const aside : {-width, Fixed(), width}) {
                Vector3 const corner{middle.x + s * ahead + c * aside, kOpenSky,
                                     middle.z + c * ahead - s * aside};
                top = Max(top, SpaceForCar(corner).floor);
            }
        return top;
    };
    Fixed const top = topAt(place);
    if (top <= place.y + kKerb) return;
    for (Fixed away = kStride; away <= kFarthest; away += kStride)
        for (int i = 0; i < kDirections; ++i) {
            auto const [x, z] = SinCos(Fixed::FromInt(i * 3600 / kDirections));
            Vector3 const free = place + Vector3{x * away, Fixed(), z * away};
            if (topAt(free) > place.y + kKerb) continue;
            TouchesAhead(free, Fixed::FromInt(heading), {});
            if (step_.touch.points == 0) return SetPosition(free);
        }
    place.y = top;
    SetPosition(place);
}

bool CCar::CanHopTo(GroundPoint const& place) const {
    constexpr Fixed kFarthest = 8 * kTileSize;  // toward what one hops
    Flight const flight = HopFrom(Position(), Size().height);
    Fixed const far = kKnockbackLimit * Fixed::FromDouble(flight.seconds);
    Vector3 const from = Position() + Vector3{Fixed(), flight.height * 0.875_fx, Fixed()};
    Vector3 direction{place.x - from.x, Fixed(), place.z - from.z};
    Fixed const away = FixedNormalize(direction), distance = Min(away, far);
    if (away > kFarthest) return false;
    Vector3 const way = direction * distance;
    Vector3 const aside = Vector3{direction.z, Fixed(), -direction.x} * Size().frontReach;
    return std::ranges::all_of(std::array{from - aside, from, from + aside}, [&](Vector3 const& side) {
        return FreeSight(side, side + way) > distance - 1_fx;
    });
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
