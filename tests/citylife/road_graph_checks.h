// What must hold of any city's road graph.
#pragma once

#include <gtest/gtest.h>

#include "game/citylife/roads/road_cursor.h"
#include "game/citylife/roads/road_tiles.h"

namespace tarmavox {

// GoogleTest finds this function by the type's namespace and uses it to print tiles in its failure
// messages.
inline void PrintTo(Tile tile, std::ostream* out) {
    *out << tile.x << ", " << tile.y;
}

// The tiles to the next node, that one included.
inline std::vector<Tile> WalkToNode(RoadCursor cursor) {
    std::vector<Tile> tiles;
    // The end is tested after the step because a walk may start on a node, where a test beforehand
    // would stop it at once. A step that fails ends the walk without adding a tile.
    do {
        Tile const next = Neighbour(cursor.tile, cursor.direction);
        if (!cursor.Step()) break;
        EXPECT_EQ(cursor.tile, next);
        EXPECT_TRUE(cursor.tunnel || IsRoadTile(CodeAt(cursor.tile))) << next.x << ", " << next.y;
        tiles.push_back(cursor.tile);
    } while (!cursor.IsOnNode());
    return tiles;
}

// Follows each link to its target and, at every tile on the way, turns a copy of the cursor round
// and walks it back to the start.
inline void ExpectLinksLeadThereAndBack() {
    for (RoadNode const& node : RoadNodes()) {
        for (Direction exit = 0; exit < 4; ++exit) {
            RoadCursor cursor = RoadCursor::At(node);
            cursor.TakeExit(exit);
            if (!cursor.Link()) continue;
            ASSERT_EQ(WalkToNode(cursor).back(), cursor.Link()->target->tile);
            // The way back, nearest tile first. At the first tile A it is just the node; then A
            // goes in front, so at the next tile the walk back must give A and the node.
            std::vector<Tile> behind{node.tile};
            while (cursor.Step() && !cursor.IsOnNode()) {
                RoadCursor turned = cursor;
                turned.Reverse();
                ASSERT_EQ(turned.tile, cursor.tile);
                ASSERT_EQ(WalkToNode(turned), behind);
                behind.insert(behind.begin(), cursor.tile);
            }
        }
    }
}

}  // namespace tarmavox
