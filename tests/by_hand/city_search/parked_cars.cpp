#include "tests/by_hand/city_search/parked_cars.h"

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

namespace {

// Cars that stick in walls, hills or each other have no right order.
bool IsFree(Vector3 const& place) {
    constexpr Fixed kAround = 16_fx;
    for (Fixed const x : {place.x - kAround, place.x + kAround}) {
        for (Fixed const z : {place.z - kAround, place.z + kAround}) {
            if (Abs(GetSurfaceTopAt(x, z) - place.y) > 1_fx) return false;
            for (CellItem const* other = CellAt(x, z).movers; other; other = other->next) {
                if (FixedFastLength(other->position - place) < 36_fx) return false;
            }
        }
    }
    return true;
}

}  // namespace

void ParkedCars::Park() {
    Leave();
    constexpr std::uint32_t kSaloon = 418;
    VRObject const* const saloon = FindObject(kSaloon);
    ClassicRandom random;
    for (Tile tile; tile.y < kCitySide;
         tile = tile.x + 1 < kCitySide ? tile + Tile{1, 0} : Tile{0, tile.y + 1}) {
        if (!saloon || !IsRoadTile(City().BuildMap[tile.x][tile.y])) continue;
        GroundPoint const centre = TileCentre(tile);
        Fixed const x = centre.x + Fixed::FromInt(random.Next() % 63 - 31),
                    z = centre.z + Fixed::FromInt(random.Next() % 63 - 31);
        Vector3 const place{x, GetSurfaceTopAt(x, z), z};
        if (!IsFree(place)) continue;
        Car& car = *cars_.emplace_back(std::make_unique<Car>());
        car.model = CloneObject(*saloon);
        car.item.object = car.model.get();
        car.item.flags = MoverFlag::kDrawable;
        car.item.radius = saloon->radius;
        car.item.position = place;
        MatrixRotateY(Fixed::FromInt(random.Next() % 4 * 900 + random.Next() % 200), car.item.orientation);
        LinkObjectToCell(WorldToTile(x, z), car.item);
    }
}

void ParkedCars::Leave() {
    for (auto const& car : cars_) UnlinkObjectFromCell(WorldToTile(car->item.position), car->item);
    cars_.clear();
}

}  // namespace tarmavox
