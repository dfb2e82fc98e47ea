// The city that is played in.
#pragma once

#include "game/formats/city_maps.h"
#include "game/world/tiles.h"

namespace tarmavox {

// The city that is played in. Building its world and playing in it change these maps.
CityGrids& City();
// The same city untouched, as it was imported.
CityGrids const& ImportedCity();
// Puts another city in its place. Only while no world is running.
void SetCity(CityGrids const& city);
// What stands on a tile of it (see tile_codes.h): nothing off the map.
inline int CodeAt(Tile tile) {
    return IsOnMap(tile) ? City().BuildMap[tile.x][tile.y] : 0;
}
// An empty city without a name.
void ClearCityGrids();

}  // namespace tarmavox
