// Ways across the road graph.
#pragma once

#include <array>
#include <cstdint>

#include "game/citylife/roads/road_graph.h"

namespace tarmavox {

// The direction to take at each junction on the way.
struct Route {
    static constexpr int kLongest = 255;

    std::array<std::uint8_t, kLongest + 1> directions{};
    int length = 0;

    // What doesn't fit is left out.
    void Add(Direction direction) {
        if (length < kLongest) directions[length++] = static_cast<std::uint8_t>(direction);
    }
};

// Both leave their marks for BuildRoute, until the next search. False when there is no way.
bool FindShortestRoute(RoadNode const& from, RoadNode const& to);
// Always tries first what lies nearest to the goal: quick, and seldom the shortest.
bool FindRouteTowards(RoadNode const& from, RoadNode const& to);

// Of the last search, which must have succeeded: the ways out of all its nodes but the goal.
Route BuildRoute(RoadNode const& to);

}  // namespace tarmavox
