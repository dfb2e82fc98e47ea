// Roads, rails, power lines, pipes and subways. Every piece shows the neighbours that it is joined to.
#pragma once

#include "winkivra/engine/bridges.h"
#include "winkivra/engine/trace.h"

namespace winkivra {

// Lay one tile and join it to its neighbours. A straight piece of another network is crossed; on anything
// else nothing happens.
void AddRoadsHere(City& city, Tile tile);
void AddRailsHere(City& city, Tile tile);
void AddWiresHere(City& city, Tile tile);
void AddPipesHere(City& city, Tile tile);
void AddSubwayHere(City& city, Tile tile);
void AddHere(City& city, Network network, Tile tile);

// The piece of a rail at the foot of a slope is crossed like a straight one.
constexpr int AsCrossed(int code) {
    return IsBetween(code, 59, 62) ? 44 + (code & 1) : code;
}

// Choose a tile's piece anew from its neighbours. Nothing happens where there is no piece of that kind.
void ConnectRoad(City& city, Tile tile);
void ConnectRail(City& city, Tile tile);
void ConnectWire(City& city, Tile tile);
void ConnectPipe(City& city, Tile tile);
void ConnectSubway(City& city, Tile tile);
// What lies beside a tile on which something was cleared, above ground and below.
void ReconnectAbove(City& city, Tile tile);
void ReconnectUnder(City& city, Tile tile);

// Lays a line as far toward the end as the land allows, and a bridge where it meets water. A line that begins
// on water is a bridge alone. False when nothing was laid.
bool AddLine(City& city, Network network, Tile from, Tile to, BridgeBuilder& builder);

// A road through a hill, from a slope to the slope on its other side.
bool AddTunnel(City& city, Tile tile);
// Where a subway comes up and goes on as a railway.
bool AddJuncture(City& city, Tile tile);

}  // namespace winkivra
