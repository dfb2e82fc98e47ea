#include "game/vehicles/physics/car_space.h"

#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"

namespace tarmavox {

OpenSpace SpaceForCar(Vector3 const& point) {
    return IsGarage(CodeAt(WorldToTile(point))) ? OpenSpaceInLand(point) : OpenSpaceAt(point);
}

}  // namespace tarmavox
