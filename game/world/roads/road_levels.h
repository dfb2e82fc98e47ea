// Highways run above the streets. Ramps join the two in a quarter turn; where a street passes below a
// highway, both go straight on.
#pragma once

#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

enum class RoadLevel : std::uint8_t { kStreet, kDeck, kClosed };

// Where the road of a tile meets its edge in a direction (see kDirectionSteps).
inline RoadLevel LevelAtEdge(Tile tile, int direction) {
    int const code = CodeAt(tile);
    if (IsHighwayRamp(code)) {
        // The sides of the street and of the highway: 0 north, 1 east, 2 south, 3 west.
        struct {
            int street, deck;
        } constexpr kRamps[2][4] = {{{1, 0}, {3, 0}, {3, 2}, {1, 2}}, {{2, 3}, {0, 3}, {0, 1}, {2, 1}}};
        auto const& ramp = kRamps[(City().BitsMap[tile.x][tile.y] & kTileTurned) != 0][code - 93];
        if (direction == ramp.street) return RoadLevel::kStreet;
        return direction == ramp.deck ? RoadLevel::kDeck : RoadLevel::kClosed;
    }
    bool const alongX = direction % 2 == 1;
    if (IsHighwayAboveStreet(code)) return (code == 75) == alongX ? RoadLevel::kStreet : RoadLevel::kDeck;
    return IsHighway(code) ? RoadLevel::kDeck : RoadLevel::kStreet;
}

// The level on which a road that has come to a tile on one level goes on over an edge; closed when it
// doesn't.
inline RoadLevel LevelBeyond(Tile tile, RoadLevel level, int direction) {
    Tile const next = tile + kDirectionSteps[direction];
    // By far the most tiles have but one level.
    if (CodeAt(tile) < 73 && CodeAt(next) < 73) return RoadLevel::kStreet;
    RoadLevel const here = LevelAtEdge(tile, direction);
    bool const leads =
        (here == level || IsHighwayRamp(CodeAt(tile))) && here == LevelAtEdge(next, (direction + 2) % 4);
    return leads ? here : RoadLevel::kClosed;
}

// Of a tile on which a way begins.
inline RoadLevel LevelOfStart(Tile tile, StartLevel level) {
    if (level == StartLevel::kHighway) return RoadLevel::kDeck;
    bool const isDeck = LevelAtEdge(tile, 0) == RoadLevel::kDeck && LevelAtEdge(tile, 1) == RoadLevel::kDeck;
    return isDeck ? RoadLevel::kDeck : RoadLevel::kStreet;
}

}  // namespace tarmavox
