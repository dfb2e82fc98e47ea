/*
 * Puts clones of one car model on roads and dry open land, at most one per tile, and takes them
 * away again. For each tile Park picks a random place, measures how the ground leans there and
 * drops the place if the car would not lie flat or would touch something. The rest are linked into
 * the cells of the city. The cells point at items that cars_ owns, so Leave unlinks them before it
 * frees them, and the city must still be the same one.
 */
#include "tests/by_hand/city_search/parked_cars.h"

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/solid.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

namespace {

constexpr Fixed kHalfLength = 13_fx;

// A wall, a post or a trunk that a car there would stick in.
bool IsInTheWay(CityCell const& cell, Vector3 const& place) {
    // Heights above the ground at the car: what ends below 1 or begins above 7 does not hinder it.
    // Faces whose normal points up or down by more than 0.5 are taken for floors or roofs.
    constexpr Fixed kKerb = 1_fx, kRoof = 7_fx, kUpright = 0.5_fx;
    Vector3 const inCell = place - CellOrigin(cell);
    for (CellObject const* link = cell.objects; link; link = link->next) {
        for (VRFace const& face : link->object->faces) {
            if (face.vertexCount < 3 || Abs(face.normal.y) > kUpright) continue;
            // Compares the extent of the face with that of the car along one axis; mere touching
            // is no overlap. A wall from 10 to 12 units away lies within -13 to 13. The car counts
            // as a square because its heading is not known yet.
            auto const reaches = [&](Fixed Vector3::*axis, Fixed from, Fixed to) {
                Fixed least = kOpenSky, most = -kOpenSky;
                for (int i = 0; i < face.vertexCount; ++i) {
                    Fixed const at = link->object->vertices[face.vertices[i]].*axis - inCell.*axis;
                    least = Min(least, at), most = Max(most, at);
                }
                return least < to && most > from;
            };
            if (reaches(&Vector3::x, -kHalfLength, kHalfLength) &&
                reaches(&Vector3::z, -kHalfLength, kHalfLength) && reaches(&Vector3::y, kKerb, kRoof))
                return true;
        }
    }
    return false;
}

// How far the ground rises under a car, along x and along z.
struct Slope {
    Fixed alongX, alongZ;
};
Slope SlopeAt(Vector3 const& place) {
    auto const rise = [&](Fixed x, Fixed z) {
        // Half the difference between both ends, thus the rise from the middle to one end: heights
        // of 8 and 2 give 3.
        return (GetSurfaceTopAt(place.x + x, place.z + z) - GetSurfaceTopAt(place.x - x, place.z - z)) / 2;
    };
    return {rise(kHalfLength, {}), rise({}, kHalfLength)};
}

// Things that stick in each other have no right order.
bool IsFree(Vector3 const& place, Slope const& slope) {
    // Each corner is looked up in its own cell, as a car may stand across a border. The ground
    // there must be within 1 unit of the leaning plane, which rules out creases and steps.
    for (int const east : {-1, 1}) {
        for (int const north : {-1, 1}) {
            Fixed const x = place.x + kHalfLength * east, z = place.z + kHalfLength * north;
            Fixed const ground = place.y + slope.alongX * east + slope.alongZ * north;
            if (Abs(GetSurfaceTopAt(x, z) - ground) > 1_fx || IsInTheWay(CellAt(x, z), place)) return false;
            for (CellItem const* other = CellAt(x, z).movers; other; other = other->next) {
                if (FixedFastLength(other->position - place) < 2 * kHalfLength) return false;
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
        int const code = CodeAt(tile);
        bool const isOpenLand = code < kFirstRoadCode && !IsWaterTerrain(City().TerrainMap[tile.x][tile.y]);
        if (!saloon || !(IsRoadTile(code) || isOpenLand)) continue;
        GroundPoint const centre = TileCentre(tile);
        // Up to 31 units from the centre of a tile 64 wide: the middle of the car stays on its
        // tile, while its ends may reach over the border.
        Fixed const x = centre.x + Fixed::FromInt(random.Next() % 63 - 31),
                    z = centre.z + Fixed::FromInt(random.Next() % 63 - 31);
        Vector3 const place{x, GetSurfaceTopAt(x, z), z};
        Slope const slope = SlopeAt(place);
        if (!IsFree(place, slope)) continue;
        // Each car is allocated by itself, so the item that a cell links to keeps its address
        // while the vector grows.
        Car& car = *cars_.emplace_back(std::make_unique<Car>());
        car.model = CloneObject(*saloon);
        car.item.object = car.model.get();
        car.item.flags = MoverFlag::kDrawable;
        car.item.radius = saloon->radius;
        car.item.position = place;
        // One of four quarter turns, and up to 19.9 degrees more. The tilts follow the heading
        // because the slopes were measured along the axes of the world, not of the car.
        MatrixRotateY(Fixed::FromInt(random.Next() % 4 * 900 + random.Next() % 200), car.item.orientation);
        MatrixRotateX(FixedAtan2(slope.alongZ, kHalfLength), car.item.orientation);
        MatrixRotateZ(-FixedAtan2(slope.alongX, kHalfLength), car.item.orientation);
        LinkObjectToCell(WorldToTile(x, z), car.item);
    }
}

void ParkedCars::Leave() {
    // The cell is found again from the position, which therefore must not change while the car is
    // parked.
    for (auto const& car : cars_) UnlinkObjectFromCell(WorldToTile(car->item.position), car->item);
    cars_.clear();
}

}  // namespace tarmavox
