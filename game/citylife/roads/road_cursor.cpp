/*
 * Moves a cursor along the links of the road graph and finds the cursors that stand on a given
 * tile. A cursor counts its place as a run of the link and a step within it, and Step keeps tile
 * and road data in line with that count. To locate a street tile, the code walks the tiles
 * themselves to a junction, then lets a cursor follow the link back.
 */
#include "game/citylife/roads/road_cursor.h"

#include "game/citylife/roads/road_tiles.h"

namespace tarmavox {
namespace {

// Follows the street to a junction, and comes back from there.
std::optional<RoadCursor> TraceToNode(Tile start, Direction direction) {
    Tile tile = Neighbour(start, direction);
    while (!FindRoadNode(tile)) {
        auto const onward = NextRoadStep(direction, tile);
        bool const isRing = tile == start;
        // A street that ends, or a ring that returns to the start, has no junction this way.
        if (!onward || isRing) return std::nullopt;
        direction = *onward;
        tile = Neighbour(tile, direction, std::max(TunnelLength(tile, direction), 1));
    }
    RoadCursor cursor = RoadCursor::At(*FindRoadNode(tile));
    // The walk entered the junction in this direction, so the opposite exit leads back to the
    // start.
    cursor.TakeExit(Opposite(direction));
    return AdvanceCursorToTile(cursor, start) ? std::optional(cursor) : std::nullopt;
}

RoadPlace TraceBothWays(Tile tile) {
    RoadPlace place;
    for (Direction direction = 0; direction < 4; ++direction) {
        if (!RoadLeadsOn(tile, direction)) continue;
        (place.first ? place.second : place.first) = TraceToNode(tile, direction);
    }
    return place;
}

}  // namespace

RoadCursor RoadCursor::At(RoadNode const& node) {
    return {.node = &node, .tile = node.tile, .level = node.level};
}

std::optional<RoadCursor> RoadCursor::OnLink(RoadNode const& node, Direction exit, int run, int stepInRun) {
    RoadCursor cursor = At(node);
    cursor.TakeExit(exit);
    // Ends by itself, since a cursor that reaches the next node has no exit chosen.
    while (cursor.Link()) {
        if (cursor.run == run && cursor.stepInRun == stepInRun) return cursor;
        cursor.Step();
    }
    return std::nullopt;
}

RoadLink const* RoadCursor::Link() const {
    bool const hasChosen = node && exit >= 0 && exit < 4;
    return hasChosen && node->links[exit].target ? &node->links[exit] : nullptr;
}

bool RoadCursor::Step() {
    RoadLink const* const link = Link();
    if (!link) return false;
    int const runs = static_cast<int>(link->runs.size());
    // The step starts at -1 on a node, so the first call gives 0. In a run of three tiles it goes
    // 0, 1, 2, and then on to step 0 of the next run. A link without runs leads straight to its
    // target.
    if (runs > 0 && ++stepInRun == link->runs[run].tiles) ++run, stepInRun = 0;
    if (run == runs) {
        *this = At(*link->target);
        return true;
    }
    RoadRun const& now = link->runs[run];
    // The old direction is the one in which the last tile is left, so the move must come before it
    // is replaced.
    tile = Neighbour(tile, direction);
    direction = now.direction;
    slope = now.slope;
    fast = now.fast;
    tunnel = now.tunnel;
    level = now.level;
    return true;
}

void RoadCursor::Reverse() {
    RoadLink const* const link = Link();
    if (!link) return;
    if (IsOnNode()) return TakeExit(Opposite(exit));
    int behind = stepInRun;
    for (int earlier = 0; earlier < run; ++earlier) behind += link->runs[earlier].tiles;
    *this = At(*link->target);
    TakeExit(link->back);
    // Counts from the other end: on the fourth of five tiles three lie behind, so two steps from
    // the target reach the same tile.
    for (int steps = link->tiles - behind; steps > 0; --steps) Step();
}

bool AdvanceCursorToTile(RoadCursor& cursor, Tile tile) {
    // A tunnel has tiles with the same coordinates as the ground above it, so equal coordinates
    // aren't enough.
    while (cursor.tile != tile || cursor.tunnel) {
        if (!cursor.Step()) return false;
    }
    return true;
}

RoadPlace LocateRoadTile(Tile tile) {
    RoadNode const* const node = FindRoadNode(tile);
    return node ? RoadPlace{RoadCursor::At(*node), std::nullopt} : TraceBothWays(tile);
}

std::optional<RoadCursor> FindRoadCursorAt(Tile tile) {
    RoadPlace const place = LocateRoadTile(tile);
    return place.second ? place.second : place.first;
}

}  // namespace tarmavox
