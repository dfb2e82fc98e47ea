/*
 * Shapes a city's land from a function of wanted levels. The constructor samples it, joins gather
 * tiles into groups that share one level, and ApplyTo averages the groups, piles hills over the
 * tunnels, evens out steep places and writes altitudes and slopes. Joins and tunnels therefore
 * have to come before ApplyTo.
 */
#include "content/cities/land.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "content/paint/random.h"
#include "winkivra/engine/terrain.h"

namespace content {
namespace {

using winkivra::kCitySide;

int IndexOf(Tile tile) {
    return tile.x * kCitySide + tile.y;
}

}  // namespace

// Four tiles out in the water gives 3 - 2 = 1, which is also the lowest level. Six tiles inland
// lets the land rise to 4 + 2 = 6 at most, however high `land` is.
double Shore(double distance, double land) {
    return distance < 0 ? std::max(kSea - 1 + distance / 2, 1.)
                        : std::clamp(land, kSea + 0., kSea + distance / 3);
}

Level Hills(std::uint32_t seed, double size) {
    // A few waves in directions of their own.
    struct Wave {
        double x, y, phase;
    };
    std::vector<Wave> waves;
    Random random(seed);
    for (int i = 0; i < 5; ++i) {
        // Dividing the full circle by `size` gives the wave's turn per tile. The random factor
        // makes its length at size 20 anything from about 13 to 29 tiles.
        double const angle = random.Between(0, 6.283), length = 6.283 / size * random.Between(.7, 1.5);
        waves.push_back({std::cos(angle) * length, std::sin(angle) * length, random.Between(0, 6.283)});
    }
    return [waves](double x, double y) {
        double sum = 0;
        for (Wave const& wave : waves) sum += std::sin(x * wave.x + y * wave.y + wave.phase);
        // Five waves add up to at most 5, so the quotient can reach 2 and is cut off at 1.
        return std::clamp(sum / 2.5, -1., 1.);
    };
}

LandShaper::LandShaper(Level const& level) : parents_(kCitySide * kCitySide), wanted_(parents_.size()) {
    std::iota(parents_.begin(), parents_.end(), 0);
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) wanted_[IndexOf({x, y})] = std::clamp(level(x, y), 0., 30.);
    }
}

// Follows the parents to the one that stands for the group, and shortens the way for later
// searches as it goes.
int LandShaper::Find(int tile) {
    while (parents_[tile] != tile) tile = parents_[tile] = parents_[parents_[tile]];
    return tile;
}

bool LandShaper::IsWater(Tile tile) const {
    // From 3.5 a level rounds to 4, so such a tile counts as land. This goes by the wanted level
    // and doesn't change while ApplyTo moves the land.
    return wanted_[IndexOf(tile)] < kSea - .5;
}

void LandShaper::Join(Tile a, Tile b) {
    // Does nothing if a tile is off the map or the two lie on different sides of the shore.
    if (IsOnMap(a) && IsOnMap(b) && IsWater(a) == IsWater(b)) parents_[Find(IndexOf(b))] = Find(IndexOf(a));
}

void LandShaper::JoinSquare(Tile centre, int reach) {
    for (int dx = -reach; dx <= reach; ++dx) {
        for (int dy = -reach; dy <= reach; ++dy) Join(centre, centre + Tile{dx, dy});
    }
}

// `from` and `to` share a row or column, and `from` has the smaller coordinate, because the walk
// only counts upward. The mouths are joined to get one level; the hill itself waits for RaisePile.
void LandShaper::PileOver(Tile from, Tile to) {
    tunnels_.push_back({from, to});
    Join(from, to);
    bool const alongX = from.y == to.y;
    Tile const step = alongX ? Tile{1, 0} : Tile{0, 1};
    for (Tile tile = from; tile != to + step; tile = tile + step) {
        // A mouth needs level ground beside it, or its hill would slide off.
        int const reach = tile == from || tile == to ? 2 : 1;
        for (int across = -reach; across <= reach; ++across) {
            Join(tile, tile + (alongX ? Tile{0, across} : Tile{across, 0}));
        }
    }
}

void LandShaper::RaisePile(std::vector<int>& levels, Tile from, Tile to) {
    constexpr int kCover = 3, kReach = 5;
    int const mouth = levels[Find(IndexOf(from))];
    bool const alongX = from.y == to.y;
    int const length = alongX ? to.x - from.x : to.y - from.y;
    for (int along = 1; along < length; ++along) {
        for (int across = -kReach; across <= kReach; ++across) {
            Tile const tile = from + (alongX ? Tile{along, across} : Tile{across, along});
            if (!IsOnMap(tile)) continue;
            int& level = levels[Find(IndexOf(tile))];
            // For a tunnel 26 tiles long, the hill stands 1 above the mouth at the first tile, 3
            // from the third on, and 1 at five tiles to the side. Land that is higher already
            // stays.
            level = std::max(
                level, mouth + std::min({along, length - along, kCover, kReach + 1 - std::abs(across)}));
        }
    }
}

void LandShaper::ApplyTo(winkivra::City& city) {
    std::vector<double> sums(parents_.size());
    std::vector<int> counts(parents_.size()), levels(parents_.size());
    for (std::size_t tile = 0; tile < parents_.size(); ++tile) {
        int const group = Find(static_cast<int>(tile));
        sums[group] += wanted_[tile];
        ++counts[group];
    }
    for (std::size_t group = 0; group < levels.size(); ++group) {
        if (counts[group] == 0) continue;
        int const mean = static_cast<int>(std::lround(sums[group] / counts[group]));
        // Groups don't mix water and land, so the wanted level of the one tile that stands for the
        // group decides for all of it.
        bool const isWater = wanted_[group] < kSea - .5;
        levels[group] = isWater ? std::min(mean, kSea - 1) : std::max(mean, kSea);
    }
    // Needs the mouths' averaged levels, and comes before the smoothing so that the hill's edges
    // are evened out too.
    for (auto const& [from, to] : tunnels_) RaisePile(levels, from, to);
    auto const levelAt = [&](Tile tile) -> int& { return levels[Find(IndexOf(tile))]; };
    auto const forEachTile = [](auto act) {
        for (int x = 0; x < kCitySide; ++x) {
            for (int y = 0; y < kCitySide; ++y) act(Tile{x, y});
        }
    };
    // High land comes down to its neighbours. Water comes up to the shore instead.
    for (bool changed = true; changed;) {
        // Moving a tile moves its whole group, which can make a new step elsewhere, so the passes
        // repeat until one changes nothing.
        changed = false;
        forEachTile([&](Tile tile) {
            for (Tile const step : winkivra::kAround) {
                Tile const lower = tile + step;
                if (!IsOnMap(lower) || levelAt(tile) <= levelAt(lower) + 1) continue;
                // Land at 7 beside water at 1 lifts the water to 3, and the next line then lowers
                // the land to 4.
                if (IsWater(lower)) levelAt(lower) = std::min(levelAt(tile), kSea) - 1;
                levelAt(tile) = std::min(levelAt(tile), levelAt(lower) + 1);
                changed = true;
            }
        });
    }
    forEachTile([&](Tile tile) { city.SetAltitude(tile, levelAt(tile)); });
    // Pits are filled, which can change the slopes beside them.
    for (int pass = 0; pass < 3; ++pass) {
        forEachTile([&](Tile tile) { winkivra::SetTerrainTile(city, tile); });
    }
}

}  // namespace content
