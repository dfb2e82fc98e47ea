// The heights of the land: smooth slopes between the city's tiles, and random hills around the city.
#include <algorithm>

#include "game/world/land/terrain_build.h"

namespace tarmavox {
namespace {

// Two points per tile and direction: tile centres are odd, corners even.
using FineHeights = SquareMap<std::uint16_t, kWorldSide>;

void SetTileCentres(FineHeights& fine, Terrain& land) {
    int lowest = 65535, highest = 0;
    for (int i = 0; i < kCitySide; ++i) {
        for (int j = 0; j < kCitySide; ++j) {
            int const height = GroundHeight({i, j});
            fine[2 * i + 1][2 * j + 1] = static_cast<std::uint16_t>(height);
            lowest = std::min(lowest, height);
            highest = std::max(highest, height);
        }
    }
    land.lowest = static_cast<std::uint16_t>(std::max(lowest - 50, 0));
    land.highest = static_cast<std::uint16_t>(highest + 100);
}

// Fills the even points of a line from their odd neighbours. Point 256 is point 0: it is written last.
template <typename At>
void FillEvenPoints(At at, int dropAtEdge) {
    for (int k = 0; k <= 256; k += 2) {
        int const before = at((k - 1) & 255), after = at((k + 1) & 255);
        int const height = k == 0     ? after - dropAtEdge
                           : k == 256 ? before - dropAtEdge
                                      : (before + after) / 2;
        at(k & 255) = static_cast<std::uint16_t>(height);
    }
}

void InterpolateCorners(FineHeights& fine) {
    for (int x = 1; x < 256; x += 2) {
        FillEvenPoints([&](int y) -> std::uint16_t& { return fine[x][y]; }, 2);
    }
    for (int y = 1; y < 256; y += 2) {
        FillEvenPoints([&](int x) -> std::uint16_t& { return fine[x][y]; }, 2);
    }
    for (int y = 0; y < 256; y += 2) {
        FillEvenPoints([&](int x) -> std::uint16_t& { return fine[x][y]; }, 1);
    }
}

// A square of one height south-east of the city's last corner.
void LevelFarCorner(Terrain& land, int height) {
    for (int i = 128; i <= 144; ++i) {
        for (int j = 128; j <= 144; ++j) land.Height(i, j) = static_cast<std::uint16_t>(height);
    }
}

// The city's edge goes on by one corner; this is where the open land starts from.
void CopyBorder(Terrain& land) {
    for (int j = 0; j < kCitySide; ++j) {
        land.Height(128, j) = land.Height(127, j);
        land.Height(0, j) = land.Height(1, j);
    }
    for (int i = 0; i < kCitySide; ++i) {
        land.Height(i, 128) = land.Height(i, 127);
        land.Height(i, 0) = land.Height(i, 1);
    }
    LevelFarCorner(land, land.Height(127, 127));
}

// Midpoint subdivision: corners that are still 0 take the mean of their surroundings and a random change
// that halves with the size of the square.
class OpenLand {
public:
    OpenLand(Terrain& land, ClassicRandom& random) : land_(land), random_(random) {}

    void Subdivide(int i, int j, int side) {
        while (side >= 2) {
            int const half = side / 2;
            int const west = i, east = i + side, north = j, south = j + side;
            Fill(west, j + half, side, {{west, north}, {west, south}});
            Fill(east, j + half, side, {{east, north}, {east, south}});
            Fill(i + half, north, side, {{west, north}, {east, north}});
            Fill(i + half, south, side, {{west, south}, {east, south}});
            Fill(i + half, j + half, side, {{west, north}, {west, south}, {east, north}, {east, south}});
            Subdivide(i, j, half);
            Subdivide(i, j + half, half);
            Subdivide(i + half, j, half);
            i += half;
            j += half;
            side = half;
        }
    }

private:
    void Fill(int i, int j, int side, std::initializer_list<Tile> around) {
        std::uint16_t& height = land_.Height(i, j);
        if (height != 0) return;
        int sum = 0;
        for (Tile const corner : around) sum += land_.Height(corner.x, corner.y);
        height = static_cast<std::uint16_t>(Perturb(sum / static_cast<int>(around.size()), side));
    }

    int Perturb(int mean, int side) {
        int const change = (random_.Next() & 0x7FF) * side / 256;
        int const height = random_.Next() & 1 ? mean + change : mean - change;
        return std::max<int>(height, land_.lowest);
    }

    Terrain& land_;
    ClassicRandom& random_;
};

// Takes the cliffs off the city's edge: each of 32 rings may differ from the one inside it by 32 units.
void SmoothSeam(Terrain& land) {
    auto const approach = [&](int i, int j, std::initializer_list<Tile> inner) {
        int height = land.Height(i, j);
        for (Tile const corner : inner) {
            int const limit = land.Height(corner.x, corner.y);
            height = std::clamp(height, limit - 32, limit + 32);
        }
        land.Height(i, j) = static_cast<std::uint16_t>(height);
    };
    for (int ring = 0; ring < 32; ++ring) {
        int const outer = 128 + ring, inner = 127 + ring;
        for (int j = outer; j >= -(ring + 1); --j)
            approach(outer, j, {{inner, j + 1}, {inner, j - 1}, {inner, j}});
        for (int i = outer; i >= -(ring + 1); --i)
            approach(i, outer, {{i - 1, inner}, {i + 1, inner}, {i, inner}});
    }
    LevelFarCorner(land, land.Height(128, 128));
}

}  // namespace

void BuildHeights(Terrain& land, ClassicRandom& random) {
    FineHeights fine{};
    SetTileCentres(fine, land);
    InterpolateCorners(fine);
    for (int i = 0; i < kCitySide; ++i) {
        for (int j = 0; j < kCitySide; ++j) land.Height(i, j) = fine[2 * i][2 * j];
    }
    CopyBorder(land);
    OpenLand(land, random).Subdivide(0, 0, kWorldSide);
    SmoothSeam(land);
}

}  // namespace tarmavox
