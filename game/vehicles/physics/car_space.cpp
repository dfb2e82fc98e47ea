/*
 * Measures the free height for a car at a point and tests whether a road vehicle's body fills that
 * point, both starting from the point's tile in the city.
 */
#include "game/vehicles/physics/car_space.h"

#include <array>

#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

OpenSpace SpaceForCar(Vector3 const& point) {
    return IsGarage(CodeAt(WorldToTile(point))) ? OpenSpaceInLand(point) : OpenSpaceAt(point);
}

bool HasRoadVehicle(Vector3 const& point) {
    Tile const tile = WorldToTile(point);
    // Movers are listed by tile, and one from a neighbouring tile can reach over the edge.
    for (int x = tile.x - 1; x <= tile.x + 1; ++x)
        for (int y = tile.y - 1; y <= tile.y + 1; ++y)
            for (CellItem const* item = CellAt({x, y}).movers; item; item = item->next) {
                if (!(item->flags & MoverFlag::kRoadVehicle) || !item->object) continue;
                Vector3 const away = point - item->position;
                if (FixedLength(away) > item->radius) continue;
                // For a rotation the transpose is the inverse, so this turns the offset into the
                // object's own axes.
                Vector3 const inside = TransformDirection(away, MatrixTranspose(item->orientation));
                std::array<Slab, 8> slabs;
                if (inside.y >= Fixed() && FindSlabs(*item->object, inside, Fixed(), slabs) > 0 &&
                    inside.y < slabs.front().top)
                    return true;
            }
    return false;
}

}  // namespace tarmavox
