// A place on the road graph, which is moved along it tile by tile.
#pragma once

#include <optional>

#include "game/citylife/roads/road_graph.h"

namespace tarmavox {

struct RoadCursor {
    static constexpr Direction kUndecided = -2;
    static constexpr int kOnNode = -1;

    RoadNode const* node = nullptr;    // that it stands on, or whose link it follows
    Direction exit = kUndecided;       // the link
    Direction direction = kUndecided;  // in which the tile is left
    int run = 0, stepInRun = kOnNode;
    Tile tile;

    // Of the road on that tile.
    Slope slope = Slope::kLevel;
    bool fast = false, tunnel = false;
    int level = 0;

    static RoadCursor At(RoadNode const& node);
    // On a tile of a link. Nothing when there is no such place.
    static std::optional<RoadCursor> OnLink(RoadNode const& node, Direction exit, int run, int stepInRun);

    bool IsOnNode() const { return stepInRun == kOnNode; }
    // Chooses the link on which to leave the node.
    void TakeExit(Direction chosen) { exit = direction = chosen; }
    // Null while it is undecided, or has chosen a direction without a street.
    RoadLink const* Link() const;

    // To the next tile of its link, or onto the node at its end. False, and no change, without a link.
    bool Step();
    // Stays on its tile and faces where it came from.
    void Reverse();
};

// Steps along the link until the cursor stands on the tile, and not in a tunnel below it. False when the link
// ends first.
bool AdvanceCursorToTile(RoadCursor& cursor, Tile tile);
// The same after one step at least: on a street that ends, it finds its own tile again on the way back.
inline bool AdvanceCursorPastTile(RoadCursor& cursor, Tile tile) {
    return cursor.Step() && AdvanceCursorToTile(cursor, tile);
}

// The ways to a tile from the junctions at the ends of its street; each cursor stands on the tile. A junction
// and a street that ends have only the first. Neither is set for a tile that no junction leads to.
struct RoadPlace {
    std::optional<RoadCursor> first, second;
};
RoadPlace LocateRoadTile(Tile tile);
// The last of them.
std::optional<RoadCursor> FindRoadCursorAt(Tile tile);

}  // namespace tarmavox
