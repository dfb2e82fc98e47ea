#include "game/world/view/houses_in_the_way.h"

#include <algorithm>

#include "game/engine/models/object_shape.h"
#include "game/world/cells.h"
#include "game/world/tile_models.h"

namespace tarmavox {

void HousesInTheWay::LeaveOut(Vector3 const& eye, Vector3 const& car, int step) {
    constexpr int kStepsAway = 10;
    constexpr Fixed kRoof = 4_fx, kBesideEye = 5_fx, kBesideCar = 3_fx;
    std::erase_if(houses_, [&](House const& house) { return step - house.lastInTheWay > kStepsAway; });
    Vector3 const way = car - eye;
    Vector3 side{way.z, {}, -way.x};
    FixedNormalize(side);
    for (Fixed const aside : {-1_fx, 0_fx, 1_fx})
        LookAlong(eye + side * (aside * kBesideEye),
                  car + side * (aside * kBesideCar) + Vector3{{}, kRoof, {}}, step);
    for (House const& house : houses_) house.cell->leftOut = ModelUse::kHouse | ModelUse::kFlame;
}

void HousesInTheWay::PutBack() {
    for (House const& house : houses_) house.cell->leftOut = 0;
}

void HousesInTheWay::LookAlong(Vector3 const& from, Vector3 const& to, int step) {
    constexpr Fixed kStride = 16_fx;
    Vector3 direction = to - from;
    Fixed const distance = FixedNormalize(direction);
    CityCell const* last = nullptr;
    for (Fixed way; way < distance + kStride; way += kStride) {
        CityCell& cell = CellAt(WorldToTile(from + direction * Min(way, distance)));
        if (&cell == last) continue;
        last = &cell;
        CellObject const* const house = cell.objects;
        if (!house || !(house->flags & ModelUse::kHouse)) continue;
        Vector3 const origin = CellOrigin(cell);
        if (FreeShareOfWay(*house->object, from - origin, to - origin) == 1) continue;
        auto const known = std::ranges::find(houses_, &cell, &House::cell);
        known == houses_.end() ? houses_.push_back({&cell, step}) : void(known->lastInTheWay = step);
    }
}

}  // namespace tarmavox
