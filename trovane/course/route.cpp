#include "trovane/course/route.h"

#include <array>
#include <optional>

#include "game/formats/road_levels.h"

namespace trovane {
namespace {

using tarmavox::RoadLevel;

// The directions of a last step to a tile. Their order decides between ways of one length.
constexpr int kArrivals[] = {1, 3, 2, 0};

struct Place {
    Tile tile;
    bool isInTunnel;
    RoadLevel road;  // where a street passes below a highway, the tile is two places

    bool operator==(Place const&) const = default;
};

// From a road only roads are entered, from a tunnel only tunnel tiles, and from a mouth both.
std::optional<Place> Drive(CityGrids const& city, Place const& from, int direction) {
    Tile const next = from.tile + tarmavox::kDirectionSteps[direction];
    if (!IsOnMap(next) || !CanStep(city, from.tile, direction)) return std::nullopt;
    RoadLevel const road = LevelBeyond(city, from.tile, from.road, direction);
    if (road == RoadLevel::kClosed) return std::nullopt;
    bool const atMouth = TunnelDepth(city, from.tile) == kTunnelMouth;
    if ((atMouth || from.isInTunnel) && TunnelDepth(city, next) != kNoTunnel) return Place{next, true, road};
    if ((atMouth || !from.isInTunnel) && IsPassable(city.BuildMap[next.x][next.y]))
        return Place{next, false, road};
    return std::nullopt;
}

struct Reached {
    Place place;
    int distance;        // in tiles, with 1 at the start
    int arrival;         // a place in kArrivals
    std::size_t before;  // a place in the queue
};

std::vector<Tile> WalkBack(std::vector<Reached> const& queue, std::size_t end) {
    std::vector<Tile> path(queue[end].distance);
    for (auto tile = path.rbegin(); tile != path.rend(); ++tile, end = queue[end].before)
        *tile = queue[end].place.tile;
    return path;
}

}  // namespace

std::vector<Tile> FindRoute(CityGrids const& city, Tile start, path_terminator const& terminator) {
    // Places in the queue, counted from 1; 0 where the search hasn't been.
    std::array<tarmavox::SquareMap<std::uint16_t, kCitySide>, 2> found{};
    std::vector<Reached> queue;
    auto const placeInQueue = [&](Place const& place) -> std::uint16_t& {
        return found[place.road == RoadLevel::kDeck][place.tile.x][place.tile.y];
    };
    auto const reach = [&](Reached const& reached) {
        queue.push_back(reached);
        placeInQueue(reached.place) = static_cast<std::uint16_t>(queue.size());
    };
    reach({{start, false, LevelOfStart(city, start)}, 1, 0, 0});
    for (std::size_t here = 0; here < queue.size(); ++here) {
        if (terminator.Accepts(queue[here].place.tile)) return WalkBack(queue, here);
        for (int arrival = 0; arrival < 4; ++arrival) {
            auto const next = Drive(city, queue[here].place, kArrivals[arrival]);
            if (!next) continue;
            Reached const reached{*next, queue[here].distance + 1, arrival, here};
            std::uint16_t const known = placeInQueue(*next);
            if (known == 0) {
                reach(reached);
            } else if (Reached& other = queue[known - 1]; other.place == *next &&
                                                          other.distance == reached.distance &&
                                                          arrival < other.arrival) {
                other = reached;
            }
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
