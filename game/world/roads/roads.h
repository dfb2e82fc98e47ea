// The city's roads: finding the way along them, and places on them.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "game/base/random.h"
#include "game/world/roads/route_memory.h"
#include "game/world/tiles.h"

namespace tarmavox {

struct RouteStep {
    Tile tile;
    int step = 0;       // counted from 1 at the start; 0 beyond the map. In lists of checkpoints their number
    int direction = 0;  // toward the next step. Only in a course's route, like the next field
    std::uint32_t lookAhead = 0;  // this direction and the next three, two bits each, this one lowest

    bool operator==(RouteStep const&) const = default;
};
// From the start to the goal, both included. Empty when there is no way.
using RoadPath = std::vector<RouteStep, RouteAllocator<RouteStep>>;

// Where a way begins on a tile that has a tunnel under it, or where a street passes below a highway.
enum class StartLevel : std::uint8_t { kGround, kTunnel, kHighway };
enum class RoadLevel : std::uint8_t;  // see road_levels.h
RoadLevel LevelOfStart(Tile tile, StartLevel level);

// Whether a road leads from a tile to the one beside it. Sloped roads and tunnel mouths have no sides.
bool CanStepBetweenTiles(Tile from, Tile to);

// The shortest way along roads and through tunnels.
RoadPath SearchRoadPath(Tile from, Tile to, StartLevel level = StartLevel::kGround);
// The shortest way that may also cross open land, but no water. Both ends may lie off the map.
RoadPath SearchOpenPath(Tile from, Tile to, StartLevel level = StartLevel::kGround);
// Along roads if that is possible, else across open land.
RoadPath FindRoadRoute(Tile from, Tile to, StartLevel level = StartLevel::kGround);

int CountRoadTiles();

// The nearest tile in growing squares around a tile; of equally near ones the first in rows before columns.
std::optional<Tile> FindNearestRoadTile(Tile centre);
// The same for streets, which one can drive onto from open land, if they suit.
std::optional<Tile> FindNearestStreet(Tile centre, std::function<bool(Tile)> const& suits = {});
// The same for tiles without a building.
std::optional<Tile> FindNearestOpenTile(Tile centre);
// The next tile with a code, line by line, after the given one.
std::optional<Tile> FindNextTileOfType(int code, Tile after);

// The tile itself when it is a road, else a road beside it; directions are tried from the first one on.
std::optional<Tile> SnapToRoadTile(Tile tile, int firstDirection);
inline std::optional<Tile> SnapToRoad(Tile tile) {
    return SnapToRoadTile(tile, 0);
}

// The middle of a tile, or of the right lane where the road turns. Nothing off the map.
std::optional<GroundPoint> GetCornerTileOffset(Tile tile);

// A random drive of up to that many steps that never enters a tile twice. Empty when it can't begin.
RoadPath PlanDriverRoute(Tile from, int stepCount, ClassicRandom& random = GameRandom(),
                         StartLevel startLevel = StartLevel::kGround);

}  // namespace tarmavox
