/*
 * Searches the road graph with one heap-driven loop, in which the key function alone makes the
 * difference between a cheapest way and a greedy one. Search notes for each visited node where it
 * was reached from, and BuildRoute follows these notes back from the goal.
 */
#include "game/citylife/roads/route_search.h"

#include <algorithm>
#include <functional>

namespace tarmavox {
namespace {

// How a node was reached.
struct Mark {
    bool visited = false;
    RoadNode const* from = nullptr;
    Direction exit = 0;  // of that node
};
struct Candidate {
    int key;
    RoadNode const* node;
    Mark mark;
};

// Both keep their room from search to search.
std::vector<Mark> marks;      // in the order of the nodes
std::vector<Candidate> heap;  // the smallest key first

Mark& MarkOf(RoadNode const& node) {
    // The index comes from the address, so the node has to be an element of RoadNodes() itself,
    // not a copy.
    return marks[&node - RoadNodes().data()];
}

template <class KeyOf>
bool Search(RoadNode const& from, RoadNode const& to, KeyOf keyOf) {
    marks.assign(RoadNodes().size(), {});
    heap.assign(1, {0, &from, {.visited = true}});
    while (!heap.empty()) {
        std::ranges::pop_heap(heap, std::greater(), &Candidate::key);
        Candidate const best = heap.back();
        heap.pop_back();
        // A node is pushed once for each link that reaches it before its visit. The smallest key
        // wins, and the later entries are dropped here.
        if (MarkOf(*best.node).visited) continue;
        MarkOf(*best.node) = best.mark;
        // Tested when the goal is taken out, not when it is pushed: a cheaper way to it may still
        // be waiting in the heap.
        if (best.node == &to) return true;
        for (Direction exit = 0; exit < 4; ++exit) {
            RoadLink const& link = best.node->links[exit];
            if (!link.target || MarkOf(*link.target).visited) continue;
            heap.push_back({keyOf(best.key, link), link.target, {true, best.node, exit}});
            std::ranges::push_heap(heap, std::greater(), &Candidate::key);
        }
    }
    return false;
}

}  // namespace

bool FindShortestRoute(RoadNode const& from, RoadNode const& to) {
    return Search(from, to, [](int cost, RoadLink const& link) { return cost + link.cost; });
}

bool FindRouteTowards(RoadNode const& from, RoadNode const& to) {
    return Search(from, to,
                  [&](int, RoadLink const& link) { return TileDistance(link.target->tile, to.tile); });
}

Route BuildRoute(RoadNode const& to) {
    int length = 0;
    // The start's mark has no from, which ends the walk. With start and goal the same the route is
    // empty.
    for (Mark mark = MarkOf(to); mark.from; mark = MarkOf(*mark.from)) ++length;
    Route route;
    route.length = std::min(length, Route::kLongest);
    for (Mark mark = MarkOf(to); mark.from; mark = MarkOf(*mark.from)) {
        // The walk begins at the goal, so the array is filled from the back. Of 300 directions,
        // indices 299 to 255 are passed over and the first 255 are kept.
        if (--length < Route::kLongest) route.directions[length] = static_cast<std::uint8_t>(mark.exit);
    }
    return route;
}

}  // namespace tarmavox
