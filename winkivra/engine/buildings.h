// Buildings, zones, trees and water.
#pragma once

#include "winkivra/engine/city.h"

namespace winkivra {

// The square that a piece covers. Those of two and more tiles begin one before the given one, on both axes.
struct Lot {
    Tile first;
    int size;
};
Lot LotAround(Tile tile, int code);

// Places a building on free and level ground. A few kinds take the zone that they find, or else the one
// given. False when it can't stand there.
bool MakeBuilding(City& city, Tile tile, int code, int zone = kZoneNone);
// The same by its place in G_tiles, with the pipes, counts and stations that come with it.
bool AddBuilding(City& city, Tile tile, int object, int zone = kZoneNone);

// Zones the free tiles of a rectangle; kZoneNone takes zones away.
void AddZone(City& city, Tile from, Tile to, int zone);
bool CanBeZoned(City const& city, Tile tile);

// Denser with every call.
bool AddTree(City& city, Tile tile);
bool RemoveTrees(City& city, Tile tile);
bool DropWater(City& city, Tile tile);

}  // namespace winkivra
