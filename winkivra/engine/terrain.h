// Shaping the land: neighbouring tiles stay within one level of each other, and every tile's slope, shore
// and water follow from its neighbours.
#pragma once

#include "winkivra/engine/city.h"

namespace winkivra {

inline constexpr int kHighestLand = 30;

// Raises a tile by one level, and before it every neighbour that must follow. False when a military base or
// the highest level forbids it; then nothing changes.
bool AddDirt(City& city, Tile tile);
// Lowers a tile by one level, and every neighbour that would stand too high above it. False at level 0.
bool SubDirt(City& city, Tile tile);
// One step toward a level.
void PayLevelDirt(City& city, Tile tile, int level);

// Chooses a tile's slope and water anew, after taking down what stands on it.
void SetTerrainTile(City& city, Tile tile);
// The same for a tile and its eight neighbours.
void SetCoolTile(City& city, Tile tile);

// Makes a tile water at the height of its land, with shores that fit the water around it.
void PlaceWaterTile(City& city, Tile tile);

}  // namespace winkivra
