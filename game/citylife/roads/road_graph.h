// The streets as a graph: every junction is a node, and a link follows the street from there to the next.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "game/citylife/roads/directions.h"

namespace tarmavox {

// Tiles in a row that are driven alike. A sloped tile is a run by itself.
struct RoadRun {
    Direction direction = 0;  // in which its tiles are left
    Slope slope = Slope::kLevel;
    bool fast = false;
    bool tunnel = false;
    int level = 0;  // of the road where it is entered, in steps of 16 units
    int tiles = 1;
};

struct RoadNode;

// A street that ends leads back to its own node. The way back along a link mirrors it tile by tile.
struct RoadLink {
    RoadNode const* target = nullptr;  // null: no street leaves in this direction
    Direction back = 0;                // the link of the target that leads here
    int cost = 0;
    int tiles = 0;  // between the two nodes
    std::vector<RoadRun> runs;
};

struct RoadNode {
    Tile tile;
    int exits = 0;     // direction bits
    int deadEnds = 0;  // those of them that only lead back
    int level = 0;
    std::array<RoadLink, 4> links;  // by direction
};

// From the city's grids and cells. Whatever pointed into the old graph is void.
void BuildRoadGraph();
std::span<RoadNode const> RoadNodes();
// Null when the tile is no junction.
RoadNode const* FindRoadNode(Tile tile);

}  // namespace tarmavox
