// The city's railway: which tiles are joined, and where the track lies in them.
#pragma once

#include "game/citylife/transit/ways.h"

namespace tarmavox {

// A bit for each direction in which the track leaves the tile; 0 without one, and off the map.
int RailExitMask(Tile tile);
// Whether a track leads from a tile into its neighbour.
bool RailLinked(Tile tile, Direction direction);
// Where a train can go that has entered the tile with that heading.
Exits RailExits(Tile tile, Direction heading);
// Trains don't appear on slopes.
bool IsLevelRail(Tile tile);

// The point of the track just inside the tile, for a train that enters it with that heading.
Vector3 RailEntry(Tile tile, Direction heading);
// The point after a part of the quarter circle from one heading to another.
Vector3 RailCurvePoint(Tile tile, Direction heading, Direction nextHeading, Angle part);

}  // namespace tarmavox
