/*
 * Turns the road tiles of the map into a graph of nodes joined by links. BuildRoadGraph first
 * collects and numbers all nodes, then follows each street from its exits. TraceLink adds up the
 * cost of a link and gathers its tiles into runs, so that a cursor can follow it without looking
 * at the map. Links and cursors point into the vector of nodes, so building the graph again makes
 * all earlier pointers invalid.
 */
#include "game/citylife/roads/road_graph.h"

#include <cstdint>

#include "game/citylife/roads/road_tiles.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kJunctionCost = 10, kStreetCost = 8, kBelowHighwayCost = 4, kTunnelCost = 9;  // of a tile
constexpr int kLevelsOfStorey = 2;

struct RoadGraph {
    std::vector<RoadNode> nodes;
    SquareMap<std::uint16_t, kCitySide> numbers{};  // counted from 1; 0: no node
} graph;

int LevelOf(Tile tile) {
    return CellAt(tile).baseHeight >> 4;
}

Slope SlopeOf(int code, Direction entered) {
    if (!IsSlopedRoad(code)) return Slope::kLevel;
    constexpr Direction kUphill[] = {3, 0, 1, 2};
    // Codes from 31 on pick the direction that leads uphill: code 31 rises toward 3, code 32
    // toward 0.
    return entered == kUphill[code - 31] ? Slope::kAscending : Slope::kDescending;
}

RoadRun RunOnTile(Tile tile, Direction entered, Direction leaving) {
    int const code = CodeAt(tile);
    RoadRun run{.direction = leaving, .slope = SlopeOf(code, entered), .fast = IsBridge(code)};
    // A cell's base is the foot of its slope, or the water below its bridge.
    run.level = LevelOf(tile) + (run.fast || run.slope == Slope::kDescending ? kLevelsOfStorey : 0);
    return run;
}

void FillLinkRuns(RoadLink& link, RoadRun const& run) {
    link.tiles += run.tiles;
    RoadRun* const last = link.runs.empty() ? nullptr : &link.runs.back();
    // Level tiles in a line share a run, while each sloped tile has its own. As the direction is
    // that of leaving, a bend opens the new run.
    bool const goesOn = last && last->direction == run.direction && last->tunnel == run.tunnel &&
                        last->slope == Slope::kLevel && run.slope == Slope::kLevel &&
                        last->level == run.level;
    if (goesOn) {
        last->tiles += run.tiles;
    } else {
        link.runs.push_back(run);
    }
}

// It comes back the way it has left.
bool IsDeadEndRoad(RoadNode const& node, Direction exit) {
    return node.links[exit].target == &node && node.links[exit].back == exit;
}

// Streets join both ways and branch only at nodes, so the walk meets a node or comes back to its own.
void TraceLink(RoadNode& node, Direction exit) {
    RoadLink& link = node.links[exit];
    link.cost = kJunctionCost;
    Direction entered = exit;
    Tile tile = Neighbour(node.tile, exit);
    while (!IsRoadNodeTile(tile)) {
        // Where the street ends the walk turns round, so the link of a dead end holds the way out
        // and the way back.
        Direction const leaving = NextRoadStep(entered, tile).value_or(Opposite(entered));
        link.cost += IsHighway(CodeAt(tile)) ? kBelowHighwayCost : kStreetCost;
        FillLinkRuns(link, RunOnTile(tile, entered, leaving));

        // A tunnel of length 4 leads to a tile four away: three hidden tiles get a run of their
        // own, and the length adds 36 to the cost. Length 0 means an ordinary step to the
        // neighbour.
        int const tunnel = TunnelLength(tile, leaving), distance = std::max(tunnel, 1);
        link.cost += kTunnelCost * tunnel;
        if (distance > 1)
            FillLinkRuns(
                link, {.direction = leaving, .tunnel = true, .level = LevelOf(tile), .tiles = distance - 1});
        tile = Neighbour(tile, leaving, distance);
        entered = leaving;
    }
    link.target = FindRoadNode(tile);
    // The exit of the target that leads back along this street; Reverse relies on it.
    link.back = Opposite(entered);
    node.exits |= DirectionBit(exit);
    if (IsDeadEndRoad(node, exit)) node.deadEnds |= DirectionBit(exit);
}

}  // namespace

void BuildRoadGraph() {
    graph.nodes.clear();
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            graph.numbers[x][y] = 0;
            if (!IsRoadNodeTile({x, y})) continue;
            graph.nodes.push_back({.tile = {x, y}, .level = LevelOf({x, y}), .links = {}});
            graph.numbers[x][y] = static_cast<std::uint16_t>(graph.nodes.size());
        }
    }
    // Links can be traced only now: they need the numbers of all nodes, and pointers to nodes
    // would not survive further growth of the vector.
    for (RoadNode& node : graph.nodes) {
        for (Direction exit = 0; exit < 4; ++exit) {
            if (RoadLeadsOn(node.tile, exit)) TraceLink(node, exit);
        }
    }
}

std::span<RoadNode const> RoadNodes() {
    return graph.nodes;
}

RoadNode const* FindRoadNode(Tile tile) {
    // Tiles off the map have no node, so a walk may ask about its next tile without checking.
    int const number = IsOnMap(tile) ? graph.numbers[tile.x][tile.y] : 0;
    return number == 0 ? nullptr : &graph.nodes[number - 1];
}

}  // namespace tarmavox
