// What the ground looks like: water and woods from the city's tiles, bands of height, and soft borders
// between them.
#include <algorithm>
#include <optional>

#include "game/formats/tile_codes.h"
#include "game/world/land/terrain_build.h"

namespace tarmavox {
namespace {

using namespace GroundClass;

// The diagonals count here, unlike in kDirectionSteps, which the bands and borders below use.
constexpr Tile kAround[8] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};

template <std::size_t kCount, typename Test>
bool AnyNeighbour(Terrain const& land, int i, int j, Tile const (&steps)[kCount], Test test) {
    return std::ranges::any_of(steps, [&](Tile step) { return test(land.Ground(i + step.x, j + step.y)); });
}
auto Is(int wanted) {
    return [wanted](int ground) { return ground == wanted; };
}

// Covers the square from first up to, but without, end on both axes. Changes are made in place, so
// a later tile sees what an earlier one has become, and random numbers are drawn in this order.
template <typename Change>
void ForEachTile(int first, int end, Change change) {
    for (int i = first; i < end; ++i) {
        for (int j = first; j < end; ++j) change(i, j);
    }
}

// Everything starts as field, also beyond the city, and the first matching case wins. A random
// number is drawn for rubble alone, so how many are used up depends on the city.
void ClassifyByTileCode(Terrain& land, ClassicRandom& random) {
    for (auto& row : land.ground) row.fill(kField);
    ForEachTile(0, kCitySide, [&](int i, int j) {
        int const code = City().BuildMap[i][j];
        std::uint8_t& ground = land.Ground(i, j);
        if (IsRubble(code)) {
            ground = static_cast<std::uint8_t>(kWood + random.Next() % 2);
        } else if (IsGreen(code) || code == 213 || code == 218) {
            ground = kMeadow;
        } else if (code == 248) {
            ground = kShore;
        } else if (IsWaterTerrain(City().TerrainMap[i][j])) {
            // Roads stand in the water on ground of their own, but bridges of streets and rails don't.
            ground = CarriesRoad(code) || IsHighway(code) ? kShore : kWater;
            // Lowers one corner in every two by two tiles of open water, which makes the waves.
            // Tiles with a road have become shore by now and keep their height.
            if (ground == kWater && i % 2 == 0 && j % 2 == 0) land.Height(i, j) -= 8;
        }
    });
}

// Shore goes around the water first, then meadow around the shore, so the second pass needs the
// first to be complete. Both run from 1 to 126, which keeps all eight neighbours between 0 and
// 127.
void DrawShores(Terrain& land) {
    ForEachTile(1, 127, [&](int i, int j) {
        std::uint8_t& ground = land.Ground(i, j);
        if ((ground == kField || ground == kMeadow) && AnyNeighbour(land, i, j, kAround, Is(kWater)))
            ground = kShore;
    });
    ForEachTile(1, 127, [&](int i, int j) {
        std::uint8_t& ground = land.Ground(i, j);
        if (ground == kField && AnyNeighbour(land, i, j, kAround, Is(kShore))) ground = kMeadow;
    });
    // Waves would open gaps between the water and the land beside it.
    ForEachTile(0, kCitySide, [&](int i, int j) {
        std::uint8_t& ground = land.Ground(i, j);
        if (ground == kWater && AnyNeighbour(land, i, j, kAround, [](int g) { return g >= kWood; }))
            ground = kStillWater;
    });
}

// Slopes of streets and rails and the mouths of tunnels, in rows of four.
std::optional<int> DirectionUphill(int code) {
    // In the row from 31 on, 31 gives 3, 32 gives 0, 33 gives 1 and 34 gives 2.
    for (int const first : {31, 46, 63})
        if (IsBetween(code, first, first + 3)) return (code - first + 3) & 3;
    return std::nullopt;
}

// Sets the two corners at the ends of one side; direction 3 takes {0, 1} and {0, 0}. Neighbouring
// tiles share these corners, so their ground moves too, and the last call for a corner decides.
void LevelSide(Terrain& land, Tile tile, int direction, int height) {
    constexpr Tile kCorners[4] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};  // the first of each direction's side
    for (Tile const corner : {kCorners[direction], kCorners[(direction + 1) & 3]})
        land.Height(tile.x + corner.x, tile.y + corner.y) = static_cast<std::uint16_t>(height);
}

// Where a line ends on a hillside one drives on over the grass.
void MeetEndsOfSlopes(Terrain& land) {
    ForEachTile(0, kCitySide, [&](int i, int j) {
        auto const uphill = DirectionUphill(City().BuildMap[i][j]);
        if (!uphill) return;
        for (int const direction : {*uphill, (*uphill + 2) & 3}) {
            Tile const beyond = Tile{i, j} + kDirectionSteps[direction];
            int const code = CodeAt(beyond);
            // IsOnMap has to stand first, as it guards the index into TerrainMap.
            if (!IsOnMap(beyond) || IsWaterTerrain(City().TerrainMap[beyond.x][beyond.y]) ||
                CarriesRoad(code) || CarriesRail(code) || IsBridge(code))
                continue;
            // The uphill end lies one level above the tile's ground, the opposite end level with
            // it.
            int const level = direction == *uphill;
            LevelSide(land, {i, j}, direction, GroundHeight({i, j}) + level * kLevelHeight);
        }
    });
}

// Runs after the ends of slopes, so that where both set a shared corner the height for the piece
// itself stays.
void LevelUnderPieces(Terrain& land) {
    ForEachTile(0, kCitySide, [&](int i, int j) {
        int const code = City().BuildMap[i][j];
        if (IsTunnelMouth(code)) {
            // The hill rises over the side where the tunnel begins.
            LevelSide(land, {i, j}, *DirectionUphill(code), (GetTileAltitude({i, j}) + 2) * kLevelHeight);
        } else if (code == 29 || code == 30 || IsBetween(code, 35, 45) || IsBetween(code, 50, 58) ||
                   IsBetween(code, 67, 72) || (IsBuilding(code) && !StandsOnOpenGround(code))) {
            // Sides 0 and 2 lie opposite each other and together have all four corners, so the
            // whole tile becomes flat.
            for (int const direction : {0, 2}) LevelSide(land, {i, j}, direction, GroundHeight({i, j}));
        }
    });
}

// Divides the range of heights into sixteenths and measures each tile by the mean of its corners.
// With the lowest land at 100 and the highest at 420, step is 20: shore reaches up to 140, meadow
// up to 200, hills begin at 300 and mountains at 360.
void DrawHeightBands(Terrain& land) {
    int const step = (land.highest - land.lowest) / 16;
    auto const height = [&](int i, int j) {
        return (land.Height(i, j) + land.Height(i + 1, j) + land.Height(i, j + 1) +
                land.Height(i + 1, j + 1)) /
               4;
    };
    auto const pass = [&](int from, int to, auto applies) {
        ForEachTile(0, kWorldSide, [&](int i, int j) {
            if (land.Ground(i, j) == from && applies(i, j)) land.Ground(i, j) = static_cast<std::uint8_t>(to);
        });
    };
    // Up to a height, and around the class before.
    auto const low = [&](int limit, int before) {
        return [&, limit, before](int i, int j) {
            return height(i, j) <= limit || AnyNeighbour(land, i, j, kDirectionSteps, Is(before));
        };
    };
    // From a height on, but only amid the same class and the one before.
    auto const high = [&](int limit, int before, int own) {
        // Accepting the tile's new class as well as the one before lets a band grow within its own
        // pass. It also keeps classes in sequence: a mountain arises where all four neighbours are
        // hill or mountain, never beside a field.
        return [&, limit, before, own](int i, int j) {
            return height(i, j) >= limit &&
                   !AnyNeighbour(land, i, j, kDirectionSteps, [&](int g) { return g != before && g != own; });
        };
    };
    // Beyond the city no tile codes tell of water, so low land becomes water here. It has to
    // precede the shores, which look for it.
    ForEachTile(0, kWorldSide, [&](int i, int j) {
        if (!IsOnMap({i, j}) && height(i, j) <= land.lowest + step / 2) land.Ground(i, j) = kStillWater;
    });
    pass(kField, kShore, low(land.lowest + 2 * step, kStillWater));
    pass(kField, kMeadow, low(land.lowest + 5 * step, kShore));
    // As meadow, this block is passed over by the hills, and the fields that touch it can't become
    // hills either.
    ForEachTile(128, 132, [&](int i, int j) { land.Ground(i, j) = kMeadow; });
    pass(kField, kHill, high(land.highest - 6 * step, kField, kHill));
    pass(kHill, kMountain, high(land.highest - 3 * step, kHill, kMountain));
    pass(kMountain, kSnow, high(land.highest + step, kMountain, kSnow));
}

// A plain class is a multiple of 16, and its low four bits take one flag for each side where the
// class before it lies. With such neighbours in directions 0 and 2 the tile grows by 1 + 4 = 5. A
// neighbour that already has its flags still falls within the same sixteen, so the order of tiles
// doesn't matter.
void SoftenBorders(Terrain& land) {
    ForEachTile(0, kWorldSide, [&](int i, int j) {
        std::uint8_t& ground = land.Ground(i, j);
        if (ground < kShore || ground > kSnow || ground % 16 != 0) return;
        // The shore has no single class before it: everything below kWood counts.
        int const before = ground == kShore ? 0 : ground - 16;
        int const beforeEnd = ground == kShore ? kWood : ground;
        for (int direction = 0; direction < 4; ++direction) {
            int const neighbour =
                land.Ground(i + kDirectionSteps[direction].x, j + kDirectionSteps[direction].y);
            if (neighbour >= before && neighbour < beforeEnd) ground |= 1 << direction;
        }
    });
}

// Tiles with border flags match nothing in the list and stay as they are. About half of the plain
// ones get one of three variants: hill has index 3, so it becomes kVariants + 9, 10 or 11.
void VaryPlainTiles(Terrain& land, ClassicRandom& random) {
    constexpr int kVaried[] = {kShore, kMeadow, kField, kHill, kSnow};
    ForEachTile(0, kWorldSide, [&](int i, int j) {
        std::uint8_t& ground = land.Ground(i, j);
        auto const varied = std::ranges::find(kVaried, ground);
        if (varied == std::end(kVaried) || random.Next() % 2 == 0) return;
        ground = static_cast<std::uint8_t>(kVariants + 3 * (varied - kVaried) + random.Next() % 3);
    });
}

}  // namespace

// The order matters. Heights must be final before the bands average them, borders need the
// finished classes, and variants come last because their numbers no longer tell the class that the
// earlier steps compare.
void ClassifyGround(Terrain& land, ClassicRandom& random) {
    ClassifyByTileCode(land, random);
    DrawShores(land);
    MeetEndsOfSlopes(land);
    LevelUnderPieces(land);
    DrawHeightBands(land);
    SoftenBorders(land);
    VaryPlainTiles(land, random);
}

}  // namespace tarmavox
