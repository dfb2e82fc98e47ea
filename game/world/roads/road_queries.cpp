/*
 * Finds roads, streets and open ground near a tile and plans random drives. The searches around a
 * tile share FindNearest and differ in the test they hand it. PlanDriverRoute walks from tile to
 * tile and carries two states along, where it is relative to a tunnel and on which level its road
 * runs; together with the tiles already visited they decide where it may go next.
 */
#include <array>
#include <vector>

#include "game/formats/road_levels.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

bool IsRoadAt(Tile tile) {
    return IsRoadTile(CodeAt(tile));
}

// Rings are squares, so a tile 3 along and 3 across is as near as one 3 straight ahead. Corners
// come up in both passes and the centre four times, so the test must bear being asked again about
// the same tile.
template <typename Test>
std::optional<Tile> FindNearest(Tile centre, Test test) {
    for (int ring = 0; ring < kCitySide; ++ring) {
        for (bool const rows : {true, false}) {
            for (int along = -ring; along <= ring; ++along) {
                for (int const across : {-ring, ring}) {
                    Tile const tile = centre + (rows ? Tile{along, across} : Tile{across, along});
                    if (IsOnMap(tile) && test(tile)) return tile;
                }
            }
        }
    }
    return std::nullopt;
}

}  // namespace

RoadLevel LevelOfStart(Tile tile, StartLevel level) {
    return level == StartLevel::kHighway ? RoadLevel::kDeck : LevelOfStart(City(), tile);
}

int CountRoadTiles() {
    int count = 0;
    for (auto const& row : City().BuildMap) {
        for (int const code : row) count += IsRoadTile(code);
    }
    return count;
}

std::optional<Tile> FindNearestRoadTile(Tile centre) {
    return FindNearest(centre, IsRoadAt);
}
std::optional<Tile> FindNearestStreet(Tile centre, std::function<bool(Tile)> const& suits) {
    return FindNearest(centre, [&](Tile tile) {
        int const code = CodeAt(tile);
        return (IsPlainStreet(code) || IsHighwayAboveStreet(code)) && (!suits || suits(tile));
    });
}
std::optional<Tile> FindNearestOpenTile(Tile centre) {
    return FindNearest(centre, [](Tile tile) { return !IsBuilding(CodeAt(tile)); });
}

std::optional<Tile> FindNextTileOfType(int code, Tile after) {
    // The search goes on just behind the given tile, row by row. Handing back each result visits
    // all such tiles, and {-1, 0} begins with the first tile of the map.
    int x = after.x + 1;
    for (int y = after.y; y < kCitySide; ++y, x = 0) {
        for (; x < kCitySide; ++x) {
            if (IsOnMap({x, y}) && CodeAt({x, y}) == code) return Tile{x, y};
        }
    }
    return std::nullopt;
}

std::optional<Tile> SnapToRoadTile(Tile tile, int firstDirection) {
    if (IsRoadAt(tile)) return tile;
    for (int turn = 0; turn < 4; ++turn) {
        Tile const neighbour = tile + kDirectionSteps[(firstDirection + turn) & 3];
        if (IsRoadAt(neighbour)) return neighbour;
    }
    return std::nullopt;
}

std::optional<GroundPoint> GetCornerTileOffset(Tile tile) {
    if (!IsOnMap(tile)) return std::nullopt;
    GroundPoint point = TileCentre(tile);
    int const code = CodeAt(tile);
    if (IsCurve(code)) {
        // The point moves toward the corner between the curve's two exits: code 35 by +16 in x and
        // z, code 37 by -16 in both.
        point.x += code <= 36 ? 16_fx : -16_fx;
        point.z += code == 35 || code == 38 ? 16_fx : -16_fx;
    }
    return point;
}

RoadPath PlanDriverRoute(Tile from, int stepCount, ClassicRandom& random, StartLevel startLevel) {
    enum { kOnGround, kAtOpening, kInTunnel } level = kOnGround;
    if (startLevel == StartLevel::kTunnel && IsOnMap(from)) {
        int const depth = DeckField(City().AltMap[from.x][from.y]);
        if (depth != 0) level = depth == 1 ? kAtOpening : kInTunnel;
    }
    if (level == kOnGround && !IsRoadAt(from)) return {};
    RoadLevel road = LevelOfStart(from, startLevel);
    // A tile counts as visited on all its levels: one passed in a tunnel isn't entered again on
    // the ground above.
    SquareMap<bool, kCitySide> visited{};
    auto const canEnter = [&](Tile tile, int direction) {
        Tile const next = tile + kDirectionSteps[direction];
        if (!IsOnMap(next) || visited[next.x][next.y] || !CanStepBetweenTiles(tile, next)) return false;
        if (LevelBeyond(City(), tile, road, direction) == RoadLevel::kClosed) return false;
        bool const hasTunnel = DeckField(City().AltMap[next.x][next.y]) != 0;
        // On the ground only roads are open, inside a tunnel only tiles with a deck field, and at
        // an opening both.
        return (level != kInTunnel && IsRoadAt(next)) || (level != kOnGround && hasTunnel);
    };

    RoadPath path{{from}};
    visited[from.x][from.y] = true;
    // The start is counted in the path, so 5 steps give up to 6 tiles.
    while (static_cast<int>(path.size()) <= stepCount) {
        Tile const tile = path.back().tile;
        // Scales a draw of 15 bits to 0 to 3: 20000 gives 80000 >> 15 = 2. The other directions
        // are tried in turn from there without drawing again.
        int const firstDirection = random.Next() * 4 >> 15;
        int turn = 0;
        while (turn < 4 && !canEnter(tile, (firstDirection + turn) & 3)) ++turn;
        // In a dead end the path stays shorter than asked.
        if (turn == 4) break;
        int const direction = (firstDirection + turn) & 3;
        Tile const next = tile + kDirectionSteps[direction];
        int const depth = DeckField(City().AltMap[next.x][next.y]);
        // A depth above 1 means the tunnel only when coming from an opening or from inside; from
        // the ground it is the hill above.
        level = depth == 1 ? kAtOpening : depth > 1 && level != kOnGround ? kInTunnel : kOnGround;
        // This must use the old tile and road level, as canEnter did when it found the edge open.
        road = LevelBeyond(City(), tile, road, direction);
        path.push_back({next});
        visited[next.x][next.y] = true;
    }
    return path;
}

}  // namespace tarmavox
