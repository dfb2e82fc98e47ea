// The town of the films: straight streets, and the city's best sides along them.
#pragma once

#include "game/formats/city_maps.h"

namespace content {

constexpr tarmavox::Tile kMainCrossing{64, 64};

tarmavox::CityGrids const& FilmCity();

}  // namespace content
