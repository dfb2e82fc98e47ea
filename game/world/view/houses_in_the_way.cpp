/*
 * Finds the houses between the eye and the car and masks them in their cells for the coming
 * picture. LeaveOut first refreshes the houses that it knows, drops those that haven't been in the
 * way for a while, looks along three parallel lines for more, and masks all that are then in the
 * list. PutBack has to run before it, since a dropped house would keep its mask.
 */
#include "game/world/view/houses_in_the_way.h"

#include <algorithm>

#include "game/engine/models/object_shape.h"
#include "game/events/world_clock.h"
#include "game/world/cells.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

// The model lies around its cell's origin, so both ends are taken relative to that. A share below
// 1 means that the model stops the way. Of the cell's objects the first alone is tested.
bool Hides(CityCell const& cell, Vector3 const& from, Vector3 const& to) {
    CellObject const* const house = cell.objects;
    Vector3 const origin = CellOrigin(cell);
    return house && house->flags & ModelUse::kHouse &&
           FreeShareOfWay(*house->object, from - origin, to - origin) < 1;
}

bool IsBelow(CityCell const& cell, Vector3 const& place) {
    constexpr Fixed kSky = 1000_fx;
    return Hides(cell, place, place + Vector3{{}, kSky, {}});
}

}  // namespace

void HousesInTheWay::LeaveOut(Vector3 const& eye, Vector3 const& car, int step) {
    constexpr int kStepsAway = 30, kStepsAwayAhead = 10;
    constexpr Fixed kHalfBreadth = 5_fx, kMargin = 15_fx, kSwing = 0.3_fx, kRest = 1_fx;
    Vector3 const roof = car + Vector3{{}, 4_fx, {}};
    Vector3 ahead = car - eye;
    Fixed const distance = FixedNormalize(ahead);
    Vector3 side{ahead.z, {}, -ahead.x};
    FixedNormalize(side);
    // Measured from where the last swing was noted, not from the step before, so that slow
    // drifting adds up and counts too.
    if (FixedDistance(eye, lastEye_) > kRest) lastEye_ = eye, lastSwing_ = step;
    bool const isSwinging = step - lastSwing_ < kStepsAway;
    // Until it has come to rest the eye swings behind the car, and the farther it is the wider: one just
    // beside the way would soon be in it again. None closes over the car that has come into it.
    Vector3 const besideEye = side * (distance * kSwing), besideCar = side * kMargin;
    for (House& house : houses_) {
        bool const isSoonInTheWay = isSwinging && (Hides(*house.cell, eye - besideEye, roof - besideCar) ||
                                                   Hides(*house.cell, eye + besideEye, roof + besideCar));
        if (isSoonInTheWay || IsBelow(*house.cell, car)) house.lastInTheWay = step;
    }
    // One that the car drives at is soon needed.
    std::erase_if(houses_, [&](House const& house) {
        bool const isAhead = Dot(CellOrigin(*house.cell) - car, ahead) > Fixed();
        // Last in the way at step 100, a house ahead of the car is dropped at step 111, another at
        // 131.
        return step - house.lastInTheWay > (isAhead ? kStepsAwayAhead : kStepsAway);
    });
    for (Fixed const aside : {-kHalfBreadth, 0_fx, kHalfBreadth})
        LookAlong(eye + side * aside, roof + side * aside, step);
    for (House const& house : houses_) house.cell->leftOut = ModelUse::kHouse | ModelUse::kFlame;
}

void HousesInTheWay::LookAnew() {
    for (House& house : houses_) house.lastInTheWay = kLongAgo;
}

void HousesInTheWay::PutBack() {
    for (House const& house : houses_) house.cell->leftOut = 0;
}

void HousesInTheWay::LookAlong(Vector3 const& from, Vector3 const& to, int step) {
    constexpr Fixed kStride = 16_fx;
    Vector3 direction = to - from;
    Fixed const distance = FixedNormalize(direction);
    CityCell const* last = nullptr;
    // The last stride is shortened to the end: over 40 units this looks at 0, 16, 32 and 40.
    for (Fixed way; way < distance + kStride; way += kStride) {
        CityCell& cell = CellAt(WorldToTile(from + direction * Min(way, distance)));
        if (&cell == last) continue;
        last = &cell;
        if (!Hides(cell, from, to)) continue;
        auto const known = std::ranges::find(houses_, &cell, &House::cell);
        known == houses_.end() ? houses_.push_back({&cell, step}) : void(known->lastInTheWay = step);
    }
}

}  // namespace tarmavox
