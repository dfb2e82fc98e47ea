// Breadth-first searches over the city's tiles.
#include <algorithm>
#include <array>

#include "game/formats/road_levels.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

// Places in kDirectionSteps. Their order decides between ways of equal length.
constexpr int kDirections[4] = {3, 1, 0, 2};

constexpr auto kRoadCodes = [] {
    std::array<bool, 256> codes{};
    for (int code = 0; code < 256; ++code) codes[code] = IsRoadTile(code);
    return codes;
}();

enum class Ground { kRoads, kOpenLand };

// The city as a driver sees it.
struct RoadMap {
    CityGrids const& city = City();

    // Zero means no tunnel below the tile, and Spread takes 1 for a place where tunnel and ground
    // meet.
    int TunnelDepth(Tile tile) const { return DeckField(city.AltMap[tile.x][tile.y]); }
    bool CanDriveOn(Tile tile, Ground ground) const {
        int const code = city.BuildMap[tile.x][tile.y];
        if (ground == Ground::kRoads) return kRoadCodes[code];
        // Open land takes roads and the codes below the first road, but refuses water under
        // either. With kRoads the terrain isn't asked.
        return (kRoadCodes[code] || code < kFirstRoadCode) &&
               !IsWaterTerrain(city.TerrainMap[tile.x][tile.y]);
    }
    bool IsOnNetwork(Tile tile) const {
        return IsOnMap(tile) && (CanDriveOn(tile, Ground::kRoads) || TunnelDepth(tile) != 0);
    }
};

// Good for one run: Run fills the distances and the queue and nothing clears them, so callers make
// a new Search for each way.
class Search {
public:
    explicit Search(Ground ground) : ground_(ground) { queue_.reserve(kMostPlaces); }

    // Places are taken in the order they entered, so the first one found on the goal tile ends a
    // shortest way, whatever its level. If start and goal are the same tile, the path is that one
    // step.
    RoadPath Run(Tile from, Tile to, StartLevel level) {
        if (!IsOnMap(from) || !IsOnMap(to)) return {};
        Enter({from, level, ground_ == Ground::kRoads ? LevelOfStart(from, level) : RoadLevel::kStreet}, 1);
        for (std::size_t next = 0; next < queue_.size(); ++next) {
            if (queue_[next].At() == to) return ReadBack(queue_[next]);
            Spread(queue_[next]);
        }
        return {};
    }

private:
    struct Place {
        // Tiles off the map must be turned away before a Place is made: an x of -1 would turn into
        // 255 here.
        std::uint8_t x, y;
        StartLevel level;
        RoadLevel road;

        Place(Tile tile, StartLevel level, RoadLevel road) : x(tile.x), y(tile.y), level(level), road(road) {}
        Tile At() const { return {x, y}; }
    };
    static constexpr int kMostPlaces = 2 * kCitySide * kCitySide;  // each tile's deck and street once

    // A highway's tile may be reached on the deck and, where a street passes, below.
    std::uint16_t& Distance(Tile tile, RoadLevel road) {
        return distances_[road == RoadLevel::kDeck][tile.x][tile.y];
    }
    // The distance is set on entering, not when the place's turn comes. Otherwise two neighbours
    // could queue the same place twice.
    void Enter(Place place, int distance) {
        Distance(place.At(), place.road) = static_cast<std::uint16_t>(distance);
        queue_.push_back(place);
    }
    // Over open land one also passes below highways, and beside them.
    RoadLevel LevelAfter(Tile tile, RoadLevel road, int direction) const {
        return ground_ == Ground::kRoads ? LevelBeyond(map_.city, tile, road, direction) : RoadLevel::kStreet;
    }

    // One can change between the tunnel and the ground only where both are on one level.
    void Spread(Place place) {
        Tile const from = place.At();
        bool const atOpening = map_.TunnelDepth(from) == 1;
        int const distance = Distance(from, place.road) + 1;
        for (int const direction : kDirections) {
            Tile const tile = from + kDirectionSteps[direction];
            if (!IsOnMap(tile) || !CanStep(map_.city, from, direction)) continue;
            RoadLevel const road = LevelAfter(from, place.road, direction);
            if (road == RoadLevel::kClosed || Distance(tile, road) != 0) continue;
            // From an opening the tunnel is tried first, so a neighbour with a tunnel under it is
            // entered below even if it has a road on top. Deeper in, a way in the tunnel can't
            // come up.
            if ((atOpening || place.level == StartLevel::kTunnel) && map_.TunnelDepth(tile) != 0) {
                Enter({tile, StartLevel::kTunnel, road}, distance);
            } else if ((atOpening || place.level != StartLevel::kTunnel) && map_.CanDriveOn(tile, ground_)) {
                Enter({tile, StartLevel::kGround, road}, distance);
            }
        }
    }

    // Fills the path from its end. A goal at distance 4 gives four steps: the goal goes to path[3]
    // with step 4, and the start ends up in path[0] with step 1.
    RoadPath ReadBack(Place place) {
        RoadPath path(Distance(place.At(), place.road));
        for (int distance = static_cast<int>(path.size());; --distance) {
            path[distance - 1] = {place.At(), distance};
            if (distance == 1) return path;
            place = FindBefore(place, distance - 1);
        }
    }

    // There always is one: the place from which this one was entered.
    Place FindBefore(Place place, int distance) {
        Tile const tile = place.At();
        for (int const direction : kDirections) {
            Tile const before = tile + kDirectionSteps[direction];
            if (!IsOnMap(before) || !CanStep(map_.city, tile, direction)) continue;
            for (RoadLevel const road : {RoadLevel::kStreet, RoadLevel::kDeck}) {
                // The level is checked the way the step was driven, from the earlier tile to this
                // one, so the direction is turned round: 3 becomes (3 + 2) % 4 = 1. The tunnel or
                // ground level is merely copied, as reading back doesn't use it.
                if (Distance(before, road) == distance &&
                    LevelAfter(before, road, (direction + 2) % 4) == place.road)
                    return {before, place.level, road};
            }
        }
        return place;
    }

    RoadMap map_;
    Ground ground_;
    // From the start, which has 1; 0 where it never came. The second is that of the decks.
    std::array<SquareMap<std::uint16_t, kCitySide>, 2> distances_{};
    std::vector<Place, RouteAllocator<Place>> queue_;
};

Tile MoveOntoMap(Tile tile) {
    return {std::clamp(tile.x, 0, kCitySide - 1), std::clamp(tile.y, 0, kCitySide - 1)};
}

// Goes on from the end of a path to a tile off the map.
void WalkOn(RoadPath& path, Tile target) {
    // The path must not be empty. One coordinate changes at a time, so neighbouring steps share a
    // side: from (0, 5) to (-2, 7) it adds (0, 6), (-1, 6), (-1, 7) and (-2, 7), with step 0.
    Tile tile = path.back().tile;
    auto const approach = [&](int& at, int end, int change) {
        if (change > 0 ? at >= end : at <= end) return;
        at += change;
        path.push_back({tile});
    };
    while (tile != target) {
        approach(tile.x, target.x, 1);
        approach(tile.y, target.y, 1);
        approach(tile.x, target.x, -1);
        approach(tile.y, target.y, -1);
    }
}

}  // namespace

bool CanStepBetweenTiles(Tile from, Tile to) {
    auto const isOpen = [direction = from.x == to.x ? 0 : 1](Tile tile) {
        return !HasClosedSide(CodeAt(tile), direction);
    };
    return isOpen(from) && isOpen(to);
}

RoadPath SearchRoadPath(Tile from, Tile to, StartLevel level) {
    return Search(Ground::kRoads).Run(from, to, level);
}

RoadPath SearchOpenPath(Tile from, Tile to, StartLevel level) {
    RoadPath path = Search(Ground::kOpenLand).Run(MoveOntoMap(from), MoveOntoMap(to), level);
    if (path.empty()) return path;
    WalkOn(path, to);
    // WalkOn adds at the end, so the path is turned round to lengthen its start. From (-2, 5) the
    // search begins at (0, 5) with step 1, and (-2, 5) and (-1, 5) come before it with step 0.
    if (path.front().tile != from) {
        std::ranges::reverse(path);
        WalkOn(path, from);
        std::ranges::reverse(path);
    }
    return path;
}

RoadPath FindRoadRoute(Tile from, Tile to, StartLevel level) {
    RoadPath path;
    // If either end has neither road nor tunnel, the road search is skipped.
    if (RoadMap().IsOnNetwork(from) && RoadMap().IsOnNetwork(to)) path = SearchRoadPath(from, to, level);
    return path.empty() ? SearchOpenPath(from, to, level) : path;
}

}  // namespace tarmavox
