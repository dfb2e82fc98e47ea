// Cities to look at: one in which every code of a tile stands somewhere, joined to its neighbours as in a
// real city, and one that is built up densely.
#pragma once

#include <memory>

#include "game/formats/city_maps.h"

namespace tarmavox {

std::unique_ptr<CityGrids> TileCity();

// Streets with houses on both sides: towers in the middle, homes and works around them.
std::unique_ptr<CityGrids> TownCity();

}  // namespace tarmavox
