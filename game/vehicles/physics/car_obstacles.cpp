// Where a car may go: it stops before what is solid, before trees and masts.
#include <algorithm>
#include <cmath>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/physics/car_space.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr Fixed kStride = 2_fx;
// What rises by more than a kerb in so short a way is a wall. Ramps that turn are steep at their inner side.
constexpr Fixed kWallWidth = 0.5_fx;
constexpr Fixed kAway = kTileSize;  // from where the car was held
// Tenths of a degree, for every second point that touches. It straightens a car that is caught between two
// walls.
constexpr int kTurnOnWall = 70;

Vector3 Toward(Angle direction) {
    auto const [s, c] = SinCos(direction);
    return {s, Fixed(), c};
}

// The high bridges have railings.
bool IsRailing(Vector3 const& point) {
    constexpr Fixed kRailing = 30_fx;
    Tile const tile = WorldToTile(point);
    if (CodeAt(tile) != kHighBridgeCode) return false;
    GroundPoint const centre = TileCentre(tile);
    bool const alongX = City().BitsMap[tile.x][tile.y] & kTileTurned;
    return Abs(alongX ? point.z - centre.z : point.x - centre.x) > kRailing &&
           point.y > Fixed::FromInt(CellAt(tile).baseHeight - 5);
}

}  // namespace

// A slope rises little by little on the way out to the point, a wall at once.
bool CCar::MeetsWall(Vector3 const& middle, Vector3 const& outward) const {
    Vector3 point = middle + outward;
    OpenSpace const space = SpaceForCar(point + Vector3{Fixed(), kKerb, Fixed()});
    if (space.floor <= point.y + kKerb) return space.ceiling < Max(space.floor, point.y) + Size().height;
    Vector3 way = outward;
    Fixed const reach = FixedNormalize(way);
    Fixed floor = space.floor;
    for (Fixed back = reach - kWallWidth; back > Fixed() && floor > point.y + kKerb; back -= kWallWidth) {
        point = middle + way * back;
        Fixed const next = SpaceForCar(point + Vector3{Fixed(), kKerb, Fixed()}).floor;
        if (floor - next > kKerb) return true;
        floor = next;
    }
    return floor > point.y + kKerb;
}

// Whether the car, were it there, would touch something on the side to which it moves. What lies behind
// doesn't stop it: it may have turned into a wall, or have a hedge between its axles.
bool CCar::TouchesAhead(Vector3 const& place, Angle direction, Vector3 const& along) {
    // On a slope the body lies along it.
    auto const lean = [](Vector3 const& side, int tenths) {
        auto const [s, c] = SinCos(Fixed::FromInt(tenths));
        return Vector3{side.x * c, s, side.z * c};
    };
    Vector3 const ahead = lean(Toward(direction), pitch), right = lean(Toward(direction + 900_fx), roll);
    Fixed const front = Size().frontReach, rear = front - Size().length, width = Size().halfWidth;
    step_.touch = {};
    bool touches = false;
    // So close together that no post fits between them.
    constexpr int kRows = 8;
    for (int row = 0; row <= kRows; ++row) {
        Fixed const lengthwise = rear + Size().length * row / kRows;
        bool const atEnd = row % kRows == 0;
        for (int column = -2; column <= 2; column += atEnd ? 1 : 2) {
            Fixed const sideways = width * column / 2;
            Vector3 const outward = ahead * lengthwise + right * sideways;
            Vector3 const point = place + outward + Vector3{Fixed(), kKerb, Fixed()};
            bool const atRailing = IsRailing(point);
            if (!atRailing && !MeetsWall(place, outward) && !HasTreeOrMast(point) && !HasRoadVehicle(point))
                continue;
            step_.touch.edge |= atRailing || IsInTunnel(surface);
            step_.touch.end |= column == 0 && atEnd;
            ++step_.touch.points;
            step_.touch.toward += outward;
            // A wall at one of its corners turns the car along.
            Fixed const side = row % 2 == 0 ? lengthwise * sideways : Fixed();
            step_.touch.turn += (side < Fixed()) - (side > Fixed());
            touches |= Dot(outward, along) > Fixed();
        }
    }
    return touches;
}

// Moves a car that has turned or fallen into a wall out of it, little by little.
void CCar::MakeRoom() {
    constexpr Fixed kStep = 0.5_fx;
    TouchesAhead(previousPosition_, headingAtStart_, {});
    if (step_.touch.points == 0) return;
    int const points = step_.touch.points;
    Vector3 away = -step_.touch.toward;
    away.y = Fixed();
    FixedNormalize(away);
    away = away * kStep;
    TouchesAhead(previousPosition_ + away, headingAtStart_, {});
    if (step_.touch.points >= points) return;
    previousPosition_ += away;
    SetPosition(Position() + away);
}

// Follows the way of this step and stops the car where it may not go on.
void CCar::SweepMove() {
    MakeRoom();
    // Its wheels swing a car about when it falls or tumbles. They mustn't swing it into a wall.
    Vector3 swing = previousPosition_ - sweptTo_;
    swing.y = Fixed();
    Fixed const size = FixedLength(swing);
    if (size > 0.25_fx && size < kAway && TouchesAhead(previousPosition_, headingAtStart_, swing)) {
        previousPosition_ -= swing;
        SetPosition(Position() - swing);
    }
    Vector3 along = Position() - previousPosition_;
    along.y = Fixed();
    Fixed const distance = FixedNormalize(along);
    Angle const end = Fixed::FromInt(heading);
    movingBackward = Dot(along, Toward(end)) < Fixed();
    if (distance == Fixed()) return;

    Angle turn = Fixed::FromInt(ShortWay(heading - headingAtStart_.Floor()));
    if (distance >= 1_fx) turn = turn / distance;
    Vector3 place{previousPosition_.x, Position().y, previousPosition_.z};
    Angle direction = headingAtStart_;
    for (Fixed covered; covered < distance;) {
        Vector3 const lastGood = place;
        Fixed const stride = Min(kStride, distance - covered);
        covered += stride;
        place += along * stride;
        // Up a slope, as far as that can be driven.
        Fixed const floor = SpaceForCar(place + Vector3{Fixed(), kKerb, Fixed()}).floor;
        if (floor <= place.y + kKerb) place.y = Max(place.y, floor);
        direction += turn * stride;
        if (!TouchesAhead(place, direction, along)) continue;
        // A wall doesn't let the nose in.
        turn = Fixed();
        direction = headingAtStart_;
        heading = WrapTenths(direction.Floor());
        if (!TouchesAhead(place, direction, along)) continue;
        MeetWall(lastGood, direction, along, stride, distance - covered + stride);
        return;
    }
}

// Past the wall that the car touches, if there is room. All walls stand along the grid.
std::optional<CCar::WayOn> CCar::FindWayOn(Vector3 const& lastGood, Angle direction, Vector3 const& along,
                                           Fixed rest) {
    // No farther from a straight wall than it must be; past a corner that the nose clips.
    constexpr Fixed kClose = 0.125_fx, kPastCorner = 2_fx;
    Vector3 const toward = step_.touch.toward;
    bool const mostlyX = Abs(along.x) > Abs(along.z);
    for (bool const isAlongX : {mostlyX, !mostlyX}) {
        Vector3 const slide =
            isAlongX ? Vector3{along.x, Fixed(), Fixed()} : Vector3{Fixed(), Fixed(), along.z};
        Vector3 wall = isAlongX ? Vector3{Fixed(), Fixed(), toward.z} : Vector3{toward.x, Fixed(), Fixed()};
        FixedNormalize(wall);
        if (slide == Vector3()) continue;
        for (Fixed const aside : {kClose, kPastCorner}) {
            Vector3 const end = lastGood + slide * rest - wall * aside;
            if (TouchesAhead(end, direction, slide)) continue;
            int const way = FixedAtan2(slide.x, slide.z).Floor();
            // Between two walls it is hit from ahead.
            return WayOn{end, wall == Vector3() ? along : wall,
                         ShortWay((movingBackward ? way + 1800 : way) - heading)};
        }
    }
    return std::nullopt;
}

// A wall that is touched at a flat angle, or by the edge of the nose, turns the car along itself and lets it
// scrape on: that is one touch, as long as it lasts. Any other throws it back.
void CCar::MeetWall(Vector3 const& lastGood, Angle direction, Vector3 const& along, Fixed stride,
                    Fixed rest) {
    constexpr int kFlat = 600;  // tenths of a degree: half of the speed goes along the wall
    constexpr Fixed kPushAside = 20_fx;
    auto const touch = step_.touch;
    auto const wayOn = FindWayOn(lastGood, direction, along, rest);
    bool const isFlat = wayOn && std::abs(wayOn->turn) <= kFlat;
    Vector3 const into = wayOn ? wayOn->wall : along;
    Vector3 free = wayOn ? wayOn->end : lastGood - along * (stride * 2);
    if (!wayOn && TouchesAhead(free, direction, -along)) free = lastGood;
    SetPosition({free.x, Position().y, free.z});

    auto const pointsAt = [&](int tenths) {
        TouchesAhead(free, Fixed::FromInt(tenths), {});
        return step_.touch.points;
    };
    bool const scrapes = isFlat && TouchesWall();
    // The hit itself at once; then gently, or the nose would shake.
    int const turn = scrapes ? wayOn->turn / 4 : isFlat ? wayOn->turn : touch.turn * kTurnOnWall;
    int const turned = WrapTenths(heading + turn);
    if (pointsAt(turned) <= pointsAt(heading)) heading = turned;
    step_.touch = touch;
    step_.wallHit = true;
    // Or what pushed it there would push it again and again. In the air it may still come over the wall.
    if (!airborne) knockback -= into * Max(Dot(knockback, into), Fixed());

    stepsSinceRefusal_ = 0;
    if (scrapes) {
        speed -= speed / 16;
        if (isPlayerCar && speed != 0) PlaySound(CarSound::kScrape);
        return;
    }
    if (isFlat) knockback -= into * kPushAside;
    if (!IsHeldStill()) heldAt_ = free, refusals_ = 0;
    ++refusals_;
    CollisionResponse(into, isFlat ? Vector3() : -into);
}

// Whoever scrapes along a wall leaves it now and then: that is one touch.
bool CCar::TouchesWall() const {
    constexpr int kOneTouch = 1000 / kStepMs;
    return stepsSinceRefusal_ < kOneTouch;
}

// Near the wall that stopped it not long ago.
bool CCar::IsHeldStill() const {
    constexpr int kForgotten = 10'000 / kStepMs;
    return stepsSinceRefusal_ < kForgotten && FixedDistance(Position(), heldAt_) <= kAway;
}

// Whoever runs into walls again and again and gets nowhere.
bool CCar::IsCaught() const {
    constexpr int kPatience = 4;
    return refusals_ >= kPatience && IsHeldStill();
}

void CCar::CollisionResponse(Vector3 const& into, Vector3 const& push) {
    int const amount = speed / 2;
    if (amount != 0) {
        auto const flat = [](Vector3 const& v) { return DamageVector{v.x.ToDouble(), 0, v.z.ToDouble()}; };
        ReportOwnDamage(DamageClass::kWeapon, amount, DamageCause::kCollision, flat(into), flat(push));
        int const either = GameRandom().Next() & 1;
        PlayVehicleSound(*this, amount < 15
                                    ? (step_.touch.edge ? CarSound::kScrape : CarSound::kSoftCrash + either)
                                : amount < 30 ? CarSound::kCrash + either
                                              : CarSound::kHardCrash);
    }

    if (!step_.touch.end && !spinning) {
        speed -= speed >> 1;
        GetDriver()->throttle *= 0.25;
    } else {
        speed = 0;
        GetDriver()->throttle = 0;
        if (spinning && isPlayerCar) StopSound(CarSound::kSpin);
        spinning = false;
    }
    if (IsBetweenTenths(pitch, 600, 3000) || IsBetweenTenths(roll, 450, 3150)) {
        knockback.x -= lastDisplacement_.x / 4;
        knockback.z -= lastDisplacement_.z / 4;
    }
}

}  // namespace tarmavox
