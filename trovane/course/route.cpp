#include "trovane/course/route.h"

#include <algorithm>

namespace trovane {
namespace {

// Their order decides between ways of one length.
constexpr Tile kSteps[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

// In tiles, with 1 at the start; 0 where the search hasn't been.
using Distances = tarmavox::SquareMap<std::uint16_t, kCitySide>;

std::vector<Tile> WalkBack(Distances const& distances, Tile end) {
    std::vector<Tile> path(distances[end.x][end.y]);
    path.back() = end;
    for (std::size_t distance = path.size() - 1; distance > 0; --distance) {
        Tile const here = path[distance];
        path[distance - 1] = here + *std::ranges::find_if(kSteps, [&](Tile step) {
                                 Tile const before = here + step;
                                 return IsOnMap(before) && distances[before.x][before.y] == distance;
                             });
    }
    return path;
}

}  // namespace

// From a road only roads are entered, from a tunnel only tunnel tiles, and from a mouth both.
std::vector<Tile> FindRoute(CityGrids const& city, Tile start, path_terminator const& terminator) {
    struct Reached {
        Tile tile;
        bool byTunnel;
    };
    Distances distances{};
    std::vector<Reached> queue{{start, false}};
    distances[start.x][start.y] = 1;
    for (std::size_t first = 0; first < queue.size(); ++first) {
        auto const [here, byTunnel] = queue[first];
        if (terminator.Accepts(here)) return WalkBack(distances, here);
        bool const atMouth = TunnelDepth(city, here) == kTunnelMouth;
        for (Tile const step : kSteps) {
            Tile const next = here + step;
            if (!IsOnMap(next) || distances[next.x][next.y] != 0) continue;
            bool const tunnelStep = (atMouth || byTunnel) && TunnelDepth(city, next) != kNoTunnel;
            bool const roadStep = (atMouth || !byTunnel) && IsPassable(city.BuildMap[next.x][next.y]);
            if (!tunnelStep && !roadStep) continue;
            distances[next.x][next.y] = distances[here.x][here.y] + 1;
            queue.push_back({next, tunnelStep});
        }
    }
    return {};
}

std::vector<Tile> FindCheckpointRoute(CityGrids const& city, Tile from, Tile to) {
    return FindRoute(city, from, checkpoint_terminator(to));
}

RouteMarks MarkRoute(CityGrids const& city, std::span<const Tile> checkpoints, int laps) {
    RouteMarks marks{};
    std::size_t const count = checkpoints.size();
    if (count < 2) return marks;
    std::size_t const legs = laps == 1 ? count - 1 : count;
    for (std::size_t leg = 0; leg < legs; ++leg)
        for (Tile const tile : FindCheckpointRoute(city, checkpoints[leg], checkpoints[(leg + 1) % count]))
            marks[tile.x][tile.y] = true;
    return marks;
}

}  // namespace trovane
