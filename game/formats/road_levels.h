// Whether one can drive from a tile to the one beside it. Highways run above the streets. Ramps join the two
// in a quarter turn; where a street passes below a highway, both go straight on.
#pragma once

#include "game/formats/city_maps.h"
#include "game/formats/tile_codes.h"

namespace tarmavox {

// Sloped roads and tunnel mouths lead along one axis only.
constexpr bool HasClosedSide(int code, int direction) {
    bool const alongX = direction % 2 == 1;
    return (IsSlopedRoad(code) || IsTunnelMouth(code)) && (code % 2 == 1) != alongX;
}
// Of two neighbours on the map.
inline bool CanStep(CityGrids const& city, Tile from, int direction) {
    Tile const next = from + kDirectionSteps[direction];
    return !HasClosedSide(city.BuildMap[from.x][from.y], direction) &&
           !HasClosedSide(city.BuildMap[next.x][next.y], direction);
}

enum class RoadLevel : std::uint8_t { kStreet, kDeck, kClosed };

// Where the road of a tile meets its edge in a direction (see kDirectionSteps).
inline RoadLevel LevelAtEdge(CityGrids const& city, Tile tile, int direction) {
    int const code = city.BuildMap[tile.x][tile.y];
    if (IsHighwayRamp(code)) {
        // The sides of the street and of the highway: 0 north, 1 east, 2 south, 3 west.
        struct {
            int street, deck;
        } constexpr kRamps[2][4] = {{{1, 0}, {3, 0}, {3, 2}, {1, 2}}, {{2, 3}, {0, 3}, {0, 1}, {2, 1}}};
        auto const& ramp = kRamps[(city.BitsMap[tile.x][tile.y] & kTileTurned) != 0][code - 93];
        if (direction == ramp.street) return RoadLevel::kStreet;
        return direction == ramp.deck ? RoadLevel::kDeck : RoadLevel::kClosed;
    }
    bool const alongX = direction % 2 == 1;
    if (IsHighwayAboveStreet(code)) return (code == 75) == alongX ? RoadLevel::kStreet : RoadLevel::kDeck;
    return IsHighway(code) ? RoadLevel::kDeck : RoadLevel::kStreet;
}

// The level on which a road that has come to a tile on one level goes on over an edge; closed when it
// doesn't.
inline RoadLevel LevelBeyond(CityGrids const& city, Tile tile, RoadLevel level, int direction) {
    Tile const next = tile + kDirectionSteps[direction];
    // By far the most tiles have but one level.
    if (city.BuildMap[tile.x][tile.y] < 73 && city.BuildMap[next.x][next.y] < 73) return RoadLevel::kStreet;
    RoadLevel const here = LevelAtEdge(city, tile, direction);
    bool const leads = (here == level || IsHighwayRamp(city.BuildMap[tile.x][tile.y])) &&
                       here == LevelAtEdge(city, next, (direction + 2) % 4);
    return leads ? here : RoadLevel::kClosed;
}

// Of a tile on which a way begins: the street's where both pass.
inline RoadLevel LevelOfStart(CityGrids const& city, Tile tile) {
    bool const isDeck =
        LevelAtEdge(city, tile, 0) == RoadLevel::kDeck && LevelAtEdge(city, tile, 1) == RoadLevel::kDeck;
    return isDeck ? RoadLevel::kDeck : RoadLevel::kStreet;
}

}  // namespace tarmavox
